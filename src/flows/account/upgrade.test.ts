/*
 * Tests what happens at the first start after an app update, depending on the version stored on
 * the device. Each test puts a user row with an old photo path and one topic in the database,
 * calls `checkIsAppUpdated`, and then looks at the questions asked, the rows left and the stored
 * version. A result of true lets the start go on, and false means the teacher declined to sign in
 * again.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { appVersionCode } from '../../base/settings/identity'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, toasts } from '../../testing/device'
import { checkIsAppUpdated } from './upgrade'

const confirm = vi.spyOn(services.Dialogs, 'confirm')
const foldersOnDevice = vi.spyOn(services.Downloader, 'GetInternalAndExternalStorageExtractedDirectory')

/**
 * The update rewrites stored paths from the first folder to the second, which lacks `emulated/0`.
 */
const OLD_PHOTO = '/storage/emulated/0/.QuilnRepository/.Extracted/501/photo.png'
const PHOTO = '/storage/.QuilnRepository/.Extracted/501/photo.png'

/**
 * The dialog resolves to the number of the chosen button.
 */
const CANCEL = 1
const OK = 2
const reLogin = 'Application has been updated, please re-login.'
const tryAgain = 'Patch update failed. Try again ?'

beforeEach(async () => {
  await emptyDevice()
  confirm.mockReset().mockResolvedValue(OK)
  await fillTables({
    UserDetails: [{ UserID: '501', UserImagePath: OLD_PHOTO }],
    Topic: [{ TopicTitle: 'Light' }],
  })
})

const questions = () => confirm.mock.calls.map(([[question]]) => question)
const photos = async () => (await selectRecords(sql`select UserImagePath from UserDetails`)).map(row => row.UserImagePath)
const topics = async () => (await selectRecords(sql`select TopicTitle from Topic`)).length

// The steps depend on the starting version: 13 needs a new sign-in and loses the user and topics,
// 17 loses the topics and gets the new path, 34 gets only the path, and 35 keeps both. A teacher
// without a stored version must sign in again, but the topics stay.
test.each([
  { from: 13, asked: [reLogin], photo: [], topicCount: 0 },
  { from: 17, asked: [], photo: [PHOTO], topicCount: 0 },
  { from: 34, asked: [], photo: [PHOTO], topicCount: 1 },
  { from: 35, asked: [], photo: [OLD_PHOTO], topicCount: 1 },
  { from: undefined, asked: [reLogin], photo: [], topicCount: 1 },
])('a teacher comes from version $from', async ({ from, asked, photo, topicCount }) => {
  store.set('UserID', 501)
  store.set('isTermsAndConditionsAccepted', 1)
  store.set('currentYearId', 2026)
  if (from) store.set('localAppVersionCode', from)
  expect(await checkIsAppUpdated()).toBe(true)
  expect(questions()).toEqual(asked)
  expect(await photos()).toEqual(photo)
  expect(await topics()).toBe(topicCount)
  // A new sign-in clears the values of the old session; otherwise they stay, read back as text.
  expect(store.get('isTermsAndConditionsAccepted')).toBe(asked.length ? '' : '1')
  expect(store.get('currentYearId')).toBe(asked.length ? '' : '2026')
  expect(store.get('areModulesOutdated')).toBe('true')
  expect(store.get('localAppVersionCode')).toBe(String(appVersionCode))
})

// A missing version alone does not lead to the question: with no teacher stored, it counts as a
// new installation.
test.each([
  ['a new installation', undefined, []],
  ['one from before version 14', 13, [reLogin]],
])('without a teacher, %s is asked %j', async (_, from, asked) => {
  if (from) store.set('localAppVersionCode', from)
  expect(await checkIsAppUpdated()).toBe(true)
  expect(questions()).toEqual(asked)
})

test('a teacher who declines to sign in again is asked again at the next start, and loses nothing', async () => {
  store.set('UserID', 501)
  store.set('localAppVersionCode', 13)
  confirm.mockResolvedValue(CANCEL)
  expect(await checkIsAppUpdated()).toBe(false)
  // The second call stands for the next start. It asks again only because declining leaves the old
  // version stored.
  expect(await checkIsAppUpdated()).toBe(false)
  expect(questions()).toEqual([reLogin, reLogin])
  expect(await photos()).toEqual([OLD_PHOTO])
  expect(await topics()).toBe(1)
})

test.each([
  ['a second try succeeds', OK, PHOTO, ['Security patch updated successfully.']],
  ['the teacher gives up', CANCEL, OLD_PHOTO, []],
])('where the new folder is not known, paths stay as they are, and %s', async (_, answer, photo, told) => {
  store.set('localAppVersionCode', 34)
  // Only the first lookup finds no folders. A second try gets the real answer, so the path can
  // then be rewritten.
  foldersOnDevice.mockResolvedValueOnce({})
  confirm.mockResolvedValue(answer)
  expect(await checkIsAppUpdated()).toBe(true)
  expect(questions()).toEqual([tryAgain])
  expect(await photos()).toEqual([photo])
  expect(toasts()).toEqual(told)
  // The new version is stored even if the teacher gives up, so the next start does not repeat the
  // question.
  expect(store.get('localAppVersionCode')).toBe(String(appVersionCode))
})

test('an installation of a later version is left alone', async () => {
  store.set('UserID', 501)
  store.set('localAppVersionCode', appVersionCode + 1)
  expect(await checkIsAppUpdated()).toBe(true)
  expect(questions()).toEqual([])
  expect(store.get('localAppVersionCode')).toBe(String(appVersionCode + 1))
})

// The class is 17901 in both places, so the subject decides: 1701100 equals the dashboard's
// subject and gives 'true', while 1702100 differs and gives 'false'.
test.each([
  ['1701100', 'true'],
  ['1702100', 'false'],
])('with %s in the subject picker, the course of the classic dashboard counts as chosen: %s', async (picked, isChosen) => {
  store.set('localAppVersionCode', 75)
  for (const key of ['DashboardClassSectionId', 'ClassSectionIdDropDown'] as const) store.set(key, 17901)
  store.set('DashboardsubjectId', 1701100)
  store.set('subjectIdDropDown', picked)
  await checkIsAppUpdated()
  expect(store.get('isDashboardCourseChosen')).toBe(isChosen)
})
