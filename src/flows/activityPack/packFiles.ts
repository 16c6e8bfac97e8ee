/*
 * Fetches a stored pack's document, and gives the pack's view the means to show and open what that
 * document refers to. Both parts join `ExtractedPath` to the rest without a separator, so it has
 * to end in a slash.
 */
import { fileAddress, withSlashes } from '../../base/files/devicePath'
import { servedAddress } from '../../base/files/servedAddress'
import type { Row } from '../../base/schema/schema'
import { readSettings } from '../../base/settings/settings'
import { COURSEBROWSING_FILE_NOT_EXIST } from '../../base/text/messages'
import type { PackFiles } from '../../ui/activityPack/pack'
import { addressOrEmpty, pictureAddress } from '../../ui/markup/mediaPaths'
import { isWebAddress, openHandedInFile, viewLinkedResource } from '../evaluation/attachments'
import { playerAddress } from './contentLibrary'

export type PackLocation = Pick<Row<'TemplateBasedActivity'>, 'ExtractedPath' | 'XMLPATH'>

/** Returns the text of a pack's document. */
export async function packDocument({ ExtractedPath, XMLPATH }: PackLocation): Promise<string> {
  const path = `${ExtractedPath}${withSlashes(XMLPATH ?? '')}`
  // A path that yields no address skips the fetch and ends in the same error as a failed reply.
  const reply = addressOrEmpty(fileAddress, path) ? await fetch(await servedAddress(path)) : undefined
  if (!reply?.ok) throw new Error(COURSEBROWSING_FILE_NOT_EXIST)
  return reply.text()
}

/** Resolves a pack's relative addresses into its "Resources" folder. */
export function packFiles({ ExtractedPath, XMLPATH }: PackLocation): PackFiles {
  // `1\pack.xml` gives the folder `1`, so `photos\my leaf.png` becomes `1/Resources/photos/my
  // leaf.png` below `ExtractedPath`.
  const [packFolder] = withSlashes(XMLPATH ?? '').split('/')
  const pathOf = (url: string) => `${ExtractedPath}${packFolder}/Resources/${withSlashes(url)}`
  return {
    // An empty address stays empty; otherwise it would resolve to the "Resources" folder itself.
    addressOf: url => url && pictureAddress(url, { addressOf: relative => fileAddress(pathOf(relative)) }),
    open(url, type) {
      if (!isWebAddress(url)) return openHandedInFile(pathOf(url))
      // The library is read at each opening, not when the pack is loaded, so a changed setting
      // takes effect at once.
      return viewLinkedResource(type === 'video' ? playerAddress(url, readSettings().contentLibrary) : url)
    },
  }
}
