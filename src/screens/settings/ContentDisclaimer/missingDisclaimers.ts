import { networkCheck } from '../../../plugin/network'
import { sync } from '../../../plugin/synchronisation'

/** Shows the disclaimers if any are stored, and otherwise synchronises them; the page redraws at `syncCompleted`. Not used by the app. */
export async function checkedIfContentDisclaimersExist(areStored: boolean, show: () => unknown): Promise<void> {
  if (areStored) await show()
  else if (await networkCheck()) await sync(['DISCLAIMER'])
}
