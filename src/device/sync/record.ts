/*
 * Keeps one synchronisation record, which counts only for the user it names; for anyone else,
 * reading gives an empty record and updating starts from one.
 */
import type { SyncCategory } from '../../plugin/synchronisation'
import { type SyncRecord, storedValue, storeValue } from '../storage/storedValues'

const newRecord = (userId: string): SyncRecord => ({ userId, accountVersion: '', times: {}, isComplete: false })

export function syncRecordOf(userId: string): SyncRecord {
  const stored = storedValue('synchronisation')
  return stored?.userId === userId ? stored : newRecord(userId)
}

export const resetSyncRecord = (userId: string) => storeValue('synchronisation', newRecord(userId))

export const updateSyncRecord = (userId: string, changes: Partial<SyncRecord>) =>
  storeValue('synchronisation', { ...syncRecordOf(userId), ...changes })

/**
 * Merges the times separately, since the update replaces `times` as a whole and would lose the
 * other categories.
 */
export const storeCategoryTime = (userId: string, category: SyncCategory, time: string) =>
  updateSyncRecord(userId, { times: { ...syncRecordOf(userId).times, [category]: time } })
