// A book's subject and chapter come from its own row. After a scan or in a lesson, the selected ones may be others.
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { checkFileOrFolderExistance } from '../../plugin/contentRepository'
import { isPrePrimary } from '../chapters/chapterPicker'
import { creatorFilter } from '../contentLists/creatorFilter'
import { fullPathOf, webLinkIn } from '../resources/repository'

export interface StoredBook {
  planId: string
  topicId: string
  packageAssetId: string
  /** The asset id stands in for a missing one, as in the record that the device keeps. */
  contentStructureAssestId: string
}

export async function findBook(assetId: string): Promise<StoredBook | undefined> {
  const [book] = await selectRecords<StoredBook>(sql`
    select ifnull(PlanClassId, '') as planId, ifnull(TopicId, '') as topicId, ifnull(packageAssetId, '') as packageAssetId,
      ifnull(nullif(contentStructureAssestId, ''), assetId) as contentStructureAssestId
    from LessonResources where UserId = ${store.get('UserID')} and assetId = ${assetId} order by packageAssetId desc, IsShared desc`)
  return book
}

/** Whether the files of the chapter's resources, which the book may link to, are on the device. True if the device cannot tell. */
export async function hasChapterResources({ planId, topicId }: StoredBook): Promise<boolean> {
  const rows = await selectRecords<Pick<Row<'LessonResources'>, 'respath'>>(sql`
    select respath from LessonResources
    where UserId = ${store.get('UserID')} and PlanClassId = ${planId} and TopicId = ${topicId} and IsShared = '1' and IsDisplay = 1
      and CreatedBy in ('standard', '') and WorkBookType is not 'Ebook' and TransactionType is not 'D'
      and AssetSubTypeCode is not 'RAB002' and ifnull(AssetSubTypeCode, '') not like 'ARC%'`)
  const paths = rows.flatMap(({ respath }) => {
    const path = ASCIIToString(respath)
    return webLinkIn(path) ? [] : fullPathOf(path)
  })
  return !paths.length || (await checkFileOrFolderExistance(paths).catch(() => 'Exist')) === 'Exist'
}

interface Place {
  ClassSectionID: string
  ClassId: string
  ClassName: string
  isClassLevelBooksEnabled: number
  subjectname: string
  classType: string
  ThemeName: string | null
}

/** Stores the keys with which the resources list shows the school's resources of the book's chapter. */
export async function selectChapterOf({ planId, topicId }: StoredBook): Promise<void> {
  const [place] = await selectRecords<Place>(sql`
    select ClassSectionID, ClassSection.ClassId, ClassSection.ClassName, isClassLevelBooksEnabled, subjectname, Subject.classType,
      (select ThemeName from Theme join Topic using (themeId) where TopicID = ${topicId}) as ThemeName
    from Subject join ClassSection using (UserID, ClassSectionID) where UserID = ${store.get('UserID')} and planclasid = ${planId}
    order by ClassSectionID = ${store.get('ClassSectionId')} desc`)
  if (place) {
    store.set('ClassSectionId', place.ClassSectionID)
    store.set('ClassSectionIdDropDown', place.ClassSectionID)
    store.set('ClassId', place.ClassId)
    store.set('ClassName', ASCIIToString(place.ClassName))
    store.set('isClassLevelBooksEnabled', place.isClassLevelBooksEnabled)
    store.set('classType', place.classType)
    store.set('SubjectName', ASCIIToString(place.subjectname))
    store.set('ThemeName', place.ThemeName ?? '')
  }
  store.set('subjectId', planId)
  store.set('planClassId', planId)
  // A pre-primary picker lists the subjects of the theme.
  store.set('ChapterDropDown', isPrePrimary() ? planId : topicId)
  creatorFilter('resources').reset()
}
