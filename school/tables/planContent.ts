import { allowsHints } from '../world/testCatalogue'
import type { Chapter } from '../world/types/classTypes'
import type { Lesson } from '../world/types/lessonTypes'
import type { World } from '../world/world'
import { chapterPlanTables } from './chapterPlanRows'
import { metadataDocument, sentLessons, stageNames } from './lessonMetadata'
import type { Place } from './place'
import { resourceRows } from './resourceRows'
import type { Table } from './table'

export function findPlan({ classes }: World, planId: string): Omit<Place, 'userId'> | undefined {
  const plans = classes.flatMap(schoolClass => schoolClass.subjects.map(plan => ({ schoolClass, plan })))
  return plans.find(({ plan }) => plan.id === planId)
}

const standard = { isPreloaded: 1, CreatedBy: 'standard' }

/** Returns the tables of a subject plan: resources, lessons, chapter plans and tests. */
export function planContent(world: World, place: Place): Table[] {
  const { chapters } = place.plan
  const lessons = chapters.flatMap(chapter => sentLessons(chapter).map(lesson => ({ chapter, lesson })))
  return [
    { name: 'LessonResources', key: ['ScheduleDetailId', 'LessonPlanAssetId', 'resid', 'code'], rows: resourceRows(world, place) },
    { name: 'LessonPlanAsset', key: ['LessonPlanId'], rows: lessons.map((each, index) => lessonRow(place, each, index)) },
    { name: 'UserDefineMetadata', key: ['packageId'], rows: lessons.map(each => metadataRow(place, each)) },
    { name: 'MetadataSkills', scope: { PackageID: lessons.map(({ lesson }) => lesson.id) }, rows: lessons.flatMap(skillRows) },
    { name: 'ADVLessonPlanStages', key: ['code', 'ElementId'], rows: stageRows },
    ...chapterPlanTables(place),
    { name: 'Tests_metadata', key: ['TestID'], rows: chapters.map(chapter => testRow(place, chapter)) },
  ]
}

interface ChapterLesson {
  chapter: Chapter
  lesson: Lesson
}

const lessonRow = ({ userId, periodIds }: Place, { chapter, lesson }: ChapterLesson, index: number) => ({
  UserId: userId,
  LessonPlanname: lesson.title,
  LessonPlanId: lesson.id,
  ThemeId: chapter.themeId ?? '',
  ConceptId: '',
  TopicId: chapter.id,
  ScheduleDetailID: periodIds?.get(lesson.id) ?? '0',
  ScheduleUserID: '0',
  IsMarked: 'False',
  orderId: index,
  TransactionType: lesson.status === 'deleted' ? 'D' : '',
  ...standard,
})

const metadataRow = ({ userId, schoolClass, plan }: Place, { chapter, lesson }: ChapterLesson) => ({
  UserID: userId,
  packageId: lesson.id,
  text: metadataDocument(schoolClass, plan, chapter, lesson),
  ...standard,
})

const skillRows = ({ lesson }: ChapterLesson) => {
  const row = (code: string, type: number) => (title: string, index: number) => ({
    PackageID: lesson.id,
    PackageCodeId: index + 1,
    Code: `${code}${index + 1}`,
    Title: title,
    Type: type,
    ...standard,
  })
  return [...lesson.skills.map(row('SK', 1)), ...lesson.outcomes.map(row('LO', 2))]
}

const stageRows = Object.entries(stageNames).map(([code, name], index) => ({
  ElementId: String(index + 1),
  ParentId: '1',
  MetaDataName: name,
  code,
  isPreloaded: 1,
}))

const testRow = ({ userId, schoolClass, plan }: Place, { id, themeId, concepts, test }: Chapter) => ({
  TestID: test.id,
  TestName: test.title,
  TestDescription: '',
  UserID: userId,
  SubjectId: plan.id,
  TopicId: id,
  start_date: '',
  end_date: '',
  ScheduledUserId: 0,
  assettypeid: 5,
  assettypename: 'Test',
  assetsubtypeid: 51,
  AssetSubTypeName: 'StandardTest',
  scheduledetailid: 0,
  assetpath: '',
  folderpath: '',
  planclasid: plan.id,
  subthemeid: 0,
  classid: schoolClass.id,
  AnsAllQuests: 0,
  DispScore: 1,
  ShowReview: 1,
  ShowReport: 1,
  AllowSkipping: 1,
  NoOfAttempts: '1',
  EnforceTimingTestlevel: '1',
  Duration: String(test.minutes),
  ViewType: '',
  AllowHints: Number(allowsHints(test)),
  WeightedScore: '0',
  AssetCode: `A${test.id}`,
  ThemeId: themeId ?? 0,
  ConceptId: concepts[0]?.id ?? 0,
  IsEncrypted: 0,
  IsPreLoadedAsset: 0,
  CreatedBy: 'standard',
  TransactionType: '',
})
