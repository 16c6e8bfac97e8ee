/*
 * Tells the pages whether the device is online: as a boolean on iOS, elsewhere as one of two
 * texts.
 */
import { isIos } from '../../base/settings/settings'
import type { Services } from '../../plugin/services'

export const NetworkStatusPlugin: Services['NetworkStatusPlugin'] = {
  async NetworkStatusPlugin() {
    if (isIos()) return navigator.onLine
    // `navigator.onLine` does not tell the kind of connection, so mobile data gives 'WIFI' too.
    return navigator.onLine ? 'WIFI' : 'No WIFI'
  },
}
