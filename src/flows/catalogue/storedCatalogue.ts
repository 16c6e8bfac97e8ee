import { name, sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { hasRows, selectRecords } from '../../database/access'
import { ALL_CHAPTERS, type ChapterEntry } from '../../ui/lists/chapterColumn'
import { assetTable, inSubject, type SectionSubject, type WorkType } from './catalogueKinds'

/** Whether the catalogue of a kind is on the device. A synchronisation deletes its chapters and leaves its assets, so both count. */
export async function hasCatalogue(subject: SectionSubject, type: WorkType): Promise<boolean> {
  const [hasAssets, topics] = await Promise.all([CheckDataInAssetTable(subject, type), topicsOf(subject)])
  return hasAssets && topics.length > 0
}

/** "All" and the subject's named chapters, each once. Empty only if there are neither chapters nor assets. */
export async function catalogueChapters(subject: SectionSubject, type: WorkType): Promise<ChapterEntry[]> {
  const [hasAssets, topics] = await Promise.all([CheckDataInAssetTable(subject, type), topicsOf(subject)])
  const named = topics.filter(({ title }) => title).map(({ id, title }) => ({ id, title: ASCIIToString(title) }))
  return hasAssets || topics.length ? [ALL_CHAPTERS, ...named] : []
}

const CheckDataInAssetTable = (subject: SectionSubject, type: WorkType) =>
  hasRows(sql`${name(assetTable(type).table)} where ${inSubject(subject)}`)

const topicsOf = (subject: SectionSubject) =>
  selectRecords<ChapterEntry>(sql`
    select TopicID as id, coalesce(min(nullif(TopicTitle, '') collate nocase), '') as title from Topic
    where ${inSubject(subject)} group by TopicID order by title collate nocase`)
