/*
 * Packs the requested assignments into a zip, with an XML list of their tasks and the files these
 * refer to. `zipOfAssets` is given `pack`, which turns one asset id and schedule user id into the
 * elements and files of that assignment. `packedAssignment` does the work for a found one, with
 * one element for each task.
 */
import { type PackedAsset, zipOfAssets } from '../../content/requestedAssets'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { exactly, id, numberListOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { tasksOf } from '../../submissions/assignmentTasks'
import { packFiles } from '../../submissions/packedFiles'
import { teacherOf } from '../../world/find'
import type { Activity } from '../../world/types/activityTypes'

const reads = child(
  'assignment',
  attributes({ userid: id, scheduleuserid: numberListOrNothing, assetids: numberListOrNothing, topicids: exactly('') }),
)

export default handler({ reads }, ({ userid, assetids, scheduleuserid }, { world }) => {
  teacherOf(world, userid)
  const pack = (wanted: string, scheduleUserId: string) => {
    // An id that belongs to another kind of activity counts as not found, and `pack` then returns
    // undefined.
    const assignment = world.activities.find(({ kind, assetId }) => kind === 'assignment' && assetId === wanted)
    return assignment && packedAssignment(assignment, scheduleUserId)
  }
  return zipOfAssets(assetids, scheduleuserid, pack, items => xml`<Assignments>${items}</Assignments>`)
})

function packedAssignment(assignment: Activity, scheduleUserId: string): PackedAsset {
  // What `packFiles` returns is laid over the task, so the paths, names and content used below
  // stay together with the task they belong to.
  const tasks = tasksOf(assignment).map(task => ({ ...task, ...packFiles(task.id, task.references) }))
  // A filled path list ends with a bar: "a|b" is sent as "a|b|". An empty one stays empty, without
  // a lone bar.
  const items = tasks.map(
    task => xml`
      <assignment assignmentid="${task.id}" parentid="${task.parentId}" title="${task.title}" description="${task.description}"
        startdate="" enddate="" status="0" resourcepaths="${task.paths && `${task.paths}|`}" AssetNames="${task.names}" type="Task"
        suid="${scheduleUserId}" parentsuid="${scheduleUserId}" assignmentscheduleuserid="${scheduleUserId}" scheduleid="0"
        assetid="${assignment.assetId}" assetsubtypeid="0" assetsubtypename="${assignment.typeName}" marksallocated="${assignment.maximum}"/>`,
  )
  // The files of all tasks merge into one object. Under an equal key the later task's file wins,
  // and no tasks give an empty object.
  return { elements: xml`${items}`, files: Object.assign({}, ...tasks.map(({ content }) => content)) }
}
