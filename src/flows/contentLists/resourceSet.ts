import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../base/codes/downloadStates'
import { areSamePaths } from '../../base/schema/schoolPath'
import { rowInsertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'
import { chapterResourceColumns, storedResourcePath } from '../resources/chapterResource'
import { subjectAttributes } from './setRequest'

interface ResourceSet {
  userId: string
  planId: string
  createdBy: string
}

/** Fetches the subject's own or shared resources and replaces their stored rows. */
export async function sendSharedOrTeacherCreatedContentMetadataRequest(createdBy: string): Promise<void> {
  const set = { userId: store.get('UserID'), planId: store.get('subjectId'), createdBy }
  // In a pre-primary class only `subjectId` follows the picker.
  store.set('planClassId', set.planId)
  const resources = xml`<TeacherCreatedMetadataLearningResource ${subjectAttributes()} searchFor="${createdBy}"/>`
  const request = xml`<TeacherCreatedMetadataLearningResources>${resources}</TeacherCreatedMetadataLearningResources>`
  await insertPreloadedLessonResource(await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 1 })), set)
}

/**
 * Replaces the set, none of which is preloaded, in one transaction. The old rows are marked as deleted first, so that the new ones
 * can take over their files.
 */
function insertPreloadedLessonResource(content: Element, set: ResourceSet): Promise<void> {
  const elements = elementsOf(content, 'lessonResources').flatMap(group => elementsOf(group, 'lessonResource'))
  const ofSet = sql`UserId = ${set.userId} and PlanClassId = ${set.planId} and IsPreLoadedAsset = 0 and CreatedBy = ${set.createdBy}`
  const isOld = sql`${ofSet} and TransactionType = 'D'`
  return ExecArrOfQrys([
    sql`update LessonResources set TransactionType = 'D' where ${ofSet}`,
    ...elements.flatMap(element => [resourceInsertion(element, set), keepDownload(element, isOld)]),
    sql`delete from LessonResources where ${isOld}`,
  ])
}

/** Copies the download state of the asset's old row to the row just inserted, unless the asset has another file or address by now. */
function keepDownload(element: Element, isOld: Sql): Sql {
  const path = storedResourcePath(attributeOf(element, 'assetPath'))
  // Rows from before version 75 have no `schoolPath`. A downloaded file's own path shares only the file name with the school's.
  const ending = /https?:\/\//.test(path) ? path : path.replace(/^.*[\\/]/, '')
  return sql`
    update LessonResources set (Downloaded, respath, fileSizeInMb) = (old.Downloaded, old.respath, old.fileSizeInMb)
    from (
      select Downloaded, respath, fileSizeInMb from LessonResources
      where ${isOld} and assetId = ${attributeOf(element, 'assetId')} and Downloaded <> ${String(META_DATA_PACKAGE_NOT_DOWNLOADED)}
        and coalesce(${areSamePaths(sql`schoolPath`, sql`${path}`)}, ${ending} = '' or substr(respath, -length(${ending})) = ${ending})) as old
    where Id = last_insert_rowid()`
}

const resourceInsertion = (element: Element, { userId, createdBy }: ResourceSet) =>
  rowInsertion('LessonResources', {
    ...chapterResourceColumns(element),
    UserId: userId,
    CreatedBy: createdBy,
    SharedByName: attributeOf(element, 'sharedByName'),
    SharedByOrgName: attributeOf(element, 'sharedByOrgName'),
    Downloaded: String(META_DATA_PACKAGE_NOT_DOWNLOADED),
    IsEncrypted: 0,
    IsPreLoadedAsset: 0,
  })
