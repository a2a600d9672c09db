import account from './areas/account.json'
import buffet from './areas/buffet.json'
import courier from './areas/courier.json'
import fiscal from './areas/fiscal.json'
import floor from './areas/floor.json'
import guest from './areas/guest.json'
import help from './areas/help.json'
import menu from './areas/menu.json'
import offers from './areas/offers.json'
import ordering from './areas/ordering.json'
import preparation from './areas/preparation.json'
import purchases from './areas/purchases.json'
import recipes from './areas/recipes.json'
import reservations from './areas/reservations.json'
import schedule from './areas/schedule.json'
import shell from './areas/shell.json'
import staff from './areas/staff.json'
import station from './areas/station.json'
import stats from './areas/stats.json'
import stock from './areas/stock.json'
import takeout from './areas/takeout.json'
import venue from './areas/venue.json'
import voice from './areas/voice.json'
import waiter from './areas/waiter.json'

/** The texts of every area beyond the boards, and those of the server's codes. */
export const areaLabels = {
  ...account,
  ...buffet,
  ...courier,
  ...fiscal,
  ...floor,
  ...guest,
  ...help,
  ...menu,
  ...offers,
  ...ordering,
  ...preparation,
  ...purchases,
  ...recipes,
  ...reservations,
  ...schedule,
  ...shell,
  ...staff,
  ...station,
  ...stats,
  ...stock,
  ...takeout,
  ...venue,
  ...voice,
  ...waiter,
}
