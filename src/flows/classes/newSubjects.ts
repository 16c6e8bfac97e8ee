import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { nameList } from '../../base/text/nameList'
import { ASCIIToString } from '../../base/text/text'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { selectRecords } from '../../database/access'
import { sync } from '../../plugin/synchronisation'
import { CustomMessage } from '../../plugin/toast'

/** Fetches subjects in the background that the school's list names for a class on this device, but that are not there yet. */
export async function fetchNewSubjects(reply: Element): Promise<void> {
  const onDevice = await selectRecords<{ ClassId: string; SubjectID: string }>(sql`
    select ClassId, SubjectID from LicenseTracking where UserID = ${store.get('UserID')} and Downloaded = 1`)
  const isMissing = (classId: string, planId: string) =>
    planId !== '' && onDevice.some(({ ClassId }) => ClassId === classId) && !onDevice.some(({ SubjectID }) => SubjectID === planId)
  const isAnyMissing = elementsOf(reply, 'ClassSection').some(section =>
    [...section.children].some(subject => isMissing(attributeOf(section, 'ClassID'), attributeOf(subject, 'planclasid'))),
  )
  if (isAnyMissing) await sync(['SUBJECT_DETAILS', 'MISSING_SUBJECTS'], 0)
}

/** Tells the teacher which subjects a synchronisation has added. */
export async function subjectsChanged(added: readonly string[]): Promise<void> {
  if (added.length) CustomMessage(`New on this device: ${nameList(added.map(ASCIIToString))}`)
}
