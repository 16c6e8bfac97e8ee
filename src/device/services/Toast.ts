/*
 * Offers two services that both show their first argument through the same `showToast`.
 */
import type { Services } from '../../plugin/services'
import { showToast } from '../shell/toasts'

export const ToastPlugin: Services['ToastPlugin'] = { ToastPlugin: async ([text]) => showToast(text) }
export const ToastMessagePlugin: Services['ToastMessagePlugin'] = { showToast: async ([text]) => showToast(text) }
