// Imports the pre-packaged content of every subject plan that the teacher has not downloaded yet.

import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { ShownFailure } from '../../../base/failure'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectElements } from '../../../base/wire/selectElements'
import { attributeOf } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { chapterResourceColumns } from '../../../flows/resources/chapterResource'
import { updateSyncTimeToDatabase } from '../../../flows/sync/activity'
import { busy } from '../../../frame/lifecycle/busy'
import { contentIfAny } from '../../../webservice/zip'
import { encoded, importRows, withDefault } from '../../database/importRows'
import { callingPreloadedLessonPlanPackageRequest } from './prePackagedLessonPlans'
import { type ClassPlan, requestPlanMetadata, requestTestMetadata, storedByDevice } from './prePackagedRequests'
import { topicColumns } from './topicColumns'

/** Imports one plan after the other. A plan that fails stays unmarked for a later run, and the next one follows. */
export const callingPreloadedPackageRequest = () =>
  busy(async () => {
    // The list is read once, before any import, so marks set along the way do not change which
    // plans this run visits.
    const plans = await plansToDownload()
    // With plans to import, importPlan records the sync time after each one; without any, it has
    // to happen here.
    if (!plans.length) await updateSyncTimeToDatabase()
    // Null ids arrive from the query as '' and are falsy, so a licence without a class or subject
    // is passed over.
    for (const plan of plans.filter(({ classId, planClassId }) => classId && planClassId)) {
      // Just a ShownFailure is swallowed, and the loop goes on. Any other error rejects the whole
      // run and leaves the remaining plans for later.
      await importPlan(plan).catch(error => {
        if (!(error instanceof ShownFailure)) throw error
      })
    }
  })

/**
 * `coalesce` turns null ids into '', so that the rows really have the strings ClassPlan promises.
 * Ordering by Id fixes the order of the imports.
 */
const plansToDownload = () =>
  selectRecords<ClassPlan>(sql`
    select coalesce(ClassId, '') as classId, coalesce(SubjectID, '') as planClassId from LicenseTracking
    where UserID = ${store.get('UserID')} and Downloaded = ${META_DATA_PACKAGE_NOT_DOWNLOADED} and isUserTaged = 1 order by Id`)

/**
 * The order counts: metadata and mark are stored first, then the lesson plans and the tests are
 * fetched, and the sync time comes last.
 */
async function importPlan(plan: ClassPlan): Promise<void> {
  const content = await contentIfAny(await requestPlanMetadata(plan), { isPreloaded: true })
  // Without content nothing is stored or marked, so the plan is selected again in the next run.
  if (!content) return
  await storePrePackagedMetadata(content, plan)
  await callingPreloadedLessonPlanPackageRequest(plan)
  // The result is not used, because the request key has the device store the tests itself.
  await contentIfAny(await requestTestMetadata(plan), storedByDevice('.xml'))
  await updateSyncTimeToDatabase()
}

/** Stores a plan's subjects, chapters and resources together with its download mark. */
export const storePrePackagedMetadata = (content: Element, plan: ClassPlan) =>
  ExecArrOfQrys([...subjects(content), ...topics(content), ...resources(content), downloadMark(content, plan)])

/**
 * A subject already stored for the user changes just in its name, order and preloaded flag; the
 * other columns count for new rows alone. A description the user's row already has is therefore
 * kept, although '' is fixed here. A missing orderId becomes 0.
 */
const subjects = (content: Element) =>
  importRows(content, {
    element: 'subjects/subject',
    table: 'Subject',
    key: ['planclasid', 'UserID'],
    columns: {
      ClassId: 'classId',
      subjectid: 'subjectId',
      subjectname: encoded('subjectName'),
      ClassSectionID: 'classSectionId',
      planclasid: 'planClassId',
      orderId: withDefault('orderId', 0),
    },
    fixed: { UserID: store.get('UserID'), SubjectImage: '', description: '', bookid: 0, Downloaded: 1, IsPreLoaded: 1, isUserTaged: 1 },
    updates: ['subjectname', 'IsPreLoaded', 'orderId'],
  })

/**
 * Unlike a subject's, a topic's Description is among the updates, so a stored one is overwritten
 * with the fixed ''.
 */
const topics = (content: Element) =>
  importRows(content, {
    element: 'topics/topic',
    table: 'Topic',
    key: ['TopicID', 'subjectid', 'UserID'],
    columns: topicColumns,
    fixed: { UserID: store.get('UserID'), Description: '', Downloaded: 1, IsPreLoaded: 1 },
    updates: ['TopicTitle', 'Description', 'orderId', 'orderString'],
  })

/**
 * No file is fetched: the resources are expected in the preloaded repository. `IsShared` tells a chapter's row from the rows of
 * lesson stages that use the same asset.
 */
const resources = (content: Element) =>
  importRows(content, {
    element: 'lessonResources/lessonResource',
    table: 'LessonResources',
    key: ['assetId', 'UserId', 'IsShared'],
    otherKey: ['AssetCode', 'UserId', 'IsShared'],
    shared: chapterResourceColumns,
    columns: { WorkBookType: 'workBookType' },
    fixed: {
      UserId: store.get('UserID'),
      Downloaded: META_DATA_PACKAGE_DOWNLOADED,
      IsEncrypted: 1,
      IsPreLoadedAsset: 1,
      CreatedBy: 'standard',
    },
    updates: ['MarkAsCompleteBit', 'SubmittedDate', 'resname', 'IsPreLoadedAsset', 'orderId'],
  })

/**
 * Runs last in the same batch as the plan's rows, so a failed write leaves the plan unmarked. The
 * user, class and subject together pick the licence.
 */
function downloadMark(content: Element, { classId, planClassId }: ClassPlan): Sql {
  // If the package has several times, the last one counts; with none, `time` is undefined and
  // LastSyncTime becomes ''.
  const time = selectElements(content, { element: 'DateTime/IST' }).at(-1)
  return sql`update LicenseTracking set Downloaded = ${META_DATA_PACKAGE_DOWNLOADED}, LastSyncTime = ${time ? attributeOf(time, 'DateTime') : ''}
    where UserID = ${store.get('UserID')} and ClassId = ${classId} and SubjectID = ${planClassId}`
}
