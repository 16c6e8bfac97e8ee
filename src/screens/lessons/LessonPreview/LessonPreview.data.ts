/*
 * Reads one stored lesson plan from the database and shapes it for the page. `readLesson` runs
 * four queries side by side; the resource rows then get the download states of their assets, pass
 * through `stageResource` and lose their duplicates. Null columns become empty strings or defaults
 * on the way, so code that uses a `StageResource` need not test its texts for null. A plan without
 * a row or metadata gives undefined fields, not an error.
 */
import { META_DATA_PACKAGE_DOWNLOADED } from '../../../base/codes/downloadStates'
import { ofPeriods } from '../../../base/liveClass/downloadedPeriods'
import { isByColleague } from '../../../base/schema/resourceTables'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { type LessonMetadata, readLessonMetadata } from '../../../flows/lessons/lessonMetadata'
import { effectiveType, type ResourceKind, resourceKindOf } from '../../../flows/lessons/resourceKind'
import { replacePreloadedTestImagePathForAndroid } from '../../../flows/resources/lessonImages'
import { downloadStateOf, withStatesOfAssets } from '../../../flows/resources/storedResource'

export interface StoredLesson {
  /** Undefined if the plan has no row. */
  name: string | undefined
  /**
   * Undefined if no metadata is stored for the plan, which leaves it without stages.
   */
  metadata: LessonMetadata | undefined
  resources: readonly StageResource[]
  skills: readonly string[]
  outcomes: readonly string[]
}

export interface StageResource {
  resourceId: string
  assetId: string
  stageCode: string
  name: string
  path: string
  /** As stored. */
  resType: string
  /** What the row is treated as; see `effectiveType`. */
  type: string
  /**
   * Undefined for a type that `resourceKindOf` does not know.
   */
  kind: ResourceKind | undefined
  subTypeCode: string
  workBookType: string
  scheduleUserId: string
  isPreloaded: boolean
  /** Whether a colleague shares it. */
  isShared: boolean
  isDownloaded: boolean
}

/** Reads everything that the page shows of a lesson plan. */
export async function readLesson(id: string): Promise<StoredLesson> {
  // No query needs the result of another, so they run together; if one fails, the whole read
  // rejects. The first two keep just their first row, which is undefined when nothing matches.
  const [[plan], [document], resources, skills] = await Promise.all([
    selectRecords<Row<'LessonPlanAsset'>>(sql`select LessonPlanname from LessonPlanAsset where LessonPlanId = ${id}`),
    selectRecords<Row<'UserDefineMetadata'>>(sql`select text from UserDefineMetadata where packageId = ${id}`),
    resourcesOf(id),
    selectRecords<Row<'MetadataSkills'>>(sql`select Code, Title from MetadataSkills where PackageID = ${id} and Title <> '' order by Id`),
  ])
  // Picks titles by what their code contains: "SK1" goes to the skills and "LO1" to the outcomes.
  // A null code matches neither.
  const titlesWith = (code: string) => skills.filter(({ Code }) => Code?.includes(code)).map(({ Title }) => ASCIIToString(Title))
  return {
    name: plan && ASCIIToString(plan.LessonPlanname),
    metadata: document && readLessonMetadata(document.text, replacePreloadedTestImagePathForAndroid),
    resources,
    skills: titlesWith('SK'),
    outcomes: titlesWith('LO'),
  }
}

/**
 * Returns the plan's resources that have a file, once per stage, without those that the live class has stored for a period. The
 * inner query reads only the table's index, which is far smaller than its rows.
 */
async function resourcesOf(id: string): Promise<StageResource[]> {
  // `is not 'D'` also keeps rows whose type is null, which a plain inequality would drop. The
  // `like` asks for a dot in the path, so "a/b.pdf" stays and "/" goes. Rows without an `orderId`
  // come last, and `Id` settles ties.
  const rows = await selectRecords<Row<'LessonResources'>>(sql`
    select resid, assetId, code, resname, respath, resType, AssetTypeName, AssetSubTypeCode, WorkBookType, scheduleUserId, IsPreLoadedAsset, CreatedBy, Downloaded
    from LessonResources
    where Id in (select Id from LessonResources where LessonPlanAssetId = ${id}) and TransactionType is not 'D' and respath like '%.%' and not ifnull(${ofPeriods}, 0)
    order by orderId nulls last, Id`)
  // Keeps the first row for each pair of resource and stage, so the order of the query decides
  // which copy survives. A resource that stands in two stages stays in both.
  return (await withStatesOfAssets(rows))
    .map(stageResource)
    .filter((one, index, all) => index === all.findIndex(other => other.resourceId === one.resourceId && other.stageCode === one.stageCode))
}

function stageResource(row: Row<'LessonResources'>): StageResource {
  const resType = row.resType ?? ''
  const type = effectiveType(resType, row.AssetTypeName ?? '')
  // Decoded first, because the download state below is worked out from the decoded path.
  const path = ASCIIToString(row.respath)
  return {
    resourceId: row.resid ?? '',
    assetId: row.assetId ?? '',
    stageCode: row.code ?? '',
    name: ASCIIToString(row.resname),
    path,
    resType,
    type,
    kind: resourceKindOf(type),
    subTypeCode: row.AssetSubTypeCode ?? '',
    workBookType: row.WorkBookType ?? '',
    scheduleUserId: row.scheduleUserId ?? '0',
    isPreloaded: (row.IsPreLoadedAsset ?? 0) >= 1,
    isShared: isByColleague(row.CreatedBy),
    isDownloaded: downloadStateOf(path, row.Downloaded) === META_DATA_PACKAGE_DOWNLOADED,
  }
}
