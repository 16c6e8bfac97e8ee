import type { Services } from '../../plugin/services'
import { openOutside } from '../shell/otherApps'

export const callvenderapp: Services['callvenderapp'] = {
  run: ([, link]) => openOutside(link),
}
