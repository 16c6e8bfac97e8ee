// The elements of a student's summary report.
import { sum } from '../numbers'
import { xml } from '../soap/xml'
import { type AssessmentResults, percentOf, rankAmong, type StudentResult } from './yearResults'

/** One student's result in an assessment, and in the one before it. */
interface Sitting {
  assessment: AssessmentResults
  result: StudentResult
  /**
   * Undefined for the first assessment of the year, and also if the student has no result in the
   * one directly before, even if an older one exists.
   */
  previous?: StudentResult
}

type Score = Parameters<typeof percentOf>[0]

/**
 * Collects the student's sittings in the order given, then derives the year's highest, lowest,
 * overall and latest figures from them. The latest sitting supplies the year's rank and strengths.
 */
export function yearSummary(year: { id: string; name: string }, assessments: readonly AssessmentResults[], studentId: string) {
  const resultIn = (assessment?: AssessmentResults) => assessment?.students.find(({ student }) => student.id === studentId)
  const sittings = assessments.flatMap((assessment, index) => {
    const result = resultIn(assessment)
    return result ? [{ assessment, result, previous: resultIn(assessments[index - 1]) }] : []
  })
  // Sorted by percentage, since maxima differ between assessments. The sort is stable: among
  // equals, the earliest counts as lowest and the latest as highest.
  const byResult = sittings.toSorted((one, other) => percentOf(one.result) - percentOf(other.result))
  const [lowest, highest, latest] = [byResult[0], byResult.at(-1), sittings.at(-1)]
  // One sitting is enough to fill all three, so this leaves out the year only if the student has
  // no results in it.
  if (!lowest || !highest || !latest) return xml``
  // Sums marks instead of averaging percentages, so larger papers weigh more: 10/20 and 64/80 give
  // 74/100, or 74 per cent, not 65.
  const overall = {
    scored: sum(sittings.map(({ result }) => result.scored)),
    maximum: sum(sittings.map(({ result }) => result.maximum)),
  }
  // "LowestPercenntile" is the platform's spelling.
  return xml`
    <Year YearId="${year.id}" YearName="${year.name}"
      HighestAssessment="${highest.assessment.name}" ${scoreAttributes('Highest', highest.result)}
      LowestAssessment="${lowest.assessment.name}" ${scoreAttributes('Lowest', lowest.result, 'Percenntile')}
      ${scoreAttributes('OverallAverage', overall)} Rank="${latest.result.rank}" ${strengths(latest.result)}>
      ${sittings.map(assessmentElement)}
    </Year>`
}

const assessmentElement = (sitting: Sitting) => {
  // Without a previous result the sitting is compared with itself, which makes both progressions
  // 0.00.
  const { assessment, result, previous = result } = sitting
  return xml`
    <Assessment AssessmentID="${assessment.id}" AssessmentName="${assessment.name}" ${scoreAttributes('Assessment', result)}
      AssessmentRank="${result.rank}" AssessmentProgressionMarks="${(result.scored - previous.scored).toFixed(2)}"
      AssessmentProgressionPercentile="${(percentOf(result) - percentOf(previous)).toFixed(2)}" ${strengths(result)}>
      ${subjectElements(sitting)}
    </Assessment>`
}

const subjectElements = ({ assessment, result, previous }: Sitting) =>
  result.subjects.map((subject, index) => {
    const { plan, maximum, scored = 0 } = subject
    const isPresent = subject.scored !== undefined
    // Subjects are matched by position, so all students of an assessment must list them in the
    // same order. An absent student counts as 0 in the ranking.
    const classMarks = assessment.students.map(({ subjects }) => subjects[index]?.scored ?? 0)
    // A subject missed last time counts as 0 per cent, so its whole percentage now shows as
    // progression. No change is reported as "Up".
    const progression = percentOf(subject) - percentOf(previous?.subjects[index] ?? subject)
    return xml`
      <Subject SubjectID="${plan.subjectId}" SubjectName="${plan.name}" MaxMarks="${isPresent ? maximum : ''}" ObtainedMarks="${scored}"
        Percentile="${percentOf(subject).toFixed(2)}" Grade="${gradeOf(subject)}" Attendance="${isPresent ? 'P' : 'A'}"
        Progression="${progression.toFixed(2)}" ProgressionType="${progression < 0 ? 'Down' : 'Up'}"
        SubjectRank="${rankAmong(classMarks, scored)}" SummarySubjectPercentage="${percentOf(subject).toFixed(2)}"/>`
  })

/**
 * The last parameter replaces only the end of the third attribute's name, for the one place that
 * spells it differently.
 */
const scoreAttributes = (prefix: string, score: Required<Score>, percentile = 'Percentile') =>
  xml`${prefix}Grade="${gradeOf(score)}" ${prefix}Marks="${score.scored.toFixed(2)}/${score.maximum.toFixed(2)}"
    ${prefix}${percentile}="${percentOf(score).toFixed(2)}"`

/**
 * The weakest subject comes first and the strongest last. A missed subject counts as 0 per cent,
 * and a single subject is named in both attributes.
 */
function strengths({ subjects }: StudentResult) {
  const names = subjects.toSorted((one, other) => percentOf(one) - percentOf(other)).map(({ plan }) => plan.name)
  return xml`NeedImprovementsIn="${names[0] ?? ''}" GoodAt="${names.at(-1) ?? ''}"`
}

/** "A" from 80 per cent, "B" from 60, and so on down to "E"; "-" without any marks. */
const gradeOf = (score: Score) => (score.scored ? 'EDCBAA'.charAt(Math.floor(percentOf(score) / 20)) : '-')
