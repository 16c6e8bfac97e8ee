/*
 * Previews an assignment outside any schedule, which is why the schedule ids are 0 and the dates
 * empty. Each task of the activity becomes one element, and the files of all tasks go into the
 * same zip.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id, idOrZero } from '../../soap/values'
import { xml } from '../../soap/xml'
import { tasksOf } from '../../submissions/assignmentTasks'
import { packFiles } from '../../submissions/packedFiles'
import { teacherOf } from '../../world/find'
import type { ZipContent } from '../../zips'

const reads = child('PreviewAssignment', attributes({ userid: id, ClassSectionId: id, SubjectId: id, TopicId: idOrZero, AssignmentId: id }))

export default handler({ reads }, (asked, { world }) => {
  teacherOf(world, asked.userid)
  const activity = world.activities.find(({ assetId }) => assetId === asked.AssignmentId)
  if (!activity) return status('E001', 'There is no such assignment')
  // Filled while the tasks are mapped, so the mapping has to finish before the zip is made. If two
  // tasks pack the same path, the later content wins.
  const files: ZipContent = {}
  const tasks = tasksOf(activity).map(task => {
    const { paths, names, content } = packFiles(task.id, task.references)
    Object.assign(files, content)
    // The closing bar is added only when there are paths; a task without files keeps an empty
    // value.
    return xml`<assignment assignmentid="${task.id}" parentid="${task.parentId}" title="${task.title}" assetdescription="${task.description}"
      resourcepaths="${paths && `${paths}|`}" AssetNames="${names}" AssetSubTypeName="${activity.typeName}" assetid="${activity.assetId}" scheduleid="0"/>`
  })
  return zip(
    xml`<assignmentMeta startdate="" enddate="" scheduleuserid="0" assetsubtypeid="" scheduledetailid="0">${tasks}</assignmentMeta>`,
    files,
  )
})
