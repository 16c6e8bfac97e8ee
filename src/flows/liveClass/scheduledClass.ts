import { store } from '../../base/store/store'
import { redirect } from '../../frame/navigation/navigation'
import { storePeriod } from './periodSelection'
import { fecthtimeTableSchedules } from './slot'

/** Opens the stored period whose id is the first value, to teach it. Nothing calls it. */
export async function InitReqVarForTeachConResShar([scheduleDetailId = '']: readonly string[]): Promise<void> {
  store.set('scheduleDetailId', scheduleDetailId)
  const periods = await fecthtimeTableSchedules()
  const period = periods.find(each => each.scheduleDetailId === scheduleDetailId)
  if (!period) return
  store.set('ResSharMode', 'Launch')
  await storePeriod(period, periods.indexOf(period))
  await redirect('TeachingConectResoursceSharing')
}
