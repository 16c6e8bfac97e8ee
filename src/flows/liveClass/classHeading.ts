import { isLiveClassOn } from '../../base/settings/configuration'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { customFormat, parseStoredDate } from '../../base/time/dates'

/** Whether the period is taught on the students' devices. */
export const isTaughtLive = () => store.get('ResSharMode') === 'Launch' && isLiveClassOn()

/** What the bar of a live-class page says about the period whose keys are stored. */
export function classHeading() {
  const start = parseStoredDate(`${store.get('startDate')} ${store.get('startTime')}`)
  const date = start === undefined ? [] : [customFormat(new Date(start), '#D#-#MMM#-#YYYY#')]
  return {
    heading: store.get('classSubName').replace(/ \| ?/, ' | '),
    when: [...date, store.get('startEndTime')].join(' · '),
    connection: isTaughtLive() && !isIos() ? store.get('socketConnectionStatus') : undefined,
  }
}
