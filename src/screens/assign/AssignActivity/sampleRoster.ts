import { insertion } from '../../../base/sql/insertion'
import { ExecArrOfQrys } from '../../../database/access'

const STUDENTS = ['Asha', 'Bala', 'Charu', 'Dev', 'Esha', 'Farid']
const GROUPS = ['Red', 'Green', 'Blue', 'Yellow']
const TYPES = ['Homework', 'Classwork', 'Project', 'Quiz', 'Oral', 'Practical', 'Revision', 'Reading', 'Essay', 'Pre-assessment']

/** Stores sample students, groups and assignment types for a section, to try the page without a school. Not used by the app. */
export const fillSampleRoster = (classSectionId: string) =>
  ExecArrOfQrys([
    insertion(
      'ClassSecStudents',
      ['StudId', 'StudName', 'StudClassSecId', 'GroupIds'],
      STUDENTS.map((name, index) => [index + 1, name, classSectionId, (index % GROUPS.length) + 1] as const),
    ),
    insertion(
      'Groups',
      ['GroupId', 'GroupName', 'GroupType', 'ClassSectionID'],
      GROUPS.map((name, index) => [index + 1, name, index < 2 ? 'ClassTeacher' : 'MyGroup', classSectionId] as const),
    ),
    insertion(
      'AssignmentTypes',
      ['AssignmentTypeId', 'Name', 'isGradable'],
      TYPES.map((name, index) => [index + 1, name, 'True'] as const),
    ),
  ])
