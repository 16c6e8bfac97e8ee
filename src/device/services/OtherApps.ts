import type { Services } from '../../plugin/services'
import { openOutside } from '../shell/otherApps'

export const callvenderapp: Services['callvenderapp'] = {
  // A web address may be a student's.
  run: ([, link]) => openOutside(link, { isUntrusted: true }),
}
