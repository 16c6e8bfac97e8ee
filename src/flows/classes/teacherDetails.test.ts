/*
 * Checks the two teacher queries against tables that also hold another teacher's rows, since both
 * must filter by the `UserID` in the store.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '../../base/store/store'
import { emptyDevice, fillTables } from '../../testing/device'
import { checkStudDataAvailForReports, populateTeacherDetails } from './teacherDetails'

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', '501')
  store.set('UserFullName', "Meera D'Costa")
})

test('names each subject of the teacher once, from whatever class', async () => {
  const subject = (UserID: string, ClassSectionID: string, subjectname: string) => ({
    UserID,
    ClassSectionID,
    subjectid: subjectname,
    subjectname,
    isUserTaged: 1,
  })
  // Science is taught in two sections but named once. Physics belongs to teacher 502 and Botany is
  // untagged, so neither appears. The character reference in the stored name is decoded only after
  // the query has sorted the names.
  await fillTables({
    Subject: [
      subject('501', '7A', 'Science'),
      subject('501', '7A', 'Children&#39;s Literature'),
      subject('501', '9A', 'Science'),
      subject('502', '9A', 'Physics'),
      { ...subject('501', '9A', 'Botany'), isUserTaged: 0 },
    ],
  })
  expect(await populateTeacherDetails()).toEqual({ name: "Meera D'Costa", subjects: ["Children's Literature", 'Science'] })
})

test('there are reports only for a teacher with a class section', async () => {
  // A section of teacher 502 alone must not count for 501.
  await fillTables({ ClassSection: [{ UserID: '502', ClassSectionID: '7A' }] })
  expect(await checkStudDataAvailForReports()).toBe(false)
  await fillTables({ ClassSection: [{ UserID: '501', ClassSectionID: '7A' }] })
  expect(await checkStudDataAvailForReports()).toBe(true)
})
