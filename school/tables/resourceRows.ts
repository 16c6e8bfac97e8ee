import { assetIdOf, isPreloaded, resourcePath } from '../world/resourceFiles'
import { resourceKinds } from '../world/resourceKinds'
import type { Chapter } from '../world/types/classTypes'
import type { Stage } from '../world/types/lessonTypes'
import type { Resource } from '../world/types/resourceTypes'
import { stageNames } from './lessonMetadata'
import type { Place } from './place'

/** A resource has one row for its chapter, and one for each lesson stage that uses it. */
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
  respath: resourcePath({ schoolClass, plan, chapter, resource }),
  resType: 'Digital Assets',
  code: stage?.code ?? null,
  MetaDataName: stage ? (stageNames[stage.code] ?? '') : '',
  assetId: assetIdOf(resource),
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
  IsPreLoadedAsset: Number(isPreloaded(resource)),
  // A web link has nothing to download.
  Downloaded: resource.link ? '1' : '0',
  fileSizeInMb: resource.link ? '0.000' : null,
  MarkAsCompleteBit: '0',
  orderId: index,
  CreatedBy: 'standard',
  TransactionType: '',
  ...typeColumns(resource),
  ...bookIds(resource),
})

/** The two ids under which a book's reading progress is kept. */
const bookIds = ({ id, kind }: Resource) => ({
  packageAssetId: kind === 'book' ? `${id}2` : '',
  contentStructureAssestId: kind === 'book' ? `${id}3` : '',
})

function typeColumns({ kind }: Resource) {
  const { typeId, typeName, subTypeId, subTypeName, subTypeCode, workBookType } = resourceKinds[kind]
  return {
    AssetTypeId: typeId,
    AssetTypeName: typeName,
    AssetSubTypeId: subTypeId,
    AssetSubTypeName: subTypeName,
    AssetSubTypeCode: subTypeCode,
    WorkBookType: workBookType,
  }
}
