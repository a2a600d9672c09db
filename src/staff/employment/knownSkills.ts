import { scheduleSkills, type ScheduleSkill } from '@/schedule/records'

/** What somebody can do. The order tells: only what they mainly do stands out of the usual one. */
export interface KnownSkills {
  main?: ScheduleSkill
  also: ScheduleSkill[]
}

export function knownSkills([main, ...also]: readonly ScheduleSkill[]): KnownSkills {
  return { main, also }
}

/** As the server keeps them: the first is what the person mainly does. */
export function skillList({ main, also }: KnownSkills): ScheduleSkill[] {
  return main ? [main, ...also] : also
}

/** What the person mainly did until now, they still can. */
export function withMain(known: KnownSkills, main: ScheduleSkill): KnownSkills {
  const before = skillList(known)
  return { main, also: scheduleSkills.filter((one) => one !== main && before.includes(one)) }
}

/** Whoever did nothing yet mainly does the first of it. */
export function withAlso({ main }: KnownSkills, chosen: readonly ScheduleSkill[]): KnownSkills {
  const also = scheduleSkills.filter((one) => one !== main && chosen.includes(one))
  return main ? { main, also } : knownSkills(also)
}
