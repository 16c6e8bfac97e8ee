import { ShownFailure } from '../base/failure'
import { CustomMessage } from '../plugin/toast'

/** A step that failed ends the steps that wait for it. Where nobody has told the teacher yet, this does. */
export function tellUnexpectedFailures(): void {
  addEventListener('unhandledrejection', event => {
    if (event.reason instanceof ShownFailure) event.preventDefault()
    else CustomMessage('Something went wrong. Please try again.')
  })
}
