import { name, sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { assetTable, inSubject, type SectionSubject, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { inCurrentSections } from '../../../flows/classes/classes'
import { ALL_CHAPTERS } from '../../../ui/lists/chapterColumn'

export interface Asset {
  id: string
  name: string
  topicId: string
  /** "Pedagogist", "Me" or "Shared", as a rule. */
  createdBy: string
  /** The stored schedules of this asset, in any current class section. */
  scheduleCount: number
}

/** The assets of one chapter or of all, by creator and name. One that is in several chapters is listed once, with the last of them. */
export async function populateAsstets(subject: SectionSubject, type: WorkType, chapterId: string): Promise<Asset[]> {
  const { table, id, title } = assetTable(type)
  const rows = await selectRecords<Asset>(sql`
    select ${name(id)} as id, coalesce(${name(title)}, '') as name, TopicID as topicId, coalesce(createdBy, '') as createdBy,
      coalesce(SCCNT, 0) as scheduleCount
    from ${name(table)} as asset
    left join (select cast(AssetId as text) as assetId, count(*) as SCCNT from ${name(type)}
      where ${inCurrentSections()} group by 1) on assetId = ${name(id)}
    where ${inSubject(subject)} and ${chapterId === ALL_CHAPTERS.id ? sql`true` : sql`TopicID = ${chapterId}`}
    order by createdBy, name collate nocase, asset.ID`)
  return [...new Map(rows.map(asset => [asset.id, asset])).values()]
}
