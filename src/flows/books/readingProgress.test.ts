/*
 * Saves progress at the school, fetches it with percentageBookProgression and looks at the
 * resulting scoUserTrackData record. The cases cover how values are decoded, which side wins when
 * both have progress, and when the device's record must stay as it is.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { textToBase64 } from '../../base/text/base64'
import { xml } from '../../base/wire/xml'
import { selectRecords } from '../../database/access'
import { sendOperation } from '../../device/network/transport'
import { fillTables, setSchoolFaults } from '../../testing/device'
import { resetDevice, setKeys } from '../../testing/screen'
import { percentageBookProgression } from './readingProgress'

/**
 * The same three ids are written into the entries of saveAtSchool; if they differed, the updates
 * would miss the record.
 */
const key = { userID: '501', courseAssetID: '12', CSAssetID: '13' }

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
})

/** The values are Base64. */
async function saveAtSchool(values: Record<string, string>) {
  const entries = Object.entries(values).map(
    ([name, value]) =>
      xml`<EBookProgression UserID="501" CourseAssetID="12" CSAssetID="13" ElementName="${name}" ElementValue="${value}"/>`,
  )
  const reply = await sendOperation(xml`<SaveeBookProgression>${entries}</SaveeBookProgression>`, 'SaveeBookProgression')
  // A refused save fails here, rather than later as a puzzling difference in the record.
  expect(reply.statusCode).toBe('S001')
}

async function recordAfterFetch() {
  await percentageBookProgression('12', '13')
  return (await selectRecords(sql`select * from scoUserTrackData`))[0]
}

// btoa writes the é of café as one byte, which is not valid UTF-8, so decodedValue falls back to
// atob. cmi.core.student_name becomes cmi_student_name, which is not a tracked column, so cmi_name
// stays null.
test('creates the record, reads UTF-8 and single bytes, and skips elements without a column', async () => {
  await saveAtSchool({
    'cmi.suspend_data': textToBase64('बादल'),
    'cmi.comments': btoa('café'),
    'cmi.student_preference.language': btoa('hi'),
    'cmi.core.student_name': btoa('Mira'),
  })
  expect(await recordAfterFetch()).toMatchObject({
    ...key,
    cmi_suspend_data: 'बादल',
    cmi_comments: 'café',
    cmi_student_preference_language: 'hi',
    cmi_name: null,
  })
})

// The device wins only with a strictly higher number. As text '9' would beat '75', but as numbers
// it loses. A null or empty score parses to NaN, which is never greater, so the school wins.
test.each([
  ['80', '75.5', 'device'],
  ['9', '75', 'school'],
  ['80', '80', 'school'],
  ['80', undefined, 'school'],
  ['80', '', 'school'],
  [null, '10', 'school'],
])('with a score of %j on the device and %j at the school, the bookmark is that of the %s', async (local, remote, winner) => {
  // The school sends no cmi.exit, so its survival shows that the existing record is updated and
  // not replaced.
  await fillTables({ scoUserTrackData: [{ ...key, cmi_score_max: local, cmi_lesson_location: 'device', cmi_exit: 'suspend' }] })
  await saveAtSchool({ 'cmi.core.lesson_location': btoa('school'), ...(remote !== undefined && { 'cmi.core.score.max': btoa(remote) }) })
  expect(await recordAfterFetch()).toMatchObject({ cmi_lesson_location: winner, cmi_exit: 'suspend' })
})

test.each([
  ['progress is unsent', () => fillTables({ scoUploadableData: [{ taskID: '501/12/13', data: '{}' }] })],
  ['the request fails', () => setSchoolFaults([{ fault: 'serverError' }])],
])('takes nothing when %s', async (_, arrange) => {
  await fillTables({ scoUserTrackData: [{ ...key, cmi_lesson_location: '6' }] })
  await saveAtSchool({ 'cmi.core.lesson_location': btoa('2') })
  // This comes after the save, since a server fault set earlier could hit the save itself.
  await arrange()
  expect(await recordAfterFetch()).toMatchObject({ cmi_lesson_location: '6' })
})
