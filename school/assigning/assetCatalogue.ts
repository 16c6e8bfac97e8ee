/*
 * Lists what can be assigned in a subject as uniform records of id, title, creator and chapters.
 * Each type of asset has a lister that takes the plan, the world and the teacher's id. Tests and
 * lessons are gathered chapter by chapter from the plan, while activities are filtered from the
 * world's single list.
 */
import { teacherLessons } from '../world/teacherContent'
import { teacherTests } from '../world/teacherTests'
import type { Activity } from '../world/types/activityTypes'
import type { Chapter, SubjectPlan } from '../world/types/classTypes'
import type { World } from '../world/world'

export interface CatalogueAsset {
  id: string
  title: string
  createdBy: (typeof creatorNames)[keyof typeof creatorNames]
  chapterIds: readonly string[]
}

/**
 * The literal types matter: `createdBy` accepts just these three labels, so a misspelt one in a
 * lister does not compile.
 */
const creatorNames = { standard: 'Pedagogist', my: 'Me', shared: 'Shared' } as const

type Lister = (plan: SubjectPlan, world: World, teacherId: string) => CatalogueAsset[]
type Titled = Pick<CatalogueAsset, 'id' | 'title'>

/**
 * Each item gets the id of the one chapter it was found in, whereas an activity brings its own
 * list of chapters.
 */
const fromChapters =
  (contentOf: (chapter: Chapter) => [CatalogueAsset['createdBy'], readonly Titled[]][]): Lister =>
  ({ chapters }) =>
    chapters.flatMap(chapter =>
      contentOf(chapter).flatMap(([createdBy, items]) =>
        items.map(({ id, title }) => ({ id, title, createdBy, chapterIds: [chapter.id] })),
      ),
    )

/**
 * An activity of kind "my" is listed for its creator alone; the other kinds pass for every
 * teacher.
 */
const activitiesOfKind =
  (wanted: Activity['kind']): Lister =>
  (plan, { activities }, teacherId) =>
    activities
      .filter(
        ({ kind, planId, creator }) => kind === wanted && planId === plan.id && (creator.kind !== 'my' || creator.teacherId === teacherId),
      )
      .map(({ assetId, title, creator, chapterIds }) => ({ id: assetId, title, createdBy: creatorNames[creator.kind], chapterIds }))

/** What a teacher can assign in a subject, by type. */
export const assetsOf = {
  Test: fromChapters(chapter => {
    const { own, shared } = teacherTests(chapter)
    return [
      ['Pedagogist', [chapter.test]],
      ['Me', own],
      ['Shared', shared],
    ]
  }),
  Lesson: fromChapters(chapter => {
    const { own, shared } = teacherLessons(chapter)
    return [
      ['Pedagogist', [chapter.lesson]],
      ['Me', [own]],
      ['Shared', [shared]],
    ]
  }),
  Assignment: activitiesOfKind('assignment'),
  LabActivity: activitiesOfKind('labActivity'),
}

/**
 * Checks own keys, so an inherited name such as "toString" is not taken for a type.
 */
export const isCatalogueType = (type: string): type is keyof typeof assetsOf => Object.hasOwn(assetsOf, type)
