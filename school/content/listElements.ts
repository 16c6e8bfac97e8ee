/*
 * Writes the XML elements for what a teacher can be offered: tests, single resources and the
 * chapters of a lesson package. The functions only format what they receive and look nothing up in
 * a school, so callers supply the place, the order and any sharer. Tests and resources name their
 * sharer in the same two attributes.
 */
import { flag } from '../assessments/assessmentFacts'
import type { LessonEntry } from '../packages/previewedLesson'
import { xml } from '../soap/xml'
import type { Place } from '../tables/place'
import { assetIdOf, type PlacedResource, resourcePath } from '../world/resourceFiles'
import { resourceKinds } from '../world/resourceKinds'
import type { ConceptTest } from '../world/teacherTests'
import { allowsHints } from '../world/testCatalogue'
import type { Chapter } from '../world/types/classTypes'

/**
 * The default sharer has empty names, so that both attributes are present in unshared elements
 * too.
 */
const NOT_SHARED = { name: '', schoolName: '' }

/**
 * Most attributes are constants; those that vary come from the test, its chapter and its plan. A
 * chapter without a theme gets `themeId` 0 here, but an empty one in `resourceElement`.
 */
export const testElement = (test: ConceptTest, chapter: Chapter, { schoolClass, plan }: Omit<Place, 'userId'>, sharer = NOT_SHARED) => xml`
  <resource assetID="${test.id}" resName="${test.title}" assetDescription="" assetCode="A${test.id}" classId="${schoolClass.id}"
    planclassId="${plan.id}" subjectId="${plan.subjectId}" topicId="${chapter.id}" conceptId="${test.conceptId}"
    themeId="${chapter.themeId ?? 0}" subthemeId="0" startDate="" endDate="" scheduleUserID="0" scheduleDetailId="0" assetTypeId="5"
    assetTypeName="Test" assetSubTypeID="51" assetSubTypeName="StandardTest" assetPath="" folderpath="" isEncrypted="0"
    isAnswerAllQuestion="False" showsCore="True" displayResponse="True" allowParticipantToViewProgressrePort="True"
    allowQuestionSkip="True" allowHints="${flag(allowsHints(test))}" noOfAtTempts="1" assessmentDuration="${test.minutes}"
    weightedScore="0" sharedByName="${sharer.name}" sharedByOrgName="${sharer.schoolName}"/>`

/**
 * `Required` makes callers fill in the parts of a placed resource that are optional elsewhere.
 * `order` is written as it comes, while `chapterElement` adds 1 to its index.
 */
export function resourceElement(placed: Required<PlacedResource>, order: number, sharer = NOT_SHARED) {
  const { plan, chapter, resource } = placed
  // The kind alone decides the type attributes, so a new kind needs its row in `resourceKinds`
  // before it can be listed.
  const { typeId, typeName, subTypeId, subTypeName, workBookType } = resourceKinds[resource.kind]
  // Attribute names are not interchangeable between the elements: the plan's id is `planclasId`
  // here and `planclassId` in a test.
  return xml`<lessonResource id="${resource.id}" assetId="${assetIdOf(resource)}" assetName="${resource.title}"
    assetPath="Uploads/${resourcePath(placed)}" assetCode="R${resource.id}" subjectId="${plan.subjectId}" planclasId="${plan.id}"
    lessonPlannId="" topicId="${chapter.id}" themeId="${chapter.themeId ?? ''}" conceptId="" assetTypeId="${typeId}"
    assetTypeName="${typeName}" assetSubTypeId="${subTypeId}" assetSubTypeName="${subTypeName}" orderId="${order}"
    workBookType="${workBookType}" sharedByName="${sharer.name}" sharedByOrgName="${sharer.schoolName}"/>`
}

/** A file or link of a lesson package. `owner` holds the attributes that name its lesson, in a package of several. */
export const chapterElement = ({ title, href, extension, isLink }: LessonEntry, index: number, owner = xml``) => xml`
  <Chapter id="${index + 1}" OrderNumber="${index + 1}" type="${isLink ? 'LinkedResource' : 'webcontent'}" ext="${extension}" ${owner}>
    <Title>${title}</Title><href>${href}</href>
  </Chapter>`
