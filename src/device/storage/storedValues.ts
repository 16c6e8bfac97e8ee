import type { HandOff, LiveClassIdentity, ServerConfiguration, ServiceAndUser, UsageModule } from '../../plugin/storedValues'
import type { AccountEvent, SyncCategory } from '../../plugin/synchronisation'
import { saveSoon } from './storeBackup'

/** The synchronisation state, from which an interrupted run resumes. */
export interface SyncRecord {
  userId: string
  /** The account version last received from the school, sent back with each request. */
  accountVersion: string
  /** The school's time at each category's last update. */
  times: Partial<Record<SyncCategory, string>>
  /** Whether the first synchronisation has finished. */
  isComplete: boolean
}

/** Configuration and state of the device's background work. Survives restarts and holds no secrets. */
interface StoredValues {
  server: ServerConfiguration
  fileServer: { host: string; userName: string; folder: string }
  handOff: HandOff
  serviceAndUser: ServiceAndUser
  modules: Record<string, UsageModule>
  termsAddress: string
  pushRegistration: { address: string; applicationCode: string }
  liveClass: LiveClassIdentity
  /** Of earlier versions only. */
  unsentEndings: readonly string[]
  synchronisation: SyncRecord
  accountEvent: AccountEvent
  /** How the platform refused a renewed sign-in. Earlier versions stored only `accountEvent`, and after an outage too. */
  signInRefusal: AccountEvent
  /** By file name. */
  commonPackages: Record<string, StoredPackage>
}

/** What is known of a common package that was downloaded. Earlier versions of the app noted no more than the size. */
export interface StoredPackage {
  /** In bytes. */
  size: number
  /** As the server sent them, if it did. */
  lastModified?: string
  tag?: string
  /** When it was downloaded, in milliseconds. */
  time?: number
  /** Whether it was downloaded twice in this version. */
  isSecondTry: boolean
}

const keyOf = (name: keyof StoredValues) => `device.${name}`

export function storedValue<Name extends keyof StoredValues>(name: Name): StoredValues[Name] | undefined {
  const text = localStorage.getItem(keyOf(name))
  return text === null ? undefined : JSON.parse(text)
}

export function storeValue<Name extends keyof StoredValues>(name: Name, value: StoredValues[Name]): void {
  localStorage.setItem(keyOf(name), JSON.stringify(value))
  saveSoon()
}

export function removeValue(name: keyof StoredValues): void {
  localStorage.removeItem(keyOf(name))
  saveSoon()
}

export function forgetTeacher(): void {
  const ofTeacher: readonly (keyof StoredValues)[] = [
    'serviceAndUser',
    'handOff',
    'liveClass',
    'synchronisation',
    'accountEvent',
    'signInRefusal',
  ]
  for (const name of ofTeacher) removeValue(name)
}
