import type { SyncCategory } from '../../plugin/synchronisation'
import { type SyncRecord, storedValue, storeValue } from '../storage/storedValues'

const newRecord = (userId: string): SyncRecord => ({ userId, accountVersion: '', times: {}, isComplete: false })

export function syncRecordOf(userId: string): SyncRecord {
  const kept = storedValue('synchronisation')
  return kept?.userId === userId ? kept : newRecord(userId)
}

export const resetSyncRecord = (userId: string) => storeValue('synchronisation', newRecord(userId))

export const updateSyncRecord = (userId: string, news: Partial<SyncRecord>) =>
  storeValue('synchronisation', { ...syncRecordOf(userId), ...news })

export const storeCategoryTime = (userId: string, category: SyncCategory, time: string) =>
  updateSyncRecord(userId, { times: { ...syncRecordOf(userId).times, [category]: time } })
