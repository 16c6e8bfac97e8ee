import { BlobReader, configure, Uint8ArrayWriter, ZipReader } from '@zip.js/zip.js/lib/zip-core-custom.js'
import { documentText } from '../../base/wire/documentText'
import { replyFile } from '../files/topmostFile'

// Large replies are read in a worker already, and small ones are not worth starting one.
configure({ useWebWorkers: false })

/** Returns the text of the reply's document in a zip, which may hold other files too. */
export async function documentIn(zip: readonly BlobPart[], extension: '.xml' | '.json'): Promise<string> {
  const entries = await new ZipReader(new BlobReader(new Blob([...zip]))).getEntries()
  const files = new Map(entries.filter(entry => !entry.directory).map(entry => [entry.filename.replaceAll('\\', '/'), entry]))
  const file = files.get(replyFile([...files.keys()], extension) ?? '')
  if (!file) throw new Error(`The zip holds no ${extension} file.`)
  return documentText(await file.getData(new Uint8ArrayWriter(), { checkCrc32: true }))
}
