import type { Bridge } from '../../plugin/bridge'
import { services } from '../services'

/**
 * Connects a screen. What the screen started goes on when the teacher leaves it, but its continuations are dropped:
 * they belong to a page that is gone.
 */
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
