/*
 * Tells the app which subject plans have changed since its last sync, measured against the single
 * change held in CHANGE. The reply includes the current time of the server.
 */
import { handler } from '../../handler'
import { attributes } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id, isoTimeOrNothing } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = attributes({ userId: id, webUserId: id, SyllabusChangesInfoLastSyncTime: isoTimeOrNothing })

const CHANGE = { className: 'IX', subject: 'Science', time: '2024-04-01T00:00:00Z' }

/** Returns the subject plans whose syllabus has changed since the given time. The format is our own proposal. */
export default handler({ reads, isZipRequired: 0 }, ({ userId, SyllabusChangesInfoLastSyncTime: since }, { world, now }) => {
  teacherOf(world, userId)
  const plans = world.classes.find(({ name }) => name === CHANGE.className)?.subjects ?? []
  // Compares the times as text, which is right only while both have the same UTC format. A since
  // one day before CHANGE.time returns the matching plans, and one equal to it returns none.
  const changed = since < CHANGE.time ? plans.filter(({ name }) => name === CHANGE.subject) : []
  const changes = changed.map(plan => ({ planClassId: plan.id, className: CHANGE.className }))
  return json({ statusCode: 'S001', serverTime: new Date(now).toISOString(), changes })
})
