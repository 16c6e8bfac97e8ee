import { ShownFailure } from '../../base/failure'
import { CustomMessage } from '../../plugin/toast'

/** Shows a generic toast for every uncaught error that is not a `ShownFailure`. */
export function toastUnexpectedFailures(): void {
  addEventListener('unhandledrejection', event => toastUnlessShown(event, event.reason))
  addEventListener('error', event => toastUnlessShown(event, event.error))
}

function toastUnlessShown(event: Event, failure: unknown): void {
  if (failure instanceof ShownFailure) event.preventDefault()
  toastFailure(failure)
}

/** Shows a generic toast for a failure that the teacher has not been told about. */
export function toastFailure(failure: unknown): void {
  if (!(failure instanceof ShownFailure)) CustomMessage('Something went wrong. Please try again.')
}
