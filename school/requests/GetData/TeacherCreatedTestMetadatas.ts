import { testElement } from '../../content/listElements'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anyText, exactly, id, idOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { requestedPlace } from '../../tables/requestedPlace'
import { type Creator, sharerOf } from '../../world/teacherContent'
import { type ConceptTest, teacherTests } from '../../world/teacherTests'
import type { Chapter } from '../../world/types/classTypes'
import type { World } from '../../world/world'

const reads = child(
  'TeacherCreatedTestMetadata',
  attributes({
    userId: id,
    classId: id,
    planClassId: id,
    schoolCode: anyText,
    searchFor: exactly('teacher', 'Shared'),
    themeId: idOrNothing,
  }),
)

/** Lists a subject's own or shared tests. `themeId` holds the id of a concept, or nothing for all. */
export default handler({ reads, isZipRequired: 1 }, (asked, { world }) => {
  const place = requestedPlace(world, asked)
  const creator = asked.searchFor === 'teacher' ? 'own' : 'shared'
  const sharer = sharerOf(world, place.userId, creator)
  const elements = place.plan.chapters.flatMap(chapter =>
    testsIn(chapter, creator, world)
      .filter(({ conceptId }) => !asked.themeId || conceptId === asked.themeId)
      .map(test => testElement(test, chapter, place, sharer)),
  )
  return zip(xml`<Tests>${elements}</Tests>`)
})

/** The unusual tests are shared in the first chapter of class X, which a visitor does not open first. */
const CHAPTER_OF_EXTRA_TESTS = '200101'

function testsIn(chapter: Chapter, creator: Creator, { extraTests }: World): ConceptTest[] {
  const extras = creator === 'shared' && chapter.id === CHAPTER_OF_EXTRA_TESTS ? extraTests : []
  return [...teacherTests(chapter)[creator], ...extras.map(test => ({ ...test, conceptId: '0' }))]
}
