import { dashboardLimitSize } from '../../base/codes/scheduleRules'
import type { Wanted } from '../../base/marks/reportRequests'
import type { Sql } from '../../base/sql/sql'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { daysToMillis } from '../../base/time/times'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { type Course, type Report, readReports } from './readReports'
import type { KindName } from './reportKinds'
import { pruneStatements, unlistingStatement, writeStatements } from './reportStatements'

/** What a reply answers: a report request, or the request of a notification for its one schedule. */
export type Asked = Wanted | { extent: 'one'; kind: KindName }

/**
 * Stores a report reply in one transaction, and prunes or unlists what it no longer reports. Only a reply that names the course
 * asked for does that, and one for a single schedule prunes at most that schedule.
 */
export async function storeReportReply(
  content: Element,
  course: Course,
  asked: Asked,
  options?: { sparesAccepted: boolean },
): Promise<void> {
  const named = courseIn(content, course.userId)
  if (!named) return
  const prunes =
    (asked.extent !== 'one' || 'scheduleId' in asked) &&
    named.classSectionId === course.classSectionId &&
    named.subjectId === course.subjectId
  const firstStart = formatDate((await getCurrentServerTimeInMillis()) - daysToMillis(dashboardLimitSize), DATE_TIME_FRMT_SQLITE)
  const statements: Sql[] = []
  for (const kind of kindsOf(asked)) {
    const reports = await readReports(content, kind, named)
    statements.push(...writeStatements(kind, course.userId, reports, options))
    if (prunes) statements.push(...unreportedStatements(kind, course, reports, asked, firstStart))
  }
  await ExecArrOfQrys(statements)
}

/** Resources come with the pending work alone, so no other reply would ever prune them. */
const unreportedStatements = (kind: KindName, course: Course, reports: readonly Report[], asked: Asked, firstStart: string): Sql[] =>
  asked.extent === 'pending' && kind !== 'resource'
    ? [unlistingStatement(kind, course, reports, firstStart)]
    : pruneStatements(kind, course, reports, 'scheduleId' in asked ? asked.scheduleId : undefined)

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
