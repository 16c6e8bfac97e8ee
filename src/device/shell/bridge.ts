import type { Bridge } from '../../plugin/bridge'
import { services } from '../services'

/** Returns the bridge for a screen. Operations continue after the screen closes, but their callbacks are dropped. */
export function connect(screen: Window): Bridge {
  let isShowing = true
  screen.addEventListener('pagehide', () => {
    isShowing = false
  })
  return {
    exec(success, failure, service, action, args) {
      const operation = services[service][action] as (args: unknown) => Promise<never>
      operation(args).then(
        answer => isShowing && success(answer),
        error => isShowing && failure(error),
      )
    },
  }
}
