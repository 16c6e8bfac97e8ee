/*
 * Gathers the lesson's files, the chapter's tests and the subject's activities into one list of
 * entries, then writes them as XML beside the files in a zip. Each entry carries a stage as an
 * index, which is turned into a stage code only once the lesson's usable stages are known. The
 * descriptions, the metadata and the resources all draw on that same filtered list of stages, so
 * their codes agree.
 */
import { previewedLesson } from '../packages/previewedLesson'
import { type Reply, zip } from '../soap/replies'
import { Xml, xml } from '../soap/xml'
import { stageNames } from '../tables/lessonMetadata'
import type { PlacedResource } from '../world/resourceFiles'
import type { Lesson, Stage } from '../world/types/lessonTypes'
import type { World } from '../world/world'
import { testsInClass } from './periodTests'

type Place = Required<Pick<PlacedResource, 'schoolClass' | 'plan' | 'chapter'>>

interface Entry {
  assetId: string
  name: string
  path?: string
  type: string
  subType: string
  /** The place of its stage in the lesson; a shorter lesson has it in its last stage. */
  stage: number
}

/** Builds the zip of a period: files of every common kind, tests and activities, spread over the lesson's stages. */
export async function periodPackage(world: World, place: Place, lesson: Lesson): Promise<Reply> {
  // A draft gets an empty list and no files.
  if (lesson.status === 'draft') return zip(xml`<TCTResourceResp/>`)
  const { entries: listed, files } = await previewedLesson(place, lesson)
  // The filter runs before the numbering, so skipped files leave no gaps: the first two that
  // remain go to stage 0, the rest to stage 1. In lesson 12 the third has the asset id 1272.
  const resources = listed
    .filter(({ extension }) => extension !== 'rst')
    .map(({ title, href, isLink }, index): Entry => {
      const name = isLink ? "Teacher's choice: further reading (< 5 minutes)" : title
      return { assetId: `${lesson.id}7${index}`, name, path: href, type: 'Learning Resource', subType: 'File', stage: index < 2 ? 0 : 1 }
    })
  const entries = [...resources, ...testEntries(place), ...activityEntries(world, place)]
  // Stages without a known name are dropped first, and entries count their places among those
  // left.
  const stages = lesson.stages.filter(({ code }) => stageNames[code])
  // With three stages left, an assignment at index 3 falls back to the last one; with none left,
  // the code is empty.
  const codeOf = ({ stage }: Entry) => (stages[stage] ?? stages.at(-1))?.code ?? ''
  return zip(
    xml`
      <theme>${place.chapter.title}</theme><description>${lesson.title}</description><subtheme/>
      <resourcecategory>${stages.map(stageDescription)}</resourcecategory>
      <LessonMetadatas>${stages.map(stageMetadata)}</LessonMetadatas>
      <TCTResourceResp>${entries.map(entry => resourceElement(entry, codeOf(entry)))}</TCTResourceResp>`,
    files,
  )
}

const testEntries = ({ chapter }: Place) =>
  testsInClass(chapter).map(({ id, title }): Entry => ({ assetId: id, name: title, type: 'Test', subType: 'StandardTest', stage: 2 }))

/**
 * The keys are compared with each activity's `kind`, while the values are copied into its entry.
 */
const activityTypes = {
  assignment: { type: 'Assignment', subType: 'Home Work', stage: 3 },
  labActivity: { type: 'LabActivity', subType: 'TemplateBased', stage: 1 },
  observation: { type: 'Observation', subType: 'Class Work', stage: 1 },
}

/** One activity of each kind that the subject has, the chapter's own if there is one. */
const activityEntries = ({ activities }: World, { plan, chapter }: Place): Entry[] =>
  Object.entries(activityTypes).flatMap(([kind, types]) => {
    const ofKind = activities.filter(each => each.planId === plan.id && each.kind === kind && each.creator.kind === 'standard')
    // An activity for this chapter wins; otherwise the plan's first of that kind stands in, and a
    // kind without activities adds no entry.
    const activity = ofKind.find(({ chapterIds }) => chapterIds.includes(chapter.id)) ?? ofKind[0]
    return activity ? [{ assetId: activity.assetId, name: activity.title, ...types }] : []
  })

/**
 * The code serves as the element's name, so it must be a valid XML name.
 */
const stageDescription = ({ code, description }: Stage) => xml`<${new Xml(code)}>${description}</${new Xml(code)}>`

/**
 * Element ids start at 2, since 1 is the parent that each stage refers to.
 */
const stageMetadata = ({ code }: Stage, index: number) =>
  xml`<LessonMetadata ElementId="${index + 2}" ParentId="1" ElementName="${stageNames[code] ?? ''}" Code="${code}"/>`

/**
 * Tests and activities have no path, but the attribute is still written, empty. The resource id is
 * the asset id with a 9 appended.
 */
const resourceElement = ({ assetId, name, path = '', type, subType }: Entry, code: string) => xml`
  <resource resid="${assetId}9" resname="${name}" respath="${path}" code="${code}" metadataName="${stageNames[code] ?? ''}"
    AssetSubTypeName="${subType}" AssetTypeName="${type}" AssetID="${assetId}" ScheduleUserID="0" IsMarked="False"/>`
