import { readFile } from 'node:fs/promises'
import type { Memory } from '../memory'
import { reportsKeysOf } from './reportsKeys.ts'

/** The app's settings with the public key of the reports site, which a school would write into the file once and for all. */
export async function settingsWithKey(file: string, memory: Memory): Promise<string> {
  const { publicKey } = await reportsKeysOf(memory)
  return JSON.stringify({ ...JSON.parse(await readFile(file, 'utf8')), reportsPublicKey: publicKey })
}
