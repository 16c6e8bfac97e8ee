import { randomUUID } from 'node:crypto'
import { TextReader, Uint8ArrayReader, Uint8ArrayWriter, ZipWriter } from '@zip.js/zip.js'

/** File contents by file name. */
export type ZipContent = Record<string, string | Uint8Array>

interface KeptZip {
  /** The request that it answers. */
  operation: string
  bytes: Uint8Array<ArrayBuffer>
}

/** Zips waiting to be downloaded, by the path given in the reply. */
export type Zips = Map<string, KeptZip>

export async function keepZip(zips: Zips, operation: string, content: ZipContent): Promise<{ path: string; size: number }> {
  // With a backslash, as the platform writes its paths.
  const path = `demo\\${randomUUID()}.zip`
  const bytes = await zipOf(content)
  zips.set(path, { operation, bytes })
  return { path, size: bytes.length }
}

export async function zipOf(content: ZipContent): Promise<Uint8Array<ArrayBuffer>> {
  const writer = new ZipWriter(new Uint8ArrayWriter())
  for (const [name, data] of Object.entries(content)) {
    await writer.add(name, typeof data === 'string' ? new TextReader(data) : new Uint8ArrayReader(data))
  }
  return writer.close()
}
