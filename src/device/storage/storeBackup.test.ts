/*
 * Checks that the store and its copy in the database repair each other's gaps. The tests save,
 * damage localStorage as a power cut, content or the browser would, and then run a start or send a
 * storage event.
 */
import { beforeEach, expect, test } from 'vitest'
import { fileAddress } from '../../base/files/devicePath'
import { store } from '../../base/store/store'
import { emptyDevice } from '../../testing/device'
import { repairStore, saveStore } from './storeBackup'

beforeEach(emptyDevice)

/** What a power cut leaves: an earlier state of the store. */
function loseChangesSince(earlier: Record<string, string>): void {
  localStorage.clear()
  Object.assign(localStorage, earlier)
}

test('a start brings back what the store has lost, and removes again what was removed', async () => {
  store.set('UserID', 501)
  store.set('shownDate', '2026-07-01')
  await saveStore()
  const earlier = { ...localStorage }
  store.set('UserID', 502)
  store.remove('shownDate')
  await saveStore()
  // The earlier copy has a save number one below the backup's, which is how the start notices the
  // loss.
  loseChangesSince(earlier)
  await repairStore()
  expect([store.get('UserID'), store.has('shownDate')]).toEqual(['502', false])
})

test('a start keeps what was written after the last save', async () => {
  store.set('UserID', 501)
  await saveStore()
  store.set('UserID', 502)
  // Both save numbers are equal here, so the store's newer value wins over the backup.
  await repairStore()
  expect(store.get('UserID')).toBe('502')
})

test.each([
  ['brings back what content clears', location.href, '501'],
  ["leaves deleted what the teacher deletes in the browser's settings", '', ''],
])('%s', async (_, url, userId) => {
  await repairStore()
  store.set('UserID', 501)
  await saveStore()
  localStorage.clear()
  // Sent by hand, since a document gets no storage event for its own changes. Only the address
  // tells the two cases apart.
  dispatchEvent(new StorageEvent('storage', { key: null, url, storageArea: localStorage }))
  expect(store.get('UserID')).toBe(userId)
  // A save also puts back cleared keys, so it must not revive what the teacher deleted.
  await saveStore()
  expect(store.get('UserID')).toBe(userId)
})

test('content that uses a name of the app does not change it', async () => {
  await repairStore()
  store.set('UserID', 501)
  await saveStore()
  const content = { url: fileAddress('/storage/quiz/index.html'), storageArea: localStorage }
  // The store has to hold the event's value, because any other counts as a later write and is left
  // alone.
  store.set('UserID', 7)
  dispatchEvent(new StorageEvent('storage', { key: 'UserID', newValue: '7', ...content }))
  expect(store.get('UserID')).toBe('501')
  store.remove('UserID')
  dispatchEvent(new StorageEvent('storage', { key: 'UserID', newValue: null, ...content }))
  expect(store.get('UserID')).toBe('501')
})

test('a device without a backup fills it from its store, without the keys of content', async () => {
  store.set('UserID', 501)
  localStorage.setItem('leavesBuilt', '3')
  await repairStore()
  await saveStore()
  // A missing save number counts as 0, below the backup's, so the next start restores what was
  // saved.
  loseChangesSince({})
  await repairStore()
  expect({ ...localStorage }).toMatchObject({ UserID: '501' })
  expect({ ...localStorage }).not.toHaveProperty('leavesBuilt')
})
