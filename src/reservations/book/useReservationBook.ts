import { useBookMoment } from './useBookMoment'
import { useFloorAvailability } from './useFloorAvailability'
import { useReservationDay } from './useReservationDay'

/** What both views of the reservation book share: its moment, the rooms then and the day's list. */
export function useReservationBook() {
  const moment = useBookMoment()
  return {
    ...moment,
    floor: useFloorAvailability(moment.moment),
    list: useReservationDay(moment.day),
  }
}

export type ReservationBookState = ReturnType<typeof useReservationBook>
