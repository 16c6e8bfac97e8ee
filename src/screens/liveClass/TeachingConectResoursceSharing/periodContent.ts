// The stages and resources of the period whose keys are stored.

import { TEST_COMPLETED } from '../../../base/codes/submissionStates'
import type { Row } from '../../../base/schema/schema'
import { isLiveClassOn } from '../../../base/settings/configuration'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../../base/text/messages'
import { ASCIIToString, restoreApostrophes } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { effectiveType } from '../../../flows/lessons/resourceKind'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { replacePreloadedTestImagePathForAndroid } from '../../../flows/resources/lessonImages'
import { showBusyMessage } from '../../../frame/lifecycle/busy'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { buildShareResourcesWS, kindOf } from './periodDownload'

/**
 * What the page shows for one period. Callers use 'offline' or undefined beside it for content
 * that could not be fetched or is not loaded yet.
 */
export interface PeriodContent {
  /** Empty for a plan without stages. The description is markup. */
  stages: readonly { code: string; title: string; description: string }[]
  resources: readonly PeriodResource[]
}

/** Returns the stored content, downloading it first if there is none. Call it inside `busy`. */
export async function loadPeriodContent(fetchPackages: (tests: PeriodResource[]) => Promise<void>): Promise<PeriodContent | 'offline'> {
  const stored = await selectPeriodContent()
  // Stored rows are enough to show the period without a network. Outdated ones count too, since
  // refreshPeriodContent replaces them later.
  if (stored.resources.length) return stored
  if (!(await networkCheck())) {
    CustomMessage(NETWORK_IS_NOT_AVAILABLE)
    return 'offline'
  }
  showBusyMessage('Please wait while resource is being synced')
  await buildShareResourcesWS(store.get('lessonPlanAssetId'))
  // A failed request does not throw but stores nothing, so this read can come back empty, and the
  // page then shows that there are no resources.
  const content = await selectPeriodContent()
  const tests = content.resources.filter(({ kind }) => kind === 'test')
  // Awaited here, so the content is returned only after the fetch of the test packages has ended.
  if (tests.length && isLiveClassOn()) await fetchPackages(tests)
  return content
}

/**
 * Fetches the stored content of the shown period again if a synchronisation has outdated it. Returns the new content, unless there is
 * none or another period is shown by then.
 */
export async function refreshPeriodContent(fetchPackages: (tests: PeriodResource[]) => Promise<void>): Promise<PeriodContent | undefined> {
  // Both keys are read before the first wait, because the teacher can step to another period while
  // the download runs.
  const periodId = store.get('scheduleDetailId')
  const planId = store.get('lessonPlanAssetId')
  const isOutdated = async () => {
    const ofPeriod = sql`LessonPlanAssetId = ${planId} and ScheduleDetailId = ${periodId}`
    return (await selectRecords(sql`select 1 from LessonResources where ${ofPeriod} and isOutdated = 1 limit 1`)).length > 0
  }
  if (!(await isOutdated())) return
  await buildShareResourcesWS(planId, { isInBackground: true })
  // A successful download replaces the outdated rows, so a flag that is still set means that
  // nothing new was stored. If another period is shown by now, its content must not be overwritten
  // with this one's.
  if ((await isOutdated()) || periodId !== store.get('scheduleDetailId')) return
  const content = await selectPeriodContent()
  // Not awaited, so the corrected resources show without waiting for the test packages.
  if (isLiveClassOn()) void fetchPackages(content.resources.filter(({ kind }) => kind === 'test'))
  return content
}

/**
 * Reads the period whose keys are in the store at the moment of the call. Resources belong to a
 * plan and a period, but stages to the plan alone, so periods with the same plan share them.
 */
export async function selectPeriodContent(): Promise<PeriodContent> {
  const ofPlan = sql`LessonPlanAssetId = ${store.get('lessonPlanAssetId')}`
  const [rows, stages] = await Promise.all([
    selectRecords<Row<'LessonResources'>>(sql`
      select resid, assetId, resname, respath, code, resType, AssetTypeName, inclassQuizStatus
      from LessonResources where ${ofPlan} and ScheduleDetailId = ${store.get('scheduleDetailId')} order by Id`),
    selectRecords<Row<'PeriodStages'>>(
      sql`select code, MetaDataName, StageDesc from PeriodStages where ${ofPlan} and code <> '' order by Id`,
    ),
  ])
  // The first row decides for the whole period: if it has no code, the stages are dropped and the
  // page lists all resources together, even if the plan has stored stages.
  return { resources: rows.map(periodResource), stages: rows[0]?.code ? stages.map(stage) : [] }
}

const stage = (row: Row<'PeriodStages'>) => ({
  code: row.code ?? '',
  title: ASCIIToString(row.MetaDataName),
  description: replacePreloadedTestImagePathForAndroid(row.StageDesc ?? ''),
})

function periodResource(row: Row<'LessonResources'>): PeriodResource {
  const resType = effectiveType(row.resType ?? '', row.AssetTypeName ?? '')
  // Judged by the effective type, not by the stored one, so that the kind and resType of a
  // resource agree.
  const kind = kindOf(resType)
  return {
    id: row.resid ?? '',
    assetId: row.assetId ?? '',
    name: ASCIIToString(row.resname),
    kind,
    resType,
    stageCode: row.code ?? '',
    path: restoreApostrophes(row.respath),
    isQuizCompleted: kind === 'test' && row.inclassQuizStatus === TEST_COMPLETED,
  }
}
