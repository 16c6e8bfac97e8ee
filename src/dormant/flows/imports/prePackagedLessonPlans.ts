// The pre-packaged lesson plans of a subject. The device stores the package's JSON form; the readers here take its XML form.

import { DIGITAL_TEST_ASSET } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_DOWNLOADED } from '../../../base/codes/downloadStates'
import { TEST_NOT_STARTED } from '../../../base/codes/submissionStates'
import { store } from '../../../base/store/store'
import { attributeOf } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { lessonTextColumns, stageColumns, stageDescriptions, stageResourceColumns } from '../../../flows/lessons/stageResources'
import { storedResourcePath } from '../../../flows/resources/chapterResource'
import { contentIfAny } from '../../../webservice/zip'
import { encoded, importRows, withDefault } from '../../database/importRows'
import { type ClassPlan, requestLessonPlanMetadata, storedByDevice } from './prePackagedRequests'

/** Fetches the package and lets the device store it. Resolves after a failure too. */
export async function callingPreloadedLessonPlanPackageRequest(plan: ClassPlan): Promise<void> {
  // The content is not used, and none of the readers below is called: the request key leaves the
  // storing to the device.
  await contentIfAny(await requestLessonPlanMetadata(plan), storedByDevice('.json'))
}

/**
 * A function, so that the user id is read from the store at each import and not once when the
 * module loads.
 */
const preloadedForUser = () => ({ UserId: store.get('UserID'), isPreloaded: 1 })

/**
 * Plans and their daily tasks go into one batch.
 */
export const insertChapterPlans = (content: Element) => ExecArrOfQrys([...chapterPlans(content), ...dayTasks(content)])

/**
 * One row for each chapter and user. All mapped columns except the key are updated, so a new
 * package overwrites the stored texts.
 */
const chapterPlans = (content: Element) =>
  importRows(content, {
    element: 'ChapterPlans',
    table: 'ChapterPlanGeneralInfo',
    key: ['TopicId', 'UserId'],
    columns: {
      TopicId: 'ChapterId',
      Class: 'Class',
      SubjectName: 'Subject',
      Topics: 'Chapter',
      Concepts: encoded('Concepts'),
      GeneralObjectives: encoded('GeneralObjectives'),
    },
    fixed: preloadedForUser(),
    updates: ['SubjectName', 'Class', 'Topics', 'Concepts', 'GeneralObjectives', 'isPreloaded'],
  })

/**
 * A task element has no chapter data of its own, so its topic comes from the ChapterPlans element
 * around it. A task inside ChapterId "7", Chapter "Heat" is stored with TopicId 7 and TopicName
 * Heat. The fallback to the task itself covers an element without a parent.
 */
const ofChapterPlan = (attribute: string) => (task: Element) => attributeOf(task.parentElement ?? task, attribute)

/** The key has the language, so that the same day of a plan in a second language stays. */
const dayTasks = (content: Element) =>
  importRows(content, {
    element: 'ChapterPlans/TaskDetails',
    table: 'TaskDetails',
    key: ['TopicId', 'Day', 'UserId', 'languageCode'],
    columns: {
      TopicId: ofChapterPlan('ChapterId'),
      TopicName: ofChapterPlan('Chapter'),
      Day: 'Day',
      Description: 'Description',
      ResourcesRequired: encoded('ResourcesRequired'),
      HomeWork: encoded('HomeWork'),
    },
    fixed: { ...preloadedForUser(), languageCode: '' },
    updates: ['isPreloaded', 'Description', 'HomeWork', 'ResourcesRequired'],
  })

/**
 * ScheduleUserID, ScheduleDetailID and IsMarked are written for new rows but are left out of the
 * updates. A lesson plan the device has marked under schedule 9 thus keeps both values when a
 * package brings 0 and False. Adding them to `updates` would overwrite that state.
 */
