import type { Chapter } from '../world/types/classTypes'
import type { Stage } from '../world/types/lessonTypes'
import type { Resource, ResourceKind } from '../world/types/resourceTypes'
import { stageNames } from './lessonMetadata'
import type { Place } from './place'

/** Every resource stands in its chapter, and once more in each stage of a lesson that uses it. */
export const resourceRows = (place: Place) => [
  ...place.plan.books.map((book, index) => row(place, book, index)),
  ...place.plan.chapters.flatMap(chapter => [
    ...chapter.resources.map((resource, index) => row(place, resource, index, chapter)),
    ...chapter.lesson.stages.flatMap(stage => stage.resources.map((resource, index) => row(place, resource, index, chapter, stage))),
  ]),
]

const row = ({ userId, schoolClass, plan }: Place, resource: Resource, index: number, chapter?: Chapter, stage?: Stage) => ({
  UserId: userId,
  LessonPlanAssetId: stage ? (chapter?.lesson.id ?? '') : '',
  ScheduleDetailId: '',
  scheduleUserId: '0',
  resid: resource.id,
  resname: resource.title,
  respath: `Class/${schoolClass.name}/${plan.name}/${resource.id}/${assets[resource.kind].file}`,
  resType: 'Digital Assets',
  code: stage?.code ?? null,
  MetaDataName: stage ? (stageNames[stage.code] ?? '') : '',
  assetId: `${resource.id}1`,
  AssetCode: `R${resource.id}`,
  SubjectId: plan.subjectId,
  PlanClassId: plan.id,
  // Books for the whole year belong to no chapter.
  TopicId: chapter?.id ?? '',
  ThemeId: chapter?.themeId ?? 0,
  ConceptId: 0,
  IsShared: stage ? '0' : '1',
  IsDisplay: 1,
  IsEncrypted: 0,
  IsPreLoadedAsset: 0,
  MarkAsCompleteBit: '0',
  orderId: index,
  CreatedBy: 'standard',
  TransactionType: '',
  ...about(assets[resource.kind]),
})

interface AssetKind {
  typeId: string
  typeName: string
  subTypeId: string
  subTypeName: string
  subTypeCode: string
  file: string
}

const assets: Record<ResourceKind, AssetKind> = {
  video: { typeId: '1', typeName: 'Video', subTypeId: '11', subTypeName: 'MP4', subTypeCode: 'AS010', file: 'film.mp4' },
  worksheet: { typeId: '2', typeName: 'Document', subTypeId: '21', subTypeName: 'PDF', subTypeCode: 'AS020', file: 'worksheet.pdf' },
  presentation: { typeId: '2', typeName: 'Document', subTypeId: '22', subTypeName: 'PPT', subTypeCode: 'AS021', file: 'slides.pptx' },
  activity: { typeId: '3', typeName: 'Interactivity', subTypeId: '31', subTypeName: 'HTML', subTypeCode: 'AS030', file: 'index.html' },
  book: { typeId: '4', typeName: 'Ebook', subTypeId: '41', subTypeName: 'Ebook', subTypeCode: 'AS001', file: 'book.html' },
}

const about = ({ typeId, typeName, subTypeId, subTypeName, subTypeCode }: AssetKind) => ({
  AssetTypeId: typeId,
  AssetTypeName: typeName,
  AssetSubTypeId: subTypeId,
  AssetSubTypeName: subTypeName,
  AssetSubTypeCode: subTypeCode,
  WorkBookType: typeName === 'Ebook' ? 'Ebook' : '',
})
