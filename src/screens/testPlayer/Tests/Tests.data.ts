/*
 * Reads the stored tests of a subject for a list, narrowed by creator and, if given, by chapter
 * and concept. Optional conditions are SQL fragments, put together into one query whose rows
 * become list entries.
 */
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import type { ListedTest } from '../../../flows/tests/chosenTest'
import { type Sharer, sharerOf } from '../../../ui/resources/sharedBy'

export interface SubjectTest extends ListedTest {
  sharer: Sharer
}

interface TestQuery {
  planId: string
  /** Empty for all chapters. */
  chapterId: string
  /** Empty for all concepts. */
  conceptId: string
  createdBy: string
}

interface TestColumns {
  TestID: number
  TestName: string | null
  SharedByName: string | null
  SharedByOrgName: string | null
}

/** The stored tests of a subject, each once, in stored order. */
export async function selectTests({ planId, chapterId, conceptId, createdBy }: TestQuery): Promise<SubjectTest[]> {
  const ofChapter = chapterId ? sql` and TopicId = ${chapterId}` : sql``
  const ofConcept = conceptId ? sql` and ConceptId = ${conceptId}` : sql``
  // Several rows may hold the same test. With a lone `min`, SQLite takes the other columns from
  // the row that has the minimum, so name and sharer come from the first stored one.
  const rows = await selectRecords<TestColumns>(sql`
    select min(Id) as firstRow, TestID, TestName, SharedByName, SharedByOrgName from Tests_metadata
    where planclasid = ${planId}${ofChapter}${ofConcept} and ${ofCreator(createdBy)}
    group by TestID order by firstRow`)
  return rows.map(row => ({
    assetId: String(row.TestID),
    name: ASCIIToString(row.TestName),
    sharer: sharerOf(row),
  }))
}

/**
 * Standard tests are listed whichever user their row belongs to, but not when marked 'D'. The
 * other creators are bound to the current user, without a check of that mark. The brackets keep
 * `or` from escaping the conditions around it.
 */
const ofCreator = (createdBy: string) =>
  createdBy === 'standard'
    ? sql`(CreatedBy in ('standard', '') or IsPreLoadedAsset = 1) and TransactionType <> 'D'`
    : sql`UserID = ${store.get('UserID')} and CreatedBy = ${createdBy}`
