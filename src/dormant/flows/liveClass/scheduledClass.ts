/*
 * Finds a period among the timetable schedules and stores it before moving on to the teaching
 * page.
 */
import { store } from '../../../base/store/store'
import { storePeriod } from '../../../flows/liveClass/periodSelection'
import { fecthtimeTableSchedules } from '../../../flows/liveClass/slot'
import { redirect } from '../../../frame/navigation/navigation'

/** Opens the stored period whose id is the first value, to teach it. */
export async function InitReqVarForTeachConResShar([scheduleDetailId = '']: readonly string[]): Promise<void> {
  store.set('scheduleDetailId', scheduleDetailId)
  const periods = await fecthtimeTableSchedules()
  const period = periods.find(each => each.scheduleDetailId === scheduleDetailId)
  // With an unknown id the page and the mode stay as they were, though scheduleDetailId has
  // already been replaced.
  if (!period) return
  store.set('ResSharMode', 'Launch')
  await storePeriod(period, periods.indexOf(period))
  await redirect('TeachingConectResoursceSharing')
}
