/*
 * Turns the schedules of a term test into one row for each schedule, with the names of its section
 * and flags for its progress. All rows carry the class id from the request.
 */
import { flag, listOrBlank } from '../../assessments/assessmentFacts'
import { assessmentValues, classAndSectionOf, paperSchedules } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'

const reads = child('GetClassAndSections', attributes(assessmentValues))

/** The sections for which a term test is scheduled. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  // A schedule counts as published as soon as it has a publishing time, even a future one. It
  // counts as started from the very moment of its start.
  const sections = paperSchedules(school, asked).map(schedule => ({
    sectionId: schedule.sectionId,
    sectionName: classAndSectionOf(school, schedule).sectionName,
    classId: asked.classId,
    isScheduled: flag(true),
    isPublished: flag(schedule.publishedOn !== undefined),
    isTestStarted: flag(schedule.start <= school.now),
  }))
  return json({ classAndSections: listOrBlank(sections) })
})
