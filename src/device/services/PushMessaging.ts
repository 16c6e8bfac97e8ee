/*
 * Rejects every request for a push token, so callers must be ready for the failure.
 */
import type { Services } from '../../plugin/services'

export const PushMessaging: Services['PushMessaging'] = {
  async getToken() {
    throw new Error('No push service reaches this device.')
  },
}
