/*
 * Tests the page that sets when placement test reports are published, from the list of sections to
 * the dates sent. Some tests run against the simulated school and reopen the page to see what it
 * has kept; others replace the list or the reply to reach dates and states that are hard to set
 * up. A replaced list must be in place before the page opens, and a replaced publishing reply
 * before the tap on "Publish".
 */
import { beforeEach, expect, test } from 'vitest'
import { xml } from '../../../base/wire/xml'
import { currentYearId, sentElements } from '../../../testing/assigning'
import { changeAtSchool, toasts } from '../../../testing/device'
import { alerts, button, expectOpened, field, headings, open, pageReady, resetDevice, tap } from '../../../testing/screen'
import { answerInstead } from '../../../testing/stubbedReplies'
import { useDeviceTimeZone } from '../../../testing/timeZone'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'

// The device's zone differs from the school's, so a date that wrongly passes through device time
// shows up as a wrong hour.
useDeviceTimeZone('America/New_York')
beforeEach(resetDevice)

const openPage = (settings = {}) =>
  open('PublishPT', {
    settings,
    keys: {
      ...{ UserID: 501, organizationId: 7, selectedClassId: 19, selectedAcademicYearId: currentYearId() },
      ...{ resName: 'Placement Test', previousPageName: 'AssessmentsTests' },
    },
  })

/**
 * A section whose schedule ended at 09:05:30 and whose report date lies 30 seconds earlier, still
 * unpublished. The values in "more" are spread last and so override these.
 */
const section = (sectionName: string, more = {}) => ({
  ...{
    className: 'IX',
    sectionName,
    sectionId: `1${sectionName}`,
    scheduleDetailId: `2${sectionName}`,
    isScheduled: 'TRUE',
    isPublished: 'false',
  },
  ...{ scheduleEndDate: '2020/03/05 09:05:30', publishDate: '2020/03/05 09:05:00', ...more },
})

/**
 * The sections travel as JSON text inside a reply that itself has the status S001.
 */
async function openWith(sections: readonly object[], settings = {}) {
  answerInstead('AssignPTForClass', 'S001', JSON.stringify({ AssignClass: sections }))
  await openPage(settings)
}

async function publish(message: string) {
  await tap('Publish')
  // Looks at the latest toast only, because one test may publish several times.
  await expect.poll(() => toasts().at(-1)).toBe(message)
  await pageReady()
}

/**
 * The dates in the order sent, one for each element, which shows both their format and which
 * sections were included.
 */
const sentDates = () => sentElements('PublishPlacementTest').map(({ publishDate }) => publishDate)

test.each([{}, { platform: 'ios', isZORVThemeRequired: false }])(
  'publishes a changed row that is not selected, with %o',
  async settings => {
    await openPage(settings)
    await publish('Please click on class section to select date and time.')
    await tap(/IX - A/)
    await publish('Select Start Date')
    await field('Start Time').fill('09:05')
    // A time needs a date first: the alert appears and the field is emptied again.
    await expect.poll(alerts).toEqual(['Please select start date'])
    await expect.element(field('Start Time')).toHaveValue('')
    await field('Start Date').fill('2090-03-05')
    // Two taps close the row and open it again. The date must survive this, or the time entered
    // next would be refused.
    await tap(/IX - A/)
    await tap(/IX - A/)
    await field('Start Time').fill('09:05')
    // Closes the row, so that publishing must rely on the change and not on the selection.
    await tap(/IX - A/)
    await publish('Report published successfully')
    await expectOpened('AssessmentsTests')

    await openPage(settings)
    // The reopened page shows what the school has stored, with the day before the month.
    await expect.element(button(/IX - A.*05\/03\/2090 09:05 AM/)).toBeVisible()
  },
)

// The end is 09:05:30, yet 09:05 passes that check and fails only for lying in the past. The
// comparison with the end therefore ignores seconds. For 09:04 both objections hold, and the one
// about the end is shown.
test.each([
  ['2020-03-05', '09:04', 'Publish date and time should be more than schedule end date-time'],
  ['2020-03-05', '09:05', 'Publish date and time cannot be less than current date and time'],
])('refuses %s %s', async (date, time, message) => {
  await openWith([section('A', { publishDate: '2090/01/01 10:00:00' })])
  await tap(/IX - A/)
  await field('Start Date').fill(date)
  await field('Start Time').fill(time)
  await publish(message)
  expect(sentDates()).toEqual([])
})

