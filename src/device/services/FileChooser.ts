/*
 * Lets the user choose a file and answers with its path and size joined by a comma, as in
 * `a.pdf,2048`, or with an empty text if none was chosen.
 */
import type { Services } from '../../plugin/services'
import { chooseFile } from '../files/chooseFile'

/** The device's file chooser. */
export const Test2: Services['Test2'] = {
  async nativeAction() {
    const chosen = await chooseFile()
    return chosen ? `${chosen.path},${chosen.size}` : ''
  },
}
