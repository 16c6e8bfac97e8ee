import { META_DATA_PACKAGE_DOWNLOADED } from '../../base/codes/downloadStates'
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

/** Only the school's own plans come with chapter plans and the list of stages. */
const standardTables = ['ChapterPlanGeneralInfo', 'LanguageSupportChapterPlanGeneralInfo', 'TaskDetails', 'ADVLessonPlanStages']

/** Reads a reply in the form of a synchronisation's, and scopes its tables so that what it no longer lists is deleted. */
export async function lessonPlanTables(json: string, set: ContentSet): Promise<TableRows[]> {
  const { tables }: { tables: TableRows[] } = JSON.parse(StringToASCII(json))
  const sent = (name: string): TableRows => tables.find(table => table.name === name) ?? { name, rows: [] }
  const planIds = [...(await storedPlanIds(set)), ...sent('LessonPlanAsset').rows.map(row => String(row.LessonPlanId))]
  const planTables = Object.entries(planIdColumns).map(([name, column]) => ({
    ...sent(name),
    // A chapter's resource may name a pre-packaged plan too, and the plans' package does not list it.
    scope: name === 'LessonResources' && set.createdBy === 'standard' ? undefined : { [column]: planIds },
    rows: sent(name).rows.map(row => ({
      ...row,
      ...(name === 'LessonResources' ? resourceColumns(row, set) : { CreatedBy: set.createdBy }),
    })),
  }))
  return set.createdBy === 'standard' ? [...planTables, ...standardTables.map(sent)] : planTables
}

function resourceColumns(row: TableRows['rows'][number], { createdBy }: ContentSet): TableRows['rows'][number] {
  // The files of pre-packaged plans are expected in the preloaded repository.
  if (createdBy === 'standard') return { CreatedBy: createdBy, Downloaded: META_DATA_PACKAGE_DOWNLOADED, IsPreLoadedAsset: 1 }
  // A plan may use a resource of the school, which must not lose its right to run scripts by that.
  return { CreatedBy: row.CreatedBy === 'standard' ? 'standard' : createdBy }
}

async function storedPlanIds({ userId, createdBy, planId }: ContentSet): Promise<string[]> {
  const [rows = []] = await transaction([
    sql`select LessonPlanId from LessonPlanAsset
      where UserId = ${userId} and CreatedBy = ${createdBy} and TopicId in (select TopicID from Topic where PlanClassId = ${planId})`,
  ])
  return rows.map(row => String(row.LessonPlanId))
}