// Clearing the date takes back the mark of a changed row. Otherwise section A, now without a date,
// would be held to need one.
test('a date that is entered and cleared again does not hold back the other sections', async () => {
  await openWith([section('A', { publishDate: ' ' }), section('B')])
  await tap(/IX - A/)
  await field('Start Date').fill('2090-03-05')
  await field('Start Date').fill('')
  await tap(/IX - B/)
  await field('Start Date').fill('2090-03-06')
  answerInstead('PublishPlacementTests', 'S001', '{"statusCode":"S001"}')
  await publish('Report published successfully')
  // Section A has no date and is left out. Section B keeps the time 09:05 that it came with, as
  // only its date was filled in.
  expect(sentDates()).toEqual(['06/03/2090 09:05 AM'])
})

test('a published section that was prolonged later holds back no other', async () => {
  // The report date lies before the new end, which would be refused in a changed row. This row is
  // already published and unchanged, so it must not block section B.
  const prolonged = { isPublished: 'True', publishDate: '2020/03/05 09:05:00', scheduleEndDate: '2090/01/01 10:00:00' }
  await openWith([section('A', prolonged), section('B'), section('C', { publishDate: '2090/05/01 10:00:00' })])
  await tap(/IX - B/)
  await field('Start Date').fill('2090-03-06')
  answerInstead('PublishPlacementTests', 'S001', '{"statusCode":"S001"}')
  await publish('Report published successfully')
  // The unchanged dates of A and C are sent along with the new one of B.
  expect(sentDates()).toEqual(['05/03/2020 09:05 AM', '06/03/2090 09:05 AM', '01/05/2090 10:00 AM'])
})

test('a date that a colleague sets for another section meanwhile stays', async () => {
  // Within this test the name hides the helper "section" above. The request gives the section a
  // schedule first, so that the page has a second row to change.
  const section = xml`classIds="19" sectionIds="199020" userIds="" scheduleDetailId="0"`
  const period = xml`startDate="1/1/2090 9:0:0 AM" endDate="1/2/2090 9:0:0 AM"`
  const scheduling = xml`<GetLBQAssigns><GetLBQAssign createdBy="501" testAssetId="1980017" ${period} ${section}/></GetLBQAssigns>`
  await sendGeneralWebServiceRequest(scheduling, { method: 'GetLBQAssign', isZipRequired: 0 })
  // Six o'clock UTC is shown as 11:30 AM, the school's time being five and a half hours ahead.
  // Months count from 0 in Date.UTC, hence the subtraction.
  const setDateOfA = (month: number) => changeAtSchool('publishDate', { scheduleId: 8502, publishedOn: Date.UTC(2090, month - 1, 1, 6) })
  await setDateOfA(4)
  await openPage()
  // The page still holds the April date. Sending it back would undo the colleague's change to May.
  await setDateOfA(5)
  await tap(/IX - B/)
  await field('Start Date').fill('2090-03-05')
  await field('Start Time').fill('09:05')
  await publish('Report published successfully')
  await openPage()
  // The May date has survived, because only the row changed on the page replaces what the school
  // lists at the tap.
  await expect.element(button(/IX - A.*01\/05\/2090 11:30 AM/)).toBeVisible()
  await expect.element(button(/IX - B.*05\/03\/2090 09:05 AM/)).toBeVisible()
})

test('without group management sends the dates as received, and stays after a refusal', async () => {
  await openWith([section('A', { isPublished: 'True' }), section('B', { publishDate: '2090/03/05 21:05:00' })], {
    isGroupManagement: false,
  })
  // The outer status reports success and the JSON inside a refusal; the inner one decides.
  answerInstead('PublishPlacementTests', 'S001', '{"statusCode":"E001"}')
  await publish('Placement test is not published please try later')
  // No row was touched, yet both dates go out, with 21:05 turned into 09:05 PM.
  expect(sentDates()).toEqual(['05/03/2020 09:05 AM', '05/03/2090 09:05 PM'])
})

test('says so when all are published', async () => {
  await openWith([section('A', { isPublished: 'True' })])
  await expect.element(button(/IX - A/)).toBeDisabled()
  await publish('You have already published the reports')
})

// A blank id counts as no schedule. In the last case one row is left of three, although two have a
// known state.
test.each([
  ['no section', [], 0],
  ['no schedule', [section('A', { scheduleDetailId: ' ' })], 0],
  ['a schedule of unknown state', [section('A'), section('B', { isScheduled: ' ' }), section('C')], 1],
])('cannot publish with %s', async (_, sections, rowCount) => {
  await openWith(sections)
  expect(headings()).toContain('Please assign test to publish')
  expect(button(/Class - /).all()).toHaveLength(rowCount)
  await expect.element(button('Publish')).toBeDisabled()
})

test('can be left after an unreadable list', async () => {
  // The status is fine but the text is not JSON, so the failure arises while reading the list.
  answerInstead('AssignPTForClass', 'S001', 'Oops')
  await openPage()
  await expect.poll(toasts).toEqual(['Server error, please try again later.'])
  await tap('Cancel')
  await expectOpened('AssessmentsTests')
})
