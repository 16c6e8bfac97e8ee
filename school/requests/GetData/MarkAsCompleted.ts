/*
 * Sets or clears completion marks for a batch of assets and answers with a status for each, in
 * request order.
 */
import { handler } from '../../handler'
import { attributes, children } from '../../soap/readers'
import { inline, zip } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { completionMarks } from '../../timetable/periodMarks'

const reads = children('Asset', attributes({ ScheduleUserID: id, IsMark: exactly('0', '1') }))

export default handler({ reads, isZipRequired: [0, undefined] }, (assets, school, { isZipRequired }) => {
  const outcomes = assets.map(({ ScheduleUserID, IsMark }) => {
    const isRefused = school.refusedEntries.includes(ScheduleUserID)
    // Clearing stores false instead of deleting the key. If an id is repeated, the last value
    // stands. A refused entry leaves the others unaffected.
    if (!isRefused) completionMarks(school).set(ScheduleUserID, IsMark === '1')
    return xml`<Asset ScheduleUserId="${ScheduleUserID}" Status="${isRefused ? 'MA002' : 'MA001'}"/>`
  })
  return (isZipRequired === '0' ? inline : zip)(xml`<MarkAsCompleted>${outcomes}</MarkAsCompleted>`)
})
