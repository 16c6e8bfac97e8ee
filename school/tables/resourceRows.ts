import { assetIdOf, isPreloaded, resourcePath } from '../world/resourceFiles'
import { resourceKinds } from '../world/resourceKinds'
import type { Chapter } from '../world/types/classTypes'
import type { Lesson } from '../world/types/lessonTypes'
import type { Resource } from '../world/types/resourceTypes'
import type { World } from '../world/world'
import { sentLessons, stageNames } from './lessonMetadata'
import type { Place } from './place'
import { stageItemColumns } from './stageItemColumns'

/** A resource has one row for its chapter, and one for each lesson stage that uses it. */
export const resourceRows = (world: World, place: Place) => [
  ...place.plan.books.map((book, index) => row(place, book, index)),
  ...place.plan.chapters.flatMap(chapter => [
    ...chapter.resources.map((resource, index) => row(place, resource, index, chapter)),
    ...sentLessons(chapter).flatMap(lesson => lessonRows(world, place, chapter, lesson)),
  ]),
]

function lessonRows(world: World, place: Place, chapter: Chapter, { id: lessonId, stages, resources = [] }: Lesson) {
  const rows = [{ code: null, resources, items: [] }, ...stages].flatMap(({ code, resources, items = [] }, position) => {
    const rowOf = (resource: Resource) => row(place, resource, 0, chapter, { lessonId, code })
    const itemRows = items.map((item, index) => {
      const id = `${lessonId}8${position}${index}`
      return { ...rowOf({ id, title: '', kind: 'worksheet' }), ...stageItemColumns(world, place, chapter, item, id) }
    })
    return [...resources.map(rowOf), ...itemRows]
  })
  return rows.map((each, orderId) => ({ ...each, orderId }))
}

/** Where a lesson uses a resource. The code is null in a lesson without stages. */
interface Use {
  lessonId: string
  code: string | null
}

const row = ({ userId, schoolClass, plan }: Place, resource: Resource, index: number, chapter?: Chapter, use?: Use) => ({
  UserId: userId,
  LessonPlanAssetId: use?.lessonId ?? '',
  ScheduleDetailId: '',
  scheduleUserId: '0',
  resid: resource.id,
  resname: resource.title,
  respath: resourcePath({ schoolClass, plan, chapter, resource }),
  resType: 'Digital Assets',
  code: use?.code ?? null,
  MetaDataName: stageNames[use?.code ?? ''] ?? '',
  assetId: assetIdOf(resource),
  AssetCode: `R${resource.id}`,
  SubjectId: plan.subjectId,
  PlanClassId: plan.id,
  // Books for the whole year belong to no chapter.
  TopicId: chapter?.id ?? '',
  ThemeId: chapter?.themeId ?? 0,
  ConceptId: 0,
  IsShared: use ? '0' : '1',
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
