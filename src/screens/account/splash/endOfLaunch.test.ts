/*
 * Checks the choice of the first page as a table of cases. Each row starts from one ordinary
 * teacher and one set of demands and changes only what its title speaks of, so a failing row
 * points at the check that broke. The function needs nothing but its two arguments, so no store,
 * database or page is prepared.
 */
import { expect, test } from 'vitest'
import { endOfLaunch, type StoredTeacher } from './endOfLaunch'

/**
 * This teacher passes each check and ends at 'home', so a changed field alone accounts for another
 * result.
 */
const teacher: StoredTeacher = { IsERPLogin: 0, IsTermsAndConditionsAccepted: 1, isUserActive: '1', LastSyncTime: '1709610000000' }
const nothing = { areTermsRequired: false, isPasswordChangeDue: false, hasPartnerToken: false }

// LastSyncTime is tried both empty and null, because a teacher without a row in UserActivity comes
// out of the database with null.
test.each([
  ['a teacher who has worked here', teacher, nothing, 'home'],
  ['nobody', undefined, nothing, 'Login'],
  ['a teacher who was signed out', { ...teacher, isUserActive: '0' }, nothing, 'Login'],
  ['a teacher from before the device noted who is signed in', { ...teacher, isUserActive: '' }, nothing, 'home'],
  ["a partner app's teacher who comes without it", { ...teacher, IsERPLogin: 1 }, nothing, 'Login'],
  ["a partner app's teacher who comes with it", { ...teacher, IsERPLogin: 1 }, { ...nothing, hasPartnerToken: true }, 'home'],
  [
    'a first password, of which a teacher of a partner app has none',
    { ...teacher, IsERPLogin: 1 },
    { ...nothing, hasPartnerToken: true, isPasswordChangeDue: true },
    'home',
  ],
  ['new terms', { ...teacher, IsTermsAndConditionsAccepted: 0 }, { ...nothing, areTermsRequired: true }, 'Login'],
  ['terms that are accepted', teacher, { ...nothing, areTermsRequired: true }, 'home'],
  ['terms that nobody requires', { ...teacher, IsTermsAndConditionsAccepted: 0 }, nothing, 'home'],
  ['a first password that is to be changed', teacher, { ...nothing, isPasswordChangeDue: true }, 'PasswordChange'],
  ['no synchronisation yet', { ...teacher, LastSyncTime: '' }, nothing, 'DownloadPreloadedContents'],
  ['no activity yet', { ...teacher, LastSyncTime: null }, nothing, 'DownloadPreloadedContents'],
])('%s', (_, stored, demands, end) => {
  expect(endOfLaunch(stored, demands)).toBe(end)
})
