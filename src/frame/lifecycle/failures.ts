import { ShownFailure } from '../../base/failure'
import { CustomMessage } from '../../plugin/toast'

/** A step that failed ends the steps that wait for it. Where nobody has told the teacher yet, this does. */
export function toastUnexpectedFailures(): void {
  addEventListener('unhandledrejection', event => tell(event, event.reason))
  addEventListener('error', event => tell(event, event.error))
}

function tell(event: Event, failure: unknown): void {
  if (failure instanceof ShownFailure) event.preventDefault()
  else CustomMessage('Something went wrong. Please try again.')
}
