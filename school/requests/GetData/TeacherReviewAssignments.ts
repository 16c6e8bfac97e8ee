/*
 * Resolves each requested row to a student's schedule entry and turns it into an element with
 * tasks, answer, grades and rejected versions. While the elements are built, their files gather in
 * one shared object, which becomes the content of the zip. The rubrics are added once, after all
 * students.
 */
import { handler, type School } from '../../handler'
import { schoolTime, utcTime } from '../../platformTime'
import { attemptsSoFar, submissionOf } from '../../schedules/progress'
import type { FoundEntry } from '../../schedules/scheduleStore'
import { findStudentOfCourse } from '../../schedules/studentOfCourse'
import { attributes, children } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { tasksOf } from '../../submissions/assignmentTasks'
import { EMPTY_ENTRY, workOf } from '../../submissions/handedInWork'
import { type PackedFile, packFiles } from '../../submissions/packedFiles'
import { chosenGrades, gradesElement, metaAttributes } from '../../submissions/reviewPackage'
import type { ZipContent } from '../../zips'

const reads = children(
  'TeacherReviewAssignment',
  attributes({ userid: id, StudentID: id, ClassSectionId: id, SubjectId: id, TopicId: exactly('0'), AssetId: id, ScheduleUserId: id }),
)

/** Packs the work of one student or of many, with its files, its rejected versions and the rubrics. */
export default handler({ reads }, async (asked, school) => {
  const found = asked.flatMap(({ userid, StudentID, ClassSectionId, SubjectId, AssetId, ScheduleUserId }) => {
    const each = findStudentOfCourse(
      school,
      { teacherId: userid, sectionId: ClassSectionId, subjectId: SubjectId },
      StudentID,
      ScheduleUserId,
    )
    // A row is left out if its student or entry is not found, if the item is no assignment, or if
    // the asset differs. The other rows are still answered, and only an empty result is an error.
    return each?.schedule.item.kind === 'assignment' && each.schedule.item.assetId === AssetId ? [each] : []
  })
  const [first] = found
  if (!first) return status('E001', 'There is no such submission')
  // Each `studentPackage` call writes into this object, so the zip may be made only after all of
  // them have finished.
  const files: ZipContent = {}
  // The elements keep the order of the request, whichever student's work is ready first. If one
  // package fails, the whole reply fails.
  const packages = await Promise.all(found.map(each => studentPackage(school, each, files)))
  // The rubrics are those of the first student's assignment.
  return zip(xml`<ReviewPackage>${packages}${gradesElement(first.schedule.item)}</ReviewPackage>`, files)
})

/** Returns a student's element, and adds the files that it names to the zip. */
async function studentPackage({ world, now }: School, { schedule, entry }: FoundEntry, zipped: ZipContent) {
  // Adds the files to the shared zip and returns their paths and names for the attributes. A path
  // that is already there would be overwritten, so callers use separate folders: the task's id for
  // references, the entry's id for uploads, and the entry's id with a number for rejected
  // versions.
  function pack(folder: string, files: readonly PackedFile[]) {
    const packed = packFiles(folder, files)
    Object.assign(zipped, packed.content)
    return packed
  }
  const { item } = schedule
  const submission = submissionOf(entry, now)
  const activity = world.activities.find(({ assetId }) => assetId === item.assetId)
  // Without handed-in work the student still gets an element, with the schedule's data alone, and
  // so does not vanish from the list.
  if (!submission || !activity || entry.id === EMPTY_ENTRY)
    return xml`<Schedule><assignmentMeta ${metaAttributes(schedule, entry)}/></Schedule>`

  const work = await workOf(schedule, entry, submission)
  const tasks = tasksOf(activity).map((task, index) => {
    const references = pack(task.id, task.references)
    // Only the second task, at index 1, carries the student's answer and uploads. For the others
    // an empty list is packed, so that paths and names exist for the attributes.
    const isAnswered = index === 1
    const uploads = pack(entry.id, isAnswered ? work.files : [])
    return xml`<assignment assignmentid="${task.id}" parentid="${task.parentId}" title="${task.title}" Description="${task.description}"
      startdate="${schoolTime(schedule.start)}" enddate="${schoolTime(schedule.end)}" suid="${entry.id}" assetid="${item.assetId}"
      assignmentscheduleuserid="${entry.id}" scheduleid="${schedule.id}" AssetPaths="${references.paths}" AssetNames="${references.names}"
      Answer="${isAnswered ? work.answer : ''}" uploadedAssetPath="${uploads.paths}" uploadedassetname="${uploads.names}"/>`
  })
  // An attempt counts as a version once it holds a rejection; the present submission is shown in
  // the tasks above.
  const rejected = attemptsSoFar(entry, now).filter(({ rejection }) => rejection)
  const versions = await Promise.all(
    rejected.map(async (attempt, index) => {
      // Versions are numbered from 1 among the rejected attempts only. The first rejected version
      // of entry 500 is packed in the folder 500-1, apart from the present uploads in 500. An
      // attempt without a time of submission is dated now.
      const { answer, files } = await workOf(schedule, entry, attempt)
      return xml`<Version versionno="${index + 1}" submittedDate="${utcTime(attempt.submittedAt ?? now)}" title="${activity.title}"
        teacherremarks="${attempt.rejection?.remarks ?? ''}" answer="${answer}" uploadedAssetPath="${pack(`${entry.id}-${index + 1}`, files).paths}|"/>`
    }),
  )
  return xml`<Schedule>
    <assignmentMeta ${metaAttributes(schedule, entry)}>${tasks}${chosenGrades(item, entry)}</assignmentMeta>
    <AssignmentRejecttionHistorys><AssignmentRejecttionHistory SUID="${entry.id}">${versions}</AssignmentRejecttionHistory></AssignmentRejecttionHistorys>
  </Schedule>`
}
