import { DELETE_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { withSlashes } from '../../base/files/devicePath'
import { readSettings } from '../../base/settings/settings'
import { deleteZipParameters } from '../../base/wire/envelope'
import { isUnreachedStatus, NoConnection } from '../../base/wire/reply'
import { reachableAddress, repositoryAddress } from '../../base/wire/serverAddress'
import { ErrorStatus, receive } from '../files/receive'
import { callPlatformMethod } from '../network/transport'
import { storedValue } from '../storage/storedValues'
import type { Speedometer } from './speedometer'

interface Transfer {
  signal?: AbortSignal
  speedometer?: Speedometer
}

/** Downloads a reply zip into memory. It is small and read only once, so it is not written to a file. */
export async function fetchReplyZip(
  zipFile: string,
  { signal = new AbortController().signal, speedometer }: Transfer = {},
  onProgress: (part: number) => void = () => {},
): Promise<Uint8Array<ArrayBuffer>[]> {
  const address = replyZipAddress(zipFile)
  const chunks: Uint8Array<ArrayBuffer>[] = []
  const write = (chunk: Uint8Array) => {
    chunks.push(new Uint8Array(chunk))
    speedometer?.received(chunk.byteLength)
  }
  const transfer = () => receive(address, { write, close() {} }, signal, ({ received, total }) => onProgress(total && received / total))
  try {
    await (speedometer ? speedometer.during(transfer) : transfer())
  } catch (error) {
    signal.throwIfAborted()
    throw error instanceof ErrorStatus && !isUnreachedStatus(error.status) ? error : new NoConnection(String(error))
  }
  void deleteAtSchool(zipFile)
  return chunks
}

/** Falls back on the settings, because iOS stores no server configuration. */
const repositoryBase = () => storedValue('server')?.repositoryBase ?? repositoryAddress()

export const replyZipAddress = (zipFile: string) => reachableAddress(repositoryBase() + withSlashes(zipFile))

/** Asks the school to delete a reply zip. The outcome is ignored. */
export async function deleteAtSchool(zipFile: string): Promise<void> {
  if (readSettings().keepServedZips) return
  await callPlatformMethod(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
}
