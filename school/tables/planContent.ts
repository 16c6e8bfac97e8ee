import { allowsHints } from '../world/testCatalogue'
import type { Chapter } from '../world/types/classTypes'
import type { World } from '../world/world'
import { metadataDocument, stageNames } from './lessonMetadata'
import type { Place } from './place'
import { resourceRows } from './resourceRows'
import type { Table } from './table'

export function findPlan({ classes }: World, planId: string): Omit<Place, 'userId'> | undefined {
  const plans = classes.flatMap(schoolClass => schoolClass.subjects.map(plan => ({ schoolClass, plan })))
  return plans.find(({ plan }) => plan.id === planId)
}

const standard = { isPreloaded: 1, CreatedBy: 'standard' }

/** Returns the tables of a subject plan: resources, lessons, chapter plans and tests. */
export function planContent(place: Place): Table[] {
  const { chapters } = place.plan
  const ofChapters = { TopicId: chapters.map(({ id }) => id) }
  return [
    { name: 'LessonResources', key: ['ScheduleDetailId', 'LessonPlanAssetId', 'resid', 'code'], rows: resourceRows(place) },
    { name: 'LessonPlanAsset', key: ['LessonPlanId'], rows: chapters.map((chapter, index) => lessonRow(place, chapter, index)) },
    { name: 'UserDefineMetadata', key: ['packageId'], rows: chapters.map(chapter => metadataRow(place, chapter)) },
    { name: 'MetadataSkills', scope: { PackageID: chapters.map(({ lesson }) => lesson.id) }, rows: chapters.flatMap(skillRows) },
    { name: 'ADVLessonPlanStages', key: ['code', 'ElementId'], rows: stageRows },
    { name: 'ChapterPlanGeneralInfo', key: ['TopicId'], rows: chapters.map(chapter => chapterPlanRow(place, chapter)) },
    {
      name: 'LanguageSupportChapterPlanGeneralInfo',
      scope: ofChapters,
      rows: isHindi(place) ? chapters.map(chapter => inHindi(place, chapter)) : [],
    },
    { name: 'TaskDetails', scope: ofChapters, rows: chapters.flatMap(chapter => dayRows(place, chapter)) },
    { name: 'Tests_metadata', key: ['TestID'], rows: chapters.map(chapter => testRow(place, chapter)) },
  ]
}

const lessonRow = ({ userId }: Place, { id, themeId = '', lesson }: Chapter, index: number) => ({
  UserId: userId,
  LessonPlanname: lesson.title,
  LessonPlanId: lesson.id,
  ThemeId: themeId,
  ConceptId: '',
  TopicId: id,
  ScheduleDetailID: '0',
  ScheduleUserID: '0',
  IsMarked: 'False',
  orderId: index,
  TransactionType: '',
  ...standard,
})

const metadataRow = ({ userId, schoolClass, plan }: Place, chapter: Chapter) => ({
  UserID: userId,
  packageId: chapter.lesson.id,
  text: metadataDocument(schoolClass, plan, chapter),
  ...standard,
})

const skillRows = ({ lesson }: Chapter) => {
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

const chapterPlanRow = ({ userId, schoolClass, plan }: Place, { id, title, concepts, lesson }: Chapter) => ({
  UserId: userId,
  TopicId: id,
  Class: schoolClass.name,
  SubjectName: plan.name,
  Topics: title,
  Concepts: list(concepts.map(concept => concept.title)),
  GeneralObjectives: list(lesson.skills),
  LearningOutComes: lesson.outcomes.map(outcome => ` • ${outcome}`).join(''),
  ...standard,
})

const isHindi = ({ plan }: Place) => plan.name === 'Hindi'

const inHindi = (place: Place, chapter: Chapter) => ({ ...chapterPlanRow(place, chapter), languageCode: HINDI })

const HINDI = 'en-hi'

const dayRows = (place: Place, { id, title, days }: Chapter) =>
  days.map(({ description, material, homework }, index) => ({
    UserId: place.userId,
    SubjectId: place.plan.id,
    TopicId: id,
    TopicName: title,
    Day: String(index + 1),
    Description: `<p>${description}</p>`,
    ResourcesRequired: material,
    HomeWork: JSON.stringify(homework.map(({ name, link }) => ({ HomeworkName: name, Url: link }))),
    PeriodName: `Period ${index + 1}`,
    languageCode: isHindi(place) ? HINDI : '',
    ...standard,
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

const list = (items: readonly string[]) => `<ul>${items.map(item => `<li>${item}</li>`).join('')}</ul>`
