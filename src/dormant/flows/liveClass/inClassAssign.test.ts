/*
 * Plays a teacher who gives a resource to the section during a connected class, first through the
 * pop-up and then through the assign page. The tests read the toasts, the messages sent to the
 * classroom and the stored values.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { store } from '../../../base/store/store'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { listenToClassroom } from '../../../testing/classroomListener'
import { toasts } from '../../../testing/device'
import { closeClassPage, connect, messages, openSlot } from '../../../testing/liveClass'
import { expectOpened, field, requests, resetDevice, spies, tap } from '../../../testing/screen'
import { answerNextRequest } from '../../../testing/stubbedReplies'
import { inClassQuizWsRequest, openInClassAssignPopup } from './inClassAssign'

/**
 * Reply to a sharing request: resource 7 for one student, whose schedule user is 71.
 */
const SHARED = `<Reply><StatusCode>S001</StatusCode><ResponseData><AddUser Status="S001"><LearningResReport LearningResId="7">
  <UserDetails StudentID="1790101" ScheduleUserID="71"/></LearningResReport></AddUser></ResponseData></Reply>`

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
})
afterEach(closeClassPage)

const resource = (kind: PeriodResource['kind']): PeriodResource => ({
  ...{ id: '4', assetId: '170201701', name: 'Chapter test', resType: 'StandardTest', stageCode: 'E1', path: '' },
  ...{ kind, isQuizCompleted: false },
})

async function assignFor(start: string, end: string): Promise<void> {
  // Dates and times are both split at the space, which gives four values in the order of the four
  // labels.
  const values = `${start} ${end}`.split(' ')
  for (const [index, label] of ['Start Date', 'Start Time', 'End Date', 'End Time'].entries()) await field(label).fill(values[index] ?? '')
  await tap('Assign')
}

test('the pop-up checks its dates, assigns to the section and tells the students', async () => {
  await connect()
  await openSlot()
  // One pop-up serves all the attempts below, since a refused period leaves it open.
  await openInClassAssignPopup(resource('test'))
  await tap('Assign')
  await expect.poll(toasts).toContain('Please select start date')
  await assignFor('2020-03-05 09:00', '2099-03-05 10:00')
  await expect.poll(toasts).toContain('Start date/time cannot be less than current date/time')
  await assignFor('2099-03-05 11:00', '2099-03-05 10:00')
  await expect.poll(toasts).toContain('End date/time cannot be before Start date/time')
  await assignFor('2099-03-05 09:00', '2099-03-05 10:00')
  await expect.poll(toasts).toContain('Test has been assigned to all the students')
  // The message holds the students as keys of their own beside params, so the rest of the object
  // counts them.
  const { params, ...students } = messages('assignAssests')[0].value
  expect([params.slice(18), Object.keys(students).length]).toEqual([['Test', '501', '170201701', '17901'], 8])
})

test('the pop-up shares a learning resource, tells the students and opens it', async () => {
  await connect()
  await openSlot()
  answerNextRequest('AssignId', SHARED)
  await openInClassAssignPopup({ ...resource('resource'), path: 'https://plants.example/leaves' })
  await assignFor('2099-03-05 09:00', '2099-03-05 10:00')
  await expect.poll(() => spies.openWindow).toHaveBeenCalledOnce()
  const { params, ...students } = messages('shareResource')[0].value
  // The 7 is the resource id from the stubbed reply, E1 is the stage code of the resource, and the
  // student's id leads to the schedule user.
  expect([requests('LearningResources').length, params.slice(16), students]).toEqual([1, ['7', 'E1'], { 1790101: '71' }])
})

test('sharing opens the assign page for a year', async () => {
  await inClassQuizWsRequest(resource('resource'))
  await expectOpened('AssignActivity')
  // The start lies 30,000 ms after the current time and the end 365 days after it, so the stored
  // period is that much shorter than a year.
  expect([store.get('launchOrAssign'), Number(store.get('EndDateTimems')) - Number(store.get('StartDateTimems'))]).toEqual([
    '3',
    31_536_000_000 - 30_000,
  ])
})
