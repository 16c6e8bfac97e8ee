import { DIGITAL_TEST_ASSET } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_DOWNLOADED, UNPACK_AS_PERIOD_RESOURCES } from '../../../base/codes/downloadStates'
import { TEST_NOT_STARTED } from '../../../base/codes/submissionStates'
import { isIos } from '../../../base/settings/settings'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { StringToASCII } from '../../../base/text/text'
import { selectElements } from '../../../base/wire/selectElements'
import { attributeOf, textOf, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { downloadAssignmentType } from '../../../flows/assigning/assignmentTypes'
import { resourceKindOf } from '../../../flows/lessons/resourceKind'
import { lessonTextColumns, stageColumns, stageDescriptions, stageResourceColumns } from '../../../flows/lessons/stageResources'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, isRequestFailure } from '../../../webservice/zip'
import { deleteOldPeriods, periodKey } from './oldPeriods'

/** Every type that is no test or activity is a learning resource. */
export function kindOf(resType: string): PeriodResource['kind'] {
  if (resType === DIGITAL_TEST_ASSET) return 'test'
  const kind = resourceKindOf(resType)
  if (kind === 'activity') return 'assignment'
  return kind === 'labActivity' || kind === 'offlineActivity' ? kind : 'resource'
}

/** Fetches and stores the resources of the period whose keys are stored, and the stages of its plan. A failure stores nothing. */
export async function buildShareResourcesWS(planId: string): Promise<void> {
  const periodId = store.get('scheduleDetailId')
  const start = `${store.get('startDate')} ${store.get('startTime')}`
  const end = `${store.get('endDate')} ${store.get('endTime')}`
  const asked = xml`LessonPlanAssetId="${planId}" UserID="${store.get('UserID')}" StartDate="${start}" EndDate="${end}"`
  try {
    // Side by side, because on a network that hangs each takes a minute to fail.
    const [reply] = await Promise.all([
      sendGeneralWebServiceRequest(xml`<TCTResources><TCTResource ${asked}/></TCTResources>`),
      downloadAssignmentType(),
    ])
    const requestKey = [periodKey(periodId, planId), UNPACK_AS_PERIOD_RESOURCES, planId] as const
    const content = await hndlWSResp(reply, { requestKey, isAlwaysZip: !!reply.zipFile, isDeletedLater: true })
    await readXmlFileDataForResource(content, planId, periodId)
    await deleteOldPeriods()
  } catch (error) {
    if (!isRequestFailure(error)) throw error
  }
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
  await ExecArrOfQrys([
    ...rowsInsertion('LessonResources', rows),
    sql`delete from PeriodStages where LessonPlanAssetId = ${planId}`,
    ...rowsInsertion('PeriodStages', stages),
  ])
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
