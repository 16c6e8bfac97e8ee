/*
 * Checks the worlds as data, without a browser or server. One test pins the size of the large
 * world and compares two results of making it; the other runs for both named worlds and looks for
 * repeated ids. Both flatten the nested classes through the same helper.
 */
import { expect, test } from 'vitest'
import { largeWorld } from './large'
import { testsOf } from './testCatalogue'
import type { World } from './world'
import { worldNamed } from './worlds'

/**
 * Sections and subjects hang on classes, chapters on subjects and resources on chapters, so each
 * level is flattened from the one before.
 */
const contentOf = ({ classes }: World) => {
  const sections = classes.flatMap(each => each.sections)
  const subjects = classes.flatMap(each => each.subjects)
  const chapters = subjects.flatMap(each => each.chapters)
  return { sections, subjects, chapters, resources: chapters.flatMap(each => each.resources) }
}

/** Returns all other entities that have an id, to check that ids are unique. */
function othersIn(world: World) {
  const { subjects, chapters } = contentOf(world)
  const { atlas, dictionary, toolbox } = world.learningTools
  // An activity adds two ids, and a subject adds its `subjectId` here besides the `id` that comes
  // from `contentOf`, so these must differ from each other too.
  return [
    ...subjects.flatMap(({ subjectId, themes, books }) => [{ id: subjectId }, ...themes, ...books]),
    ...chapters.flatMap(({ concepts, lesson, furtherLessons }) => [...concepts, lesson, ...furtherLessons]),
    ...testsOf(world),
    ...world.assessments,
    ...world.quizzes,
    ...world.rosters.flatMap(({ students, groups }) => [...students, ...groups]),
    ...world.activities.flatMap(({ id, assetId }) => [{ id }, { id: assetId }]),
    ...world.scheduleSeeds,
    ...atlas,
    ...dictionary,
    ...toolbox.flatMap(folder => [folder, ...folder.tools]),
  ]
}

test('the large world has the size of a real school and is always the same', () => {
  const { sections, subjects, chapters, resources } = contentOf(largeWorld())
  // In the order of the list: 12 sections, 100 subjects, 1502 chapters, 15062 resources.
  expect([sections, subjects, chapters, resources].map(({ length }) => length)).toEqual([12, 100, 1502, 15062])
  // Compares the results of two calls by value, not by identity.
  expect(largeWorld()).toEqual(largeWorld())
})

test.each(['demo', 'large'])('the ids of the %s world are unique', name => {
  const world = worldNamed(name)
  // All kinds go into one list, so a teacher and a chapter with the same id also count as a clash.
  const ids = [world.classes, world.teachers, othersIn(world), ...Object.values(contentOf(world))].flatMap(things =>
    things.map(({ id }) => id),
  )
  // A set drops repeats: five ids with one used twice leave a size of 4, not 5.
  expect(new Set(ids).size).toBe(ids.length)
})
