import { readSettings } from '../../base/settings'
import type { Services } from '../../plugin/services'

export const NetworkStatusPlugin: Services['NetworkStatusPlugin'] = {
  async NetworkStatusPlugin() {
    if (readSettings().platform === 'ios') return navigator.onLine
    return navigator.onLine ? 'WIFI' : 'No WIFI'
  },
}
