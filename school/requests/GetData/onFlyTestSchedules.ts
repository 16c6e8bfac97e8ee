/*
 * Grants practice attempts at a test, at most two for the same user and test. Each grant is
 * appended to the practiceAttempts record, which serves both to count earlier attempts and to
 * number new ones. A refused attempt leaves the record unchanged.
 */
import { handler } from '../../handler'
import { visitorRecord } from '../../records'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'

const MAX_REPEATS = 2
const FIRST_ID = 990_001

/** One entry per granted attempt, naming its user and test. */
const practiceAttempts = visitorRecord('practiceAttempts', (): string[] => [])

const reads = child('onFlyTestSchedule', attributes({ testAssetId: id, scheduleDetailId: id, userId: id }))

export default handler({ reads, isZipRequired: 0 }, ({ testAssetId, userId }, school) => {
  const attempts = practiceAttempts(school)
  const attempt = `${userId}/${testAssetId}`
  if (attempts.filter(earlier => earlier === attempt).length >= MAX_REPEATS) return schedule(0)
  // The length covers the attempts of all users and tests, so no id is given twice as long as
  // entries are never removed: the first grant gets 990001, the next 990002.
  const newId = FIRST_ID + attempts.length
  attempts.push(attempt)
  return schedule(newId)
})

/** The id 0 says that no submissions are left. */
const schedule = (newId: number) =>
  inline(xml`<onFlyTestSchedules><onFlyTestSchedule scheduleDetailId="${newId}" scheduleUserId="${newId}"/></onFlyTestSchedules>`)
