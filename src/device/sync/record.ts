import type { SyncCategory } from '../../plugin/synchronisation'
import { storedValue, storeValue } from '../storage/storedValues'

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

const newRecord = (userId: string): SyncRecord => ({ userId, accountVersion: '', times: {}, isComplete: false })

export function recordOf(userId: string): SyncRecord {
  const kept = storedValue('synchronisation')
  return kept?.userId === userId ? kept : newRecord(userId)
}

export const beginAnew = (userId: string) => storeValue('synchronisation', newRecord(userId))

export const keepRecord = (userId: string, news: Partial<SyncRecord>) => storeValue('synchronisation', { ...recordOf(userId), ...news })

export const keepTime = (userId: string, category: SyncCategory, time: string) =>
  keepRecord(userId, { times: { ...recordOf(userId).times, [category]: time } })
