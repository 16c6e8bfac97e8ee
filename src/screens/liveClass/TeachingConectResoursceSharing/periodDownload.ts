import { DIGITAL_TEST_ASSET } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_DOWNLOADED, UNPACK_AS_PERIOD_RESOURCES } from '../../../base/codes/downloadStates'
import { TEST_COMPLETED, TEST_NOT_STARTED } from '../../../base/codes/submissionStates'
import { ofPeriods } from '../../../base/liveClass/downloadedPeriods'
import { isIos } from '../../../base/settings/settings'
import { rowsInsertion } from '../../../base/sql/insertion'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { StringToASCII } from '../../../base/text/text'
import { selectElements } from '../../../base/wire/selectElements'
import { attributeOf, textOf, xml } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { downloadAssignmentType } from '../../../flows/assigning/assignmentTypes'
import { resourceKindOf } from '../../../flows/lessons/resourceKind'
import { lessonTextColumns, stageColumns, stageDescriptions, stageResourceColumns } from '../../../flows/lessons/stageResources'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { takenTestsOf, unusedTestDeletions, withStoredTests } from '../../../flows/liveClass/quiz/quizPackages'
import { writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, isRequestFailure, type ZipStep } from '../../../webservice/zip'
import { deleteOldPeriods, keyOfFolder } from './oldPeriods'

/** Every type that is no test or activity is a learning resource. */
export function kindOf(resType: string): PeriodResource['kind'] {
  if (resType === DIGITAL_TEST_ASSET) return 'test'
  const kind = resourceKindOf(resType)
  if (kind === 'activity') return 'assignment'
  return kind === 'labActivity' || kind === 'offlineActivity' ? kind : 'resource'
}

/**
 * Fetches and stores the resources of the period whose keys are stored, and the stages of its plan. A failure stores nothing, and what
 * an earlier download has stored stays.
 */
export async function buildShareResourcesWS(planId: string, step?: ZipStep): Promise<void> {
  const periodId = store.get('scheduleDetailId')
  const start = `${store.get('startDate')} ${store.get('startTime')}`
  const end = `${store.get('endDate')} ${store.get('endTime')}`
  const asked = xml`LessonPlanAssetId="${planId}" UserID="${store.get('UserID')}" StartDate="${start}" EndDate="${end}"`
  try {
    // Side by side, because on a network that hangs each takes a minute to fail.
    const [reply] = await Promise.all([
      sendGeneralWebServiceRequest(xml`<TCTResources><TCTResource ${asked}/></TCTResources>`),
      downloadAssignmentType(step),
    ])
    const usedKey = await storedKey(periodId, planId)
    const requestKey = [otherKey(periodId, planId, usedKey), UNPACK_AS_PERIOD_RESOURCES, planId] as const
    const content = await hndlWSResp(reply, { ...step, requestKey, isAlwaysZip: !!reply.zipFile, isDeletedLater: true })
    await readXmlFileDataForResource(content, planId, periodId)
    // A file of the earlier download may be open, so its folder goes with the next period.
    if (!usedKey) await deleteOldPeriods()
  } catch (error) {
    if (!isRequestFailure(error)) throw error
  }
}

const isPeriod = (periodId: string, planId: string) =>
  sql`${ofPeriods} and ScheduleDetailId = ${periodId} and LessonPlanAssetId = ${planId}`

/** The key under which the period's stored files were downloaded, if there are any. */
async function storedKey(periodId: string, planId: string): Promise<string | undefined> {
  const [row] = await selectRecords<{ folder: string }>(sql`
    select ExtractedDirPath as folder from LessonResources where ${isPeriod(periodId, planId)} limit 1`)
  return row && keyOfFolder(row.folder)
}

/** A download replaces the folder of its key, so it takes another than the stored files. */
function otherKey(periodId: string, planId: string, usedKey: string | undefined): string {
  const key = `${periodId}-${planId}`
  return key === usedKey ? `${key}-again` : key
}

async function readXmlFileDataForResource(content: Element, planId: string, periodId: string): Promise<void> {
  const resources = selectElements(content, { element: 'TCTResourceResp/*' })
  if (!resources.length) return
  const folder = unpackedFolder(content)
  const descriptionOf = stageDescriptions(content)
  const shared = {
    ...lessonTextColumns(content),
    LessonPlanAssetId: planId,
    ScheduleDetailId: periodId,
    ExtractedDirPath: folder,
    inclassQuizStatus: TEST_NOT_STARTED,
    Downloaded: String(META_DATA_PACKAGE_DOWNLOADED),
  }
  const rows = resources.map(resource => ({
    ...shared,
    ...stageResourceColumns(resource, descriptionOf),
    respath: pathOf(resource, folder),
  }))
  const stages = selectElements(content, { element: 'LessonMetadatas/*', where: stage => attributeOf(stage, 'ParentId') === '1' })
    .map(stageColumns)
    .map(stage => ({ ...stage, LessonPlanAssetId: planId, StageDesc: descriptionOf(stage.code) }))
  await withStoredTests(() =>
    writeRowsAndDeleteFiles([
      ...replaceResources({ periodId, planId, folder }, rowsInsertion('LessonResources', rows)),
      ...unusedTestDeletions(periodId),
      sql`delete from PeriodStages where LessonPlanAssetId = ${planId}`,
      ...rowsInsertion('PeriodStages', stages),
    ]),
  )
}

/** The statements that replace a period's resources. Tests that the class has taken keep their state, and stay if they are no longer listed. */
function replaceResources(
  { periodId, planId, folder }: Record<'periodId' | 'planId' | 'folder', string>,
  insertion: readonly Sql[],
): Sql[] {
  const asideId = `replaced ${periodId}`
  const isAside = sql`ScheduleDetailId = ${asideId} and LessonPlanAssetId = ${planId}`
  const completed = sql`select resid, code from LessonResources where ${isAside} and inclassQuizStatus = ${TEST_COMPLETED}`
  return [
    sql`update LessonResources set ScheduleDetailId = ${asideId} where ${isPeriod(periodId, planId)}`,
    ...insertion,
    sql`update LessonResources set inclassQuizStatus = ${TEST_COMPLETED} where ${isPeriod(periodId, planId)} and (resid, code) in (${completed})`,
    sql`update or ignore LessonResources set ScheduleDetailId = ${periodId}, ExtractedDirPath = ${folder}, isOutdated = null
      where ${isAside} and (resid, code) in (${takenTestsOf(periodId)})`,
    sql`delete from LessonResources where ${isAside}`,
  ]
}

/** On iOS, stored paths are relative to the documents folder. */
function unpackedFolder(content: Element): string {
  const folder = textOf(content, 'ExtractedDirectoryPath')
  return isIos() ? folder.replace(/^.*?Documents\//, '') : folder
}

function pathOf(resource: Element, folder: string): string {
  const path = attributeOf(resource, 'respath')
  return StringToASCII(!path || /https?:\/\//.test(path) ? path : folder + path)
}
