import type { HandOff, LiveClassIdentity, ServerConfiguration, ServiceAndUser, UsageModule } from '../../plugin/storedValues'
import type { SyncCategory } from '../../plugin/synchronisation'

/** How far this device is up to date with the school. A synchronisation that broke off goes on by it where it stopped. */
export interface SyncRecord {
  userId: string
  /** Tells the school what it last said about the teacher's account. */
  accountVersion: string
  /** The school's time when each category was last brought up to date. */
  times: Partial<Record<SyncCategory, string>>
  /** Whether the first synchronisation has come to its end. */
  isComplete: boolean
}

/** What screens tell the device for the work it does on its own, and how far that has come. It outlives screens and restarts; nothing in it is secret. */
interface StoredValues {
  server: ServerConfiguration
  handOff: HandOff
  serviceAndUser: ServiceAndUser
  modules: Record<string, UsageModule>
  login: { userId: string; isSignedIn: boolean }
  termsAddress: string
  pushRegistration: { address: string; applicationCode: string }
  liveClass: LiveClassIdentity
  synchronisation: SyncRecord
}

const keyOf = (name: keyof StoredValues) => `device.${name}`

export function storedValue<Name extends keyof StoredValues>(name: Name): StoredValues[Name] | undefined {
  const text = localStorage.getItem(keyOf(name))
  return text === null ? undefined : JSON.parse(text)
}

export const storeValue = <Name extends keyof StoredValues>(name: Name, value: StoredValues[Name]) =>
  localStorage.setItem(keyOf(name), JSON.stringify(value))

export function forgetTeacher(): void {
  const ofTeacher: readonly (keyof StoredValues)[] = ['login', 'serviceAndUser', 'handOff', 'liveClass', 'synchronisation']
  for (const name of ofTeacher) localStorage.removeItem(keyOf(name))
}
