import { TextReader, Uint8ArrayReader, Uint8ArrayWriter, ZipWriter } from '@zip.js/zip.js/lib/zip-core-custom.js'

/** A real zip with the given files, by their names. */
export async function zipOf(
  files: Record<string, string | Uint8Array>,
  options: { level?: number } = {},
): Promise<Uint8Array<ArrayBuffer>> {
  const writer = new ZipWriter(new Uint8ArrayWriter(), { useWebWorkers: false, ...options })
  for (const [name, data] of Object.entries(files)) {
    await writer.add(name, typeof data === 'string' ? new TextReader(data) : new Uint8ArrayReader(data))
  }
  return writer.close()
}

/** Returns a URL from which the bytes can be downloaded. */
export const addressOf = (...bytes: BlobPart[]) => URL.createObjectURL(new Blob(bytes))
