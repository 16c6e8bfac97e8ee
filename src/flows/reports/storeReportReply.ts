import type { Sql } from '../../base/sql/sql'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { type Course, readReports } from './readReports'
import { type KindName, reportKinds } from './reportKinds'
import type { Wanted } from './reportRequests'
import { pruneStatements, writeStatements } from './reportStatements'

/** What a reply answers: a report request, or the request of a notification for its one schedule. */
export type Asked = Wanted | { extent: 'one'; kind: KindName }

/**
 * Stores a report reply and prunes what it no longer reports, in one transaction. Only a reply that names the course asked for
 * prunes, and one for a single schedule never does. The students of the `spared` `ScheduleUserID`s keep their rows.
 */
export async function storeReportReply(content: Element, course: Course, asked: Asked, spared: readonly string[] = []): Promise<void> {
  const named = courseIn(content, course.userId)
  if (!named) return
  const prunes = asked.extent !== 'one' && named.classSectionId === course.classSectionId && named.subjectId === course.subjectId
  const statementsOf = (kind: KindName): Sql[] => {
    const reports = readReports(content, kind, named)
    const pruning = prunes ? pruneStatements(kind, course, reports, prunedStatuses(kind, asked)) : []
    return [...writeStatements(kind, course.userId, reports, spared), ...pruning]
  }
  await ExecArrOfQrys(kindsOf(asked).flatMap(statementsOf))
}

/** All rows of a reply belong to its first class section and the first subject in it. */
function courseIn(content: Element, userId: string): Course | undefined {
  const [section] = elementsOf(content, 'ClassSection')
  const [subject] = section ? elementsOf(section, 'Subject') : []
  return section && subject && { userId, classSectionId: attributeOf(section, 'id'), subjectId: attributeOf(subject, 'id') }
}

const PENDING_KINDS = ['test', 'assignment', 'observation', 'labActivity'] as const

function kindsOf(asked: Asked): readonly KindName[] {
  if (asked.extent === 'pending') return asked.withResources ? [...PENDING_KINDS, 'resource'] : PENDING_KINDS
  return asked.kind === 'assignment' ? ['assignment', 'observation'] : [asked.kind]
}

/** A pending reply says nothing about completed work. Resources are the exception: no other reply would ever prune them. */
const prunedStatuses = (kind: KindName, { extent }: Asked) =>
  extent === 'pending' && kind !== 'resource' ? ['Pending'] : reportKinds[kind].prunedStatuses
