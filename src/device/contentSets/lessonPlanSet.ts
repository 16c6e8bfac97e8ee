import { META_DATA_PACKAGE_DOWNLOADED } from '../../base/codes/downloadStates'
import { sql } from '../../base/sql/sql'
import { parseJsonTexts, StringToASCII } from '../../base/text/text'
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

/**
 * Reads a reply in the form of a synchronisation's, and scopes its tables so that what it no longer lists is deleted. An own or shared
 * plan may be one of the school's under the same id: then the school's rows stay, and are only marked as belonging to the set too.
 */
export async function lessonPlanTables(json: string, set: ContentSet): Promise<TableRows[]> {
  const { tables }: { tables: TableRows[] } = parseJsonTexts(json, StringToASCII)
  const sent = (name: string): TableRows => tables.find(table => table.name === name) ?? { name, rows: [] }
  const plans = sent('LessonPlanAsset').rows
  const idsOfSchool = set.createdBy === 'standard' ? [] : await plansOfSchool(set, plans.map(idOf))
  const planIds = [...(await storedPlanIds(set)), ...plans.map(idOf).filter(id => !idsOfSchool.includes(id))]
  const planTables = Object.entries(planIdColumns).map(([name, column]) => ({
    ...sent(name),
    // A chapter's resource may name a pre-packaged plan too, and the plans' package does not list it.
    scope: name === 'LessonResources' && set.createdBy === 'standard' ? undefined : { [column]: planIds },
    rows: sent(name)
      .rows.filter(row => !idsOfSchool.includes(String(row[column])))
      .map(row => ({
        ...row,
        ...(name === 'LessonResources' ? resourceColumns(row, set) : { CreatedBy: set.createdBy }),
      })),
  }))
  if (set.createdBy === 'standard') return [...planTables, ...standardTables.map(sent)]
  const marks = idsOfSchool.map(id =>
    markOf(
      id,
      set,
      plans.find(plan => idOf(plan) === id),
    ),
  )
  return [...planTables, { name: 'LessonPlanAsset', key: ['LessonPlanId'], rows: marks }]
}

type Plan = TableRows['rows'][number]

const idOf = (plan: Plan) => String(plan.LessonPlanId)

const markOf = (LessonPlanId: string, { createdBy }: ContentSet, sent: Plan | undefined) => ({
  LessonPlanId,
  alsoCreatedBy: sent ? createdBy : '',
  SharedByName: sent?.SharedByName ?? '',
  SharedByOrgName: sent?.SharedByOrgName ?? '',
})

/** The ids of the school's own plans among those that were sent, and of those that the set has listed until now. */
async function plansOfSchool(set: ContentSet, sentIds: readonly string[]): Promise<string[]> {
  const [rows = []] = await transaction([
    sql`select LessonPlanId from LessonPlanAsset
      where ifnull(CreatedBy, '') in ('standard', '') and (LessonPlanId in (${sentIds}) or alsoCreatedBy = ${set.createdBy} and ${ofSubject(set)})`,
  ])
  return rows.map(row => String(row.LessonPlanId))
}

const ofSubject = ({ userId, planId }: ContentSet) =>
  sql`UserId = ${userId} and TopicId in (select TopicID from Topic where PlanClassId = ${planId})`

function resourceColumns(row: TableRows['rows'][number], { createdBy }: ContentSet): TableRows['rows'][number] {
  // The files of pre-packaged plans are expected in the preloaded repository.
  if (createdBy === 'standard') return { CreatedBy: createdBy, Downloaded: META_DATA_PACKAGE_DOWNLOADED, IsPreLoadedAsset: 1 }
  // A plan may use a resource of the school, which must not lose its right to run scripts by that.
  return { CreatedBy: row.CreatedBy === 'standard' ? 'standard' : createdBy }
}

async function storedPlanIds(set: ContentSet): Promise<string[]> {
  const [rows = []] = await transaction([
    sql`select LessonPlanId from LessonPlanAsset where CreatedBy = ${set.createdBy} and ${ofSubject(set)}`,
  ])
  return rows.map(row => String(row.LessonPlanId))
}
