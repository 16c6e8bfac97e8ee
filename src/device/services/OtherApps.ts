import type { Services } from '../../plugin/services'
import { openOutside } from '../otherApps'

export const callvenderapp: Services['callvenderapp'] = {
  run: ([, link]) => openOutside(link),
}
