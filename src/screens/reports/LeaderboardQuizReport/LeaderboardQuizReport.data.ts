/*
 * Supplies the class sections that a quiz's ranking can be narrowed to, and the ranking itself.
 * Sections come from the device's table, while the ranking is requested anew at each call with the
 * two IDs of the chosen section. Reply entries are turned into typed records, with a defined value
 * for each missing field.
 */
import { REPOSITORY_URL } from '../../../base/settings/configuration'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { reachableAddress } from '../../../base/wire/serverAddress'
import { xml } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { type Entry, requestLists } from '../../../flows/assessments/requestLists'

export interface QuizSection {
  name: string
  classId: string
  sectionId: string
}

/**
 * Zero in both IDs asks for the ranking of everybody.
 */
export const ALL_SECTIONS: QuizSection = { name: 'All', classId: '0', sectionId: '0' }

export interface RankedStudent {
  name: string
  rank: string
  /** Rounded to a whole number. Undefined if the server sent none. */
  percentage: number | undefined
  /**
   * The server's text, empty if it sent none.
   */
  questionsAttempted: string
  /**
   * Zero if the time is missing or is not a number.
   */
  seconds: number
  /** Empty without a photo. */
  photoAddress: string
}

/** Returns "All" and the teacher's class sections, or nothing for a teacher without any. */
export async function getAllClassSelectionsFromDB(): Promise<QuizSection[]> {
  const sections = await selectRecords<QuizSection>(sql`
    select ClassSectionName as name, ClassId as classId, SectionId as sectionId
    from ClassSection where UserID = ${store.get('UserID')} and isUserTaged = 1 order by ID`)
  // "All" is added only when there is a section beside it. The names are decoded, the IDs kept as
  // stored.
  return sections.length ? [ALL_SECTIONS, ...sections.map(section => ({ ...section, name: ASCIIToString(section.name) }))] : []
}

/** Fetches a quiz's ranking, in the server's order. Rejects after a toast. */
export async function getStudentWiseLBQReport(assessmentId: string, { classId, sectionId }: QuizSection): Promise<RankedStudent[]> {
  const report = xml`<GetStudentWiseLBQReport assessmentId="${assessmentId}" classId="${classId}" subjectId="0" sectionId="${sectionId}"/>`
  const listOf = await requestLists('GetStudentWiseLBQReport', xml`<GetStudentWiseLBQReports>${report}</GetStudentWiseLBQReports>`)
  return listOf('studentWiseLBQReport').map(studentOf)
}

function studentOf(entry: Entry): RankedStudent {
  // Reads the leading number of the text: "49.5" rounds to 50 and "49.49" to 49. A missing value
  // gives NaN, which becomes undefined so that it is not mistaken for 0.
  const percentage = Number.parseFloat(entry('totalPercentage'))
  // A path of blanks becomes empty and then skips the address altogether. Only the first double
  // slash is reduced.
  const photoPath = entry('imagepath').trim().replace('//', '/')
  return {
    name: entry('studentName'),
    rank: entry('rl'),
    percentage: Number.isNaN(percentage) ? undefined : Math.round(percentage),
    questionsAttempted: entry('questionAttempted'),
    seconds: Number(entry('timeTaken')) || 0,
    photoAddress: photoPath && reachableAddress(`${REPOSITORY_URL}${store.get('REPOSITORY_VD')}/${photoPath}`),
  }
}
