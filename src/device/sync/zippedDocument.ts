import { BlobReader, configure, TextWriter, ZipReader } from '@zip.js/zip.js/lib/zip-core-custom.js'

// Large replies are read in a worker already, and small ones are not worth starting one.
configure({ useWebWorkers: false })

/** Returns the text of the first file in a zip. */
export async function documentIn(zip: readonly BlobPart[]): Promise<string> {
  const entries = await new ZipReader(new BlobReader(new Blob([...zip]))).getEntries()
  const entry = entries.find(entry => !entry.directory)
  if (!entry) throw new Error('The zip is empty.')
  return entry.getData(new TextWriter(), { checkCrc32: true })
}
