/*
 * Builds a teacher's class sections, each with its subjects nested inside, from the flat tables of
 * `subjectDetails`. The rows of both tables are first cut down to the current ones, then joined on
 * `ClassSectionID` and written out column by column. The survey follows the sections as a sibling.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { subjectDetails } from '../../tables/subjectDetails'
import type { Table } from '../../tables/table'
import { teacherOf } from '../../world/find'
import type { Teacher } from '../../world/types/teacherTypes'

const reads = child('subject', attributes({ userid: id, subjectID: exactly(''), type: exactly('1') }))

/** Returns the teacher's current subjects and the survey. Always a zip, although the request asks for none. */
export default handler({ reads }, ({ userid }, { world }) => {
  const teacher = teacherOf(world, userid)
  const tables = subjectDetails(teacher, world)
  // A table that is not in the result counts as one without rows, so the reply is then merely
  // shorter.
  const current = (table: string) => tables.find(({ name }) => name === table)?.rows.filter(row => row.isUserTaged) ?? []
  const subjects = current('Subject')
  // A section without current subjects still gets its element, with nothing inside.
  const sections = current('ClassSection').map(section =>
    sectionElement(
      section,
      subjects.filter(subject => subject.ClassSectionID === section.ClassSectionID),
    ),
  )
  return zip(xml`<ClassSections>${sections}</ClassSections>${surveyNode(teacher)}`)
})

type Row = Table['rows'][number]

/**
 * The class type stands in the subject rows, so it is read from the section's first subject.
 * Without subjects that row is undefined, and `text` gives an empty attribute.
 */
const sectionElement = (section: Row, subjects: Row[]) => xml`
  <ClassSection id="${text(section, 'ClassSectionID')}" className="${text(section, 'ClassName')}"
    sectionName="${text(section, 'SectionName')}" classTeacher="${text(section, 'IsClassTeacher')}"
    ClassID="${text(section, 'ClassId')}" SectionID="${text(section, 'SectionId')}" orderId="${text(section, 'orderId')}"
    classType="${text(subjects[0], 'classType')}">${subjects.map(subjectElement)}</ClassSection>`

const subjectElement = (subject: Row) => xml`
  <subject subjectid="${text(subject, 'subjectid')}" subjectname="${text(subject, 'subjectname')}"
    description="${text(subject, 'description')}" planclasid="${text(subject, 'planclasid')}"
    bookid="${text(subject, 'bookid')}" orderId="${text(subject, 'orderId')}"/>`

/**
 * Only null and undefined become empty text: a 0 is written as 0, and false as the word false.
 */
const text = (row: Row | undefined, column: string) => String(row?.[column] ?? '')

/**
 * A teacher without a survey gets no node at all, which differs from a survey that is closed.
 */
const surveyNode = ({ survey }: Teacher) =>
  survey
    ? xml`<SurveyNode><Survey isSurveyEnabled="${survey.isOpen ? 'True' : 'False'}" surveyScheduleUserId="${survey.scheduleUserId}"/></SurveyNode>`
    : ''
