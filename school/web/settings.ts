import { readFile } from 'node:fs/promises'
import type { Memory } from '../memory'
import { reportsKeysOf } from './reportsKeys.ts'

/** The sets of settings that SCHOOL_SWITCHES can name. */
export const switches = {
  classroom: { isZORVThemeRequired: false, isLiveClassRequired: true, isLabactivityRequired: true },
}

/** Holds URL-encoded JSON with settings for one browser. */
export const SETTINGS_COOKIE = 'school-settings'

export function switchesNamed(name: string): object {
  const named = Object.entries(switches).find(([known]) => known === name)
  if (!named) throw new Error(`The school knows no switches "${name}", only: ${Object.keys(switches).join(', ')}`)
  return named[1]
}

/** The app's settings: the file, the public key of the reports site, the server's switches, and last the browser's own. */
export async function servedSettings(file: string, memory: Memory, switched: object, cookies = ''): Promise<string> {
  const { publicKey } = await reportsKeysOf(memory)
  const [, own = '{}'] = new RegExp(`${SETTINGS_COOKIE}=([^;]+)`).exec(cookies) ?? []
  const inFile = JSON.parse(await readFile(file, 'utf8'))
  return JSON.stringify({ ...inFile, reportsPublicKey: publicKey, ...switched, ...JSON.parse(decodeURIComponent(own)) })
}
