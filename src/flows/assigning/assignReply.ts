// The reply to `Assign` and `AddUsers`: its status, and the schedules that it confirms.
import { store } from '../../base/store/store'
import { ERROR_NETWORK_WEAK } from '../../base/text/messages'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { toastedFailure } from '../../plugin/toast'
import { type Course, type Report, readReports } from '../reports/readReports'
import type { Columns, KindName } from '../reports/reportKinds'
import { mergeStatements } from '../reports/reportStatements'

export function assignOutcome(content: Element): 'assigned' | 'alreadyAssigned' | 'refused' {
  const [result] = elementsOf(content, 'AddUser')
  const status = result && attributeOf(result, 'Status')
  if (status === 'S001') return 'assigned'
  return status === 'S999' ? 'alreadyAssigned' : 'refused'
}

export const listsStudents = (parent: Element) => elementsOf(parent, 'UserDetails').length > 0

type StoredKind = Exclude<KindName, 'resource'>

interface Assigned extends Omit<Course, 'userId'> {
  topicId: string
  /** In the database's date format. */
  assignedOn: string
  /** Overrides the reply's asset id. */
  assetId?: string
  /** The kinds to store; all but lessons if left out. Without 'observation', observations are stored as assignments. */
  kinds?: readonly StoredKind[]
}

/** Stores the reply's schedules and their students in one transaction. Returns the ids of the schedules that have students. */
export async function storeAssigned(content: Element, assigned: Assigned): Promise<string[]> {
  const { classSectionId, subjectId, kinds = ['test', 'assignment', 'observation', 'labActivity'] } = assigned
  const course = { userId: store.get('UserID'), classSectionId, subjectId }
  const options = { ignoresSubKinds: !kinds.includes('observation') }
  const readKind = async (kind: StoredKind) => ({
    kind,
    reports: await readReports(content, kind, course, knownColumns(kind, assigned), options),
  })
  const read = await Promise.all(kinds.map(readKind))
  await ExecArrOfQrys(
    read.flatMap(({ kind, reports }) => mergeStatements(kind, course.userId, kind === 'lesson' ? reports.map(asGradable) : reports)),
  )
  return read.flatMap(({ reports }) => reports.filter(({ students }) => students.length).map(({ id }) => id))
}

/** The reply does not say so for the students of a lesson. */
const asGradable = (report: Report): Report => ({ ...report, students: report.students.map(row => ({ ...row, isGradable: 1 })) })

// The table of lessons has no status, that of observations no asset.
const knownColumns = (kind: StoredKind, { topicId, assignedOn, assetId }: Assigned): Columns => ({
  TopicId: topicId,
  AssignedOn: assignedOn,
  ...(kind !== 'lesson' && { status: 'Pending' }),
  ...(kind !== 'observation' && assetId && { AssetId: assetId }),
})

const NOT_SHARED = 'Not able to Schedule the Digital resources'

/**
 * Reads the reply to a request that shares a resource: returns the id of the new schedule, and keeps it for the live class. Shows
 * a toast and throws if nothing was shared.
 */
export function shareDigitalAssests(content: Element): string {
  if (assignOutcome(content) !== 'assigned') throw toastedFailure(ERROR_NETWORK_WEAK)
  const [report] = elementsOf(content, 'LearningResReport')
  if (!report || !listsStudents(report)) throw toastedFailure(NOT_SHARED)
  const id = attributeOf(report, 'LearningResId')
  store.set('inClassscheduleid', id)
  return id
}
