import { sql } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { transaction } from '../database/client'
import type { TableRows } from '../sync/tableStatements'
import type { ContentSet } from './contentSet'

/** The tables of a lesson plan, each with its column for the plan's id. */
const planIdColumns = {
  LessonPlanAsset: 'LessonPlanId',
  UserDefineMetadata: 'packageId',
  MetadataSkills: 'PackageID',
  LessonResources: 'LessonPlanAssetId',
}

/** Reads a reply in the form of a synchronisation's, and scopes its tables so that what it no longer lists is deleted. */
export async function lessonPlanTables(json: string, set: ContentSet): Promise<TableRows[]> {
  const { tables }: { tables: TableRows[] } = JSON.parse(StringToASCII(json))
  const sent = (name: string): TableRows => tables.find(table => table.name === name) ?? { name, rows: [] }
  const planIds = [...(await storedPlanIds(set)), ...sent('LessonPlanAsset').rows.map(row => String(row.LessonPlanId))]
  return Object.entries(planIdColumns).map(([name, column]) => ({
    ...sent(name),
    scope: { [column]: planIds },
    rows: sent(name).rows.map(row => ({ ...row, CreatedBy: creatorOf(name, row, set) })),
  }))
}

/** A plan may use a resource of the school, which must not lose its right to run scripts by that. */
const creatorOf = (table: string, row: TableRows['rows'][number], { createdBy }: ContentSet) =>
  table === 'LessonResources' && row.CreatedBy === 'standard' ? 'standard' : createdBy

async function storedPlanIds({ userId, createdBy, planId }: ContentSet): Promise<string[]> {
  const [rows = []] = await transaction([
    sql`select LessonPlanId from LessonPlanAsset
      where UserId = ${userId} and CreatedBy = ${createdBy} and TopicId in (select TopicID from Topic where PlanClassId = ${planId})`,
  ])
  return rows.map(row => String(row.LessonPlanId))
}
