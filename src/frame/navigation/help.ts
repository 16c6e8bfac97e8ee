import { store } from '../../base/store/store'
import { showAlert } from '../../plugin/dialogs'
import { openWebPage } from '../../plugin/webPages'
import { requireNetwork } from './requireNetwork'

/** Opens the platform's help pages, which need a network. */
export async function redirectToHelp(): Promise<void> {
  await requireNetwork()
  const address = store.get('HELP_PATH')
  await (address ? openWebPage({ address }) : showAlert('Help file path undefined'))
}
