import { store } from '../../../base/store/store'
import type { PeriodResource } from '../periodResource'

/** Students' devices get this long to fetch the work before it starts. */
export const START_DELAY_MS = 30_000

/** Writes the keys that name a resource of the shown period as the work to launch ("1"), assign ("2") or share ("3"). */
export function storeInClassWork(resource: PeriodResource, launchOrAssign: '1' | '2' | '3', topicId: string): void {
  store.set('resid', resource.id)
  store.set('scheduledetailid', store.get('scheduleDetailId'))
  store.set('resType', resource.resType)
  store.set('resName', resource.name)
  store.set('launchOrAssign', launchOrAssign)
  store.set('assetid', resource.assetId)
  store.set('TopicId', topicId)
}

export function storeInClassPeriod(start: number, end: number): void {
  store.set('StartDateTimems', start)
  store.set('EndDateTimems', end)
}