export const insertLessonPlans = (content: Element) =>
  ExecArrOfQrys(
    importRows(content, {
      element: 'LessonPlan',
      table: 'LessonPlanAsset',
      key: ['LessonPlanId', 'UserId'],
      columns: {
        LessonPlanId: 'LessonPlanAssetID',
        LessonPlanname: encoded('LessonPlanName'),
        TopicId: 'ChapterId',
        ConceptId: 'ConceptId',
        ThemeId: 'ThemeId',
        ScheduleDetailID: 'ScheduleDetailID',
        ScheduleUserID: 'ScheduleUserID',
        IsMarked: 'IsMarked',
        orderId: withDefault('orderId', 0),
      },
      fixed: preloadedForUser(),
      updates: ['LessonPlanname', 'ThemeId', 'ConceptId', 'TopicId', 'isPreloaded', 'orderId'],
    }),
  )

/** Stores the resources of the stages and each lesson plan's metadata document. */
export const insertTCTResourceResp = (content: Element) => ExecArrOfQrys([...stageResources(content), ...InsertlessonResDet(content)])

/** A resource has one row for each stage that uses it. No file is fetched: they are expected in the preloaded repository. */
function stageResources(content: Element) {
  // Prepared once from the whole package, since the descriptions stand outside the resource
  // elements; each resource then looks up its own.
  const descriptionOf = stageDescriptions(content)
  return importRows(content, {
    element: 'TCTResourceResp/*',
    table: 'LessonResources',
    key: ['resid', 'UserId', 'LessonPlanAssetId', 'code'],
    // The key columns resid and code are not mapped below, so they have to come from here.
    shared: (resource: Element) => stageResourceColumns(resource, descriptionOf),
    columns: {
      // "Root/ClassVII/a.xml" is stored as "ClassVII/a.xml", while "Resources/b.pdf" stays as it
      // is.
      respath: resource => storedResourcePath(attributeOf(resource, 'respath')),
      LessonPlanAssetId: 'LessonPlanAssetID',
      ScheduleDetailId: 'scheduledetailid',
      AssetSubTypeName: 'AssetSubTypeName',
      AssetTypeId: 'assetTypeId',
      orderId: withDefault('orderId', 0),
      // A "StandardTest" starts as "not started", other kinds get ''. The column is not among the
      // updates, so importing again does not reset the status of a quiz already under way.
      inclassQuizStatus: resource => (attributeOf(resource, 'AssetSubTypeName') === DIGITAL_TEST_ASSET ? TEST_NOT_STARTED : ''),
    },
    fixed: {
      ...lessonTextColumns(content),
      UserId: store.get('UserID'),
      ExtractedDirPath: '',
      IsPreLoadedAsset: 1,
      Downloaded: META_DATA_PACKAGE_DOWNLOADED,
    },
    updates: ['respath', 'IsPreLoadedAsset', 'orderId'],
  })
}

/**
 * One document for each package and user; a later import overwrites its text. The elements are
 * read independently of the resources, so they are stored even when the package lists none.
 */
const InsertlessonResDet = (content: Element) =>
  importRows(content, {
    element: 'ResourceCategory/userDefinemetadata',
    table: 'UserDefineMetadata',
    key: ['packageId', 'UserID'],
    columns: { packageId: 'packageID', text: encoded('text') },
    fixed: { UserID: store.get('UserID'), isPreloaded: 1 },
    updates: ['text', 'isPreloaded'],
  })

/** The table's unique key replaces a stored stage. */
export const insertLessonMetadatas = (content: Element) =>
  ExecArrOfQrys(
    importRows(content, {
      element: 'LessonMetadata',
      table: 'ADVLessonPlanStages',
      shared: stageColumns,
      columns: { ParentId: 'ParentId' },
      fixed: { isPreloaded: 1 },
    }),
  )

/**
 * Uses `replaces` instead of a key: the stored skills of a package give way to the new set, while
 * those of other packages stay. The rows carry no user id, unlike most tables here, so the package
 * id alone decides what is replaced.
 */
export const insertLearningOutcomes = (content: Element) =>
  ExecArrOfQrys(
    importRows(content, {
      element: 'SkillMetadata',
      table: 'MetadataSkills',
      replaces: ['PackageID'],
      columns: { PackageID: 'packageId', PackageCodeId: 'id', Code: 'code', Title: 'title', Type: 'type' },
      fixed: { isPreloaded: 1 },
    }),
  )
