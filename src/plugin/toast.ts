import { ShownFailure } from '../base/failure'
import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface ToastPlugin {
  ToastPlugin(args: [text: string, duration: 0]): Promise<void>
}

interface ToastMessagePlugin {
  showToast(args: [text: string, duration: 1]): Promise<void>
}

declare module './services' {
  interface Services {
    ToastMessagePlugin: ToastMessagePlugin
    ToastPlugin: ToastPlugin
  }
}

/** Shows a toast. */
export function CustomMessage(text: string): void {
  if (isIos()) showToast(text)
  else native('ToastPlugin', 'ToastPlugin', [text, 0]).catch(logFailure)
}

/** Shows a toast that stays longer. */
export function showToast(text: string): void {
  native('ToastMessagePlugin', 'showToast', [text, 1]).catch(logFailure)
}

const logFailure = () => console.warn('A toast could not be shown.')

/** Shows a toast and returns a `ShownFailure` for the caller to throw. */
export function toastedFailure(message: string): ShownFailure {
  CustomMessage(message)
  return new ShownFailure(message)
}
