import { resourceKinds } from './resourceKinds'
import { teacherResources } from './teacherContent'
import type { Chapter, SchoolClass, SubjectPlan } from './types/classTypes'
import type { Resource } from './types/resourceTypes'
import type { World } from './world'

/** A resource and where it is taught. Books for the whole year have no chapter. */
export interface PlacedResource {
  schoolClass: SchoolClass
  plan: SubjectPlan
  chapter?: Chapter
  resource: Resource
}

export const assetIdOf = ({ id }: Resource) => `${id}1`

export const isPreloaded = (resource: Resource) => !resource.link && (resource.isPreloaded ?? true)

/** Returns the resource's web address, or the path of its start file, four folders below the root of the repository. */
export const resourcePath = ({ schoolClass, plan, chapter, resource }: PlacedResource) =>
  resource.link ??
  [
    `Class${schoolClass.name}`,
    plan.name,
    resource.folder ?? chapter?.title ?? 'Books',
    resource.id,
    resourceKinds[resource.kind].file,
  ].join('/')

/** Every resource whose package can be asked for. */
export const placedResources = ({ classes }: World): PlacedResource[] =>
  classes.flatMap(schoolClass =>
    schoolClass.subjects.flatMap(plan => [
      ...plan.books.map(resource => ({ schoolClass, plan, resource })),
      ...plan.chapters.flatMap(chapter => resourcesOf(chapter).map(resource => ({ schoolClass, plan, chapter, resource }))),
    ]),
  )

const resourcesOf = (chapter: Chapter) => [...chapter.resources, ...Object.values(teacherResources(chapter)).flat()]

export const findResource = (world: World, assetId: string) =>
  placedResources(world).find(({ resource }) => assetIdOf(resource) === assetId)
