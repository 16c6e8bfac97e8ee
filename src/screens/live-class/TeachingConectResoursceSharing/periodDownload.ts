import { DIGITAL_ASSETS, DIGITAL_TEST_ASSET } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_DOWNLOADED, UNPACK_AS_PERIOD_RESOURCES } from '../../../base/codes/downloadStates'
import { TEST_NOT_STARTED } from '../../../base/codes/submissionStates'
import { ShownFailure } from '../../../base/failure'
import { isIos } from '../../../base/settings/settings'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { StringToASCII } from '../../../base/text/text'
import { attributeOf, elementsOf, textOf, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { downloadAssignmentType } from '../../../flows/assigning/assignmentTypes'
import { resourceKindOf } from '../../../flows/lessons/resourceKind'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, RefusedReply } from '../../../webservice/zip'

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
  await downloadAssignmentType()
  const start = `${store.get('startDate')} ${store.get('startTime')}`
  const end = `${store.get('endDate')} ${store.get('endTime')}`
  const asked = xml`LessonPlanAssetId="${planId}" UserID="${store.get('UserID')}" StartDate="${start}" EndDate="${end}"`
  try {
    const reply = await sendGeneralWebServiceRequest(xml`<TCTResources><TCTResource ${asked}/></TCTResources>`)
    const requestKey = [`${periodId}-${planId}`, UNPACK_AS_PERIOD_RESOURCES] as const
    const content = await hndlWSResp(reply, { requestKey, isAlwaysZip: !!reply.zipFile, isDeletedLater: true })
    await readXmlFileDataForResource(content, planId, periodId)
  } catch (error) {
    if (!(error instanceof ShownFailure || error instanceof RefusedReply)) throw error
  }
}

async function readXmlFileDataForResource(content: Element, planId: string, periodId: string): Promise<void> {
  const resources = childrenOf(content, 'TCTResourceResp')
  if (!resources.length) return
  const shared = { LessonPlanAssetId: planId, ScheduleDetailId: periodId, ...replyColumns(content) }
  const rows = resources.map(resource => ({ ...shared, ...resourceColumns(resource, content) }))
  const stages = childrenOf(content, 'LessonMetadatas')
    .filter(element => attributeOf(element, 'ParentId') === '1')
    .map(element => ({ LessonPlanAssetId: planId, ...stageColumns(element, content) }))
  await ExecArrOfQrys([
    ...rowsInsertion('LessonResources', rows),
    sql`delete from PeriodStages where LessonPlanAssetId = ${planId}`,
    ...rowsInsertion('PeriodStages', stages),
  ])
}

const childrenOf = (content: Element, name: string) => elementsOf(content, name).flatMap(({ children }) => [...children])

/** On iOS, stored paths are relative to the documents folder. */
function unpackedFolder(content: Element): string {
  const folder = textOf(content, 'ExtractedDirectoryPath')
  return isIos() ? folder.replace(/^.*?Documents\//, '') : folder
}

const replyColumns = (content: Element) => ({
  ExtractedDirPath: unpackedFolder(content),
  IsShared: '0',
  Theme: StringToASCII(textOf(content, 'theme')),
  Description: StringToASCII(textOf(content, 'description')),
  SubTheme: StringToASCII(textOf(content, 'subtheme')),
  inclassQuizStatus: TEST_NOT_STARTED,
  Downloaded: String(META_DATA_PACKAGE_DOWNLOADED),
})

function resourceColumns(resource: Element, content: Element) {
  const value = (name: string) => attributeOf(resource, name)
  const path = value('respath')
  const subType = value('AssetSubTypeName')
  return {
    resid: value('resid'),
    resname: StringToASCII(value('resname')),
    respath: StringToASCII(!path || /https?:\/\//.test(path) ? path : unpackedFolder(content) + path),
    MetaDataName: StringToASCII(value('metadataName')),
    StageDesc: StringToASCII(stageDescription(content, value('code'))),
    code: value('code'),
    resType: kindOf(subType) === 'resource' ? DIGITAL_ASSETS : subType,
    assetId: value('AssetID'),
    scheduleUserId: value('ScheduleUserID'),
    MarkAsCompleteBit: value('IsMarked'),
    AssetTypeName: value('AssetTypeName'),
  }
}

const stageColumns = (element: Element, content: Element) => ({
  ElementId: attributeOf(element, 'ElementId'),
  code: attributeOf(element, 'Code'),
  MetaDataName: attributeOf(element, 'ElementName'),
  StageDesc: stageDescription(content, attributeOf(element, 'Code')),
})

const BULLET = '~%!~'

function stageDescription(content: Element, code: string): string {
  const text = childrenOf(content, 'resourcecategory').find(({ localName }) => localName === code)?.textContent ?? ''
  return (isIos() ? text.replaceAll('\u0226', "'") : text).replace(BULLET, '*').replaceAll(BULLET, '<br/>*')
}
