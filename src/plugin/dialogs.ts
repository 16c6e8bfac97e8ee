import { ShownFailure } from '../base/failure'
import { native } from './bridge'

interface Dialogs {
  alert(args: [message: string, title: string, button: string]): Promise<void>
  /** Answers with the number of the chosen button, from 1. */
  confirm(args: [message: string, title: string, buttons: readonly string[]]): Promise<number>
}

declare module './services' {
  interface Services {
    Dialogs: Dialogs
  }
}

/** Waits until the teacher has read the message. */
export const showAlert = (message: string) => native('Dialogs', 'alert', [message, 'Alert', 'OK'])

/** Waits until the teacher has read why a step ends here. Throw the answer to end it. */
export async function alertedFailure(message: string): Promise<ShownFailure> {
  await showAlert(message)
  return new ShownFailure(message)
}

/** True when the teacher agrees. */
export const askToConfirm = async (question: string, { title = 'Confirm', no = 'Cancel', yes = 'OK' } = {}) =>
  (await native('Dialogs', 'confirm', [question, title, [no, yes]])) === 2
