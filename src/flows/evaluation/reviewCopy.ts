import type { Sql } from '../../base/sql/sql'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../webservice/replyFiles'
import { copyStateInsertion, refreshCopy } from '../reports/reviewCopyState'
import { assignmentInsertions } from './assignmentRows'
import type { CopyAhead } from './CopyAhead'
import { type RequestedCopies, requestCopies } from './copyRequest'
import { labInsertions } from './labRows'
import {
  type CopyScope,
  copyDeletions,
  DOWNLOADED,
  deleteFetchedCopies,
  FETCHED,
  hasDownloadedCopy,
  studentsWithKeptCopy,
} from './storedCopies'
import { schoolLevelWriter } from './storedRubrics'
import type { WorkKind, WorkSchedule, WorkStudent } from './workStudents'

const formats = {
  assignment: { packageElement: 'assignmentMeta', insertions: assignmentInsertions },
  labActivity: { packageElement: 'labactivityMeta', insertions: labInsertions },
} satisfies Record<WorkKind, unknown>

/**
 * Makes sure that a student's work is on the device: a downloaded copy, or a fetched one in place of the last. Returns whether
 * it is up to date. Rejects after a toast if there is none.
 */
export async function provideReviewCopy(schedule: WorkSchedule, student: WorkStudent, ahead: CopyAhead): Promise<boolean> {
  const { kind, id } = schedule
  const { scheduleUserId } = student
  if (await hasDownloadedCopy(kind, id, scheduleUserId)) return refreshCopy(kind, scheduleUserId, () => downloadCopies(schedule, [student]))
  await deleteFetchedCopies(kind, id)
  const copy = (await ahead.take(student)) ?? (await requestCopies(schedule, [student]))
  await storeCopies(schedule, copy, FETCHED)
  return true
}

/** Downloads these students' work with their levels, and returns how many copies arrived. Rejects after a toast. */
export async function downloadCopies(
  schedule: WorkSchedule,
  students: readonly WorkStudent[],
  furtherStatements: (content: Element) => Sql[] = () => [],
): Promise<number> {
  const storeLevels = await schoolLevelWriter(schedule.id, { replacesAll: true })
  return storeCopies(schedule, await requestCopies(schedule, students), DOWNLOADED, (content, packages) => [
    ...furtherStatements(content),
    ...packages.flatMap(meta => storeLevels(attributeOf(meta, 'scheduleuserid'), levelsIn(meta))),
  ])
}

const levelsIn = (meta: Element) =>
  new Map(elementsOf(meta, 'Rubric').map(rubric => [attributeOf(rubric, 'RubricId'), attributeOf(rubric, 'selectionidselectionid')]))

/**
 * Replaces the copies of the students in a reply in one transaction, together with any further statements. A downloaded copy stays
 * while its student's marks wait. Returns how many copies the reply held.
 */
async function storeCopies(
  { kind, id }: WorkSchedule,
  { content, requestedAt }: RequestedCopies,
  mode: CopyScope['mode'],
  furtherStatements: (content: Element, packages: readonly Element[]) => Sql[] = () => [],
): Promise<number> {
  const { packageElement, insertions } = formats[kind]
  try {
    const packages = elementsOf(content, packageElement)
    const kept = await studentsWithKeptCopy(kind, id)
    const stored = packages.filter(meta => !kept.includes(attributeOf(meta, 'scheduleuserid')))
    const replaced = stored.map(meta => attributeOf(meta, 'scheduleuserid'))
    await writeRowsAndDeleteFiles([
      ...copyDeletions(kind, id, replaced),
      ...insertions(content, stored, { scheduleid: id, mode, viewtype: 'review' }),
      copyStateInsertion(kind, replaced, requestedAt),
      ...furtherStatements(content, packages),
    ])
    return packages.length
  } finally {
    // The folder stays if the new rows name it.
    void deleteFilesOf(content)
  }
}
