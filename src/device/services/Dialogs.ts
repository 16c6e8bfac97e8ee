import type { Services } from '../../plugin/services'
import { showDialog } from '../dialogs'

export const Dialogs: Services['Dialogs'] = {
  async alert([message, title, button]) {
    await showDialog({ title, message, buttons: [button] })
  },
  confirm: ([message, title, buttons]) => showDialog({ title, message, buttons }),
}
