import { DELETE_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { readSettings } from '../../base/settings/settings'
import { deleteZipParameters } from '../../base/wire/envelope'
import { reachableAddress, repositoryAddress } from '../../base/wire/serverAddress'
import { receive } from '../files/receive'
import { callPlatformMethod } from '../network/transport'
import { storedValue } from '../storage/storedValues'
import type { Speedometer } from './speedometer'
import { NoConnection } from './syncFailures'

interface Way {
  signal: AbortSignal
  speedometer?: Speedometer
}

/** Fetches the zip that holds an answer, in pieces. It never becomes a file: it is read once, and small enough for the memory. */
export async function fetchReplyZip(zipFile: string, { signal, speedometer }: Way, tell: (part: number) => void): Promise<Uint8Array[]> {
  const address = reachableAddress(repositoryBase() + zipFile.replaceAll('\\', '/'))
  const pieces: Uint8Array[] = []
  const write = (piece: Uint8Array) => {
    pieces.push(piece)
    speedometer?.received(piece.byteLength)
  }
  const transfer = () => receive(address, { write, close() {} }, signal, ({ received, total }) => tell(total && received / total))
  try {
    await (speedometer ? speedometer.during(transfer) : transfer())
  } catch (error) {
    signal.throwIfAborted()
    throw new NoConnection(String(error))
  }
  void deleteAtSchool(zipFile)
  return pieces
}

/** iOS keeps no addresses for the device's services. */
const repositoryBase = () => storedValue('server')?.repositoryBase ?? repositoryAddress()

async function deleteAtSchool(zipFile: string): Promise<void> {
  if (readSettings().keepServedZips) return
  await callPlatformMethod(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
}
