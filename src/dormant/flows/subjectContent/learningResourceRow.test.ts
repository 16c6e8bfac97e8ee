/*
 * Checks the card built for a learning resource and the switch between read and unread, against
 * filled tables and a simulated server. Each test starts from three LessonResources rows, two of
 * which share schedule user 40 while the third has 0, and varies the film fixture. The helpers
 * read the rows back in Id order, so a result shows which rows an update reached.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { fillTables, goOffline, setSchoolFaults } from '../../../testing/device'
import { requests, resetDevice, spies } from '../../../testing/screen'
import { cloneAsReadOrUnreadLR, type SubjectResource } from './learningResourceRow'
import { updateMarkAsReadBitToWeb } from './markAsRead'

const film: SubjectResource = {
  ...{ assetId: '7', assetCode: 'A7', coverImagePath: '', subjectId: '5', planClassId: '1902', isPreloaded: false, isShared: false },
  sharer: { name: '', schoolName: '' },
  title: 'Light',
  path: 'light/index.mp4',
  resourceType: 'mp4',
  workBookType: '',
  subTypeCode: '',
  scheduleUserId: '40',
  isRead: false,
  startDate: '',
  dueDate: '2015/01/09 10:00:00',
  submittedDate: '2015/01/10 10:00:00',
  download: { state: 0 },
  packageAssetId: '8',
  contentStructureAssetId: '9',
}
/**
 * Both values are needed for a progress label: the e-book type and a path to an HTML file.
 */
const book = { workBookType: 'Ebook', path: 'light/index.html' }
const due = 'Due Date: 09 January 2015,10:00 AM'

/**
 * Passing toggleRead, even an empty one, is what makes the button appear on an assigned resource.
 */
const row = (changes: Partial<SubjectResource>, classType = 'Middle') =>
  cloneAsReadOrUnreadLR({ ...film, ...changes }, { classType, activitiesType: '', open() {}, toggleRead() {} })

/**
 * Joins the bits in row order: '110' means that the two rows of schedule user 40 are read and the
 * unassigned one is not.
 */
const marks = async () =>
  (await selectRecords(sql`select MarkAsCompleteBit as mark from LessonResources order by Id`)).map(({ mark }) => mark).join('')

const obtained = async () => (await selectRecords(sql`select obtainedMarks from LessonResources order by Id`)).flatMap(Object.values)

beforeEach(async () => {
  await resetDevice()
  store.set('UserID', '501')
  // No obtainedMarks are filled in, so a row that no update touches still reads null.
  await fillTables({
    LessonResources: ['40', '40', '0'].map(scheduleUserId => ({
      scheduleUserId,
      MarkAsCompleteBit: '0',
      totalMarks: '5',
      Downloaded: '0',
    })),
  })
})

// Only the listed properties are compared. The film was submitted on 10 January and due on the
// 9th, yet it is called late only once it is read. The last case keeps the mp4 path, so even an
// e-book shows no progress.
test.each([
  [{}, { caption: 'Activity Name', status: { label: 'UnRead' }, buttons: [{ label: 'Mark as Read' }], details: [due] }],
  [{ isRead: true }, { status: { label: 'Read' }, buttons: [{ label: 'Mark as UnRead' }], details: [due, 'Late submission'] }],
  [{ resourceType: '' }, { icon: 'images/Other.png', download: { state: 0 } }],
  [{ subTypeCode: 'ARC001' }, { icon: 'images/ar_icon.PNG', download: undefined }],
  [{ workBookType: 'Ebook' }, { caption: 'My Book', icon: 'images/EBooks.png', progress: undefined }],
])('the row of %j', async (changes, card) => {
  expect(await row(changes)).toMatchObject(card)
})

// Whole numbers lose their decimals, others are cut to two, and an empty score counts as 0. The
// Pre-KG case has a score but must show no progress.
test.each([
  ['33.333', 'Middle', '33.33%'],
  ['50.0', 'Middle', '50%'],
  ['', 'Middle', '0%'],
  ['45', 'Pre-KG', undefined],
])('a book with the progress "%s" in a %s class', async (cmi_score_max, classType, label) => {
  const ofBook = { courseAssetID: '8', CSAssetID: '9' }
  // The row of user 500 comes first with 99, so a query that ignored the user would show the wrong
  // percentage.
  await fillTables({
    scoUserTrackData: [
      { ...ofBook, userID: '500', cmi_score_max: '99' },
      { ...ofBook, userID: '501', cmi_score_max },
    ],
  })
  expect((await row(book, classType)).progress?.label).toBe(label)
})

test('the switch sends the state before the change and marks every row of the assignment', async () => {
  // The submitted date starts empty, so the later 'Late submission' can only come from the date
  // that the switch itself sets.
  const read = await updateMarkAsReadBitToWeb({ ...film, submittedDate: '' })
  expect(await marks()).toBe('110')
  expect(await obtained()).toEqual(['5', '5', null])
  expect((await row(read)).details).toContain('Late submission')
  // Switching back starts from the returned resource, because the film fixture still says unread.
  expect(await updateMarkAsReadBitToWeb(read)).toMatchObject({ isRead: false })
  expect(await marks()).toBe('000')
  expect(await obtained()).toEqual(['0', '0', null])
  expect(requests('MarkAsCompleted').map(request => /IsMark='(.)'/.exec(request)?.[1])).toEqual(['0', '1'])
})

test('a resource that is not assigned has no switch', async () => {
  const standard = { ...film, scheduleUserId: '0' }
  expect(await row(standard)).not.toHaveProperty('buttons')
  // The very same object comes back, and the empty request list shows that the switch stopped
  // before the server was asked.
  expect(await updateMarkAsReadBitToWeb(standard)).toBe(standard)
  expect(requests()).toEqual([])
})

/**
 * Returns a function, so the reply is queued inside the test, after beforeEach has reset the
 * device. It serves one request only.
 */
const answerWith = (response: string) => () =>
  spies.send.mockResolvedValueOnce({ responseCode: 200, response: `<Reply>${response}</Reply>` })

// Covers three levels of failure: no usable reply, a refusing status code, and an accepted request
// whose asset carries a status other than MA001.
test.each([
  ['fails', () => setSchoolFaults([{ fault: 'serverError' }])],
  ['refuses the request', answerWith('<StatusCode>E001</StatusCode>')],
  ['does not take the change', answerWith('<StatusCode>S001</StatusCode><ResponseData><Asset Status="MA002"/></ResponseData>')],
])('nothing changes when the server %s', async (_, arrange) => {
  await arrange()
  expect(await updateMarkAsReadBitToWeb(film)).toBe(film)
  expect(await marks()).toBe('000')
})

test('offline the switch says so', async () => {
  goOffline()
  // A missing network rejects, unlike a refusal by the server, which returns the resource
  // unchanged.
  await expect(updateMarkAsReadBitToWeb(film)).rejects.toThrow('No network connection please try again later')
})
