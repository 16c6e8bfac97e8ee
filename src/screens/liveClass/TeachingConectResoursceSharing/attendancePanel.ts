import { type ClassStudent, selectClassStudents } from '../../../flows/liveClass/roster'
import { busy } from '../../../frame/lifecycle/busy'
import { returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage } from '../../../plugin/toast'
import { type AttendanceFilter, attendanceView } from './attendancePanel.view'

interface Hooks {
  redraw(): void
  relaunch(studentIds: readonly string[]): Promise<void>
}

/** The state of the "Connection Status" view: who has the lesson, and who is chosen to get it again. */
export function attendancePanel({ redraw, relaunch }: Hooks) {
  let isOpen = false
  let students: readonly ClassStudent[] = []
  let filter: AttendanceFilter = 'all'
  let chosen: readonly string[] = []
  let isReading = false
  let isStale = false

  const selectableIds = () => students.filter(({ state }) => state === 'notConnected').map(({ id }) => id)

  function choose(ids: readonly string[]): void {
    chosen = selectableIds().filter(id => ids.includes(id))
    redraw()
  }

  async function updateStudentAttendenceStatus(): Promise<void> {
    students = await selectClassStudents()
    choose(chosen)
  }

  async function relaunchClassConnect(): Promise<void> {
    if (chosen.length) await busy(() => relaunch(chosen))
    else CustomMessage('Please select atleast one student')
  }

  return {
    async delayAndShowStudAttendence(): Promise<void> {
      isOpen = true
      filter = 'all'
      chosen = []
      await updateStudentAttendenceStatus()
    },

    close(): void {
      isOpen = false
    },

    /** Reads the students again. Events that arrive during a query share the next one. */
    async refresh(): Promise<void> {
      isStale = isOpen
      if (isReading) return
      isReading = true
      try {
        while (isStale) {
          isStale = false
          await updateStudentAttendenceStatus()
        }
      } finally {
        isReading = false
      }
    },

    view: () =>
      isOpen
        ? attendanceView({
            students,
            filter,
            chosen,
            setFilter(next) {
              filter = next
              redraw()
            },
            toggle: id => choose(chosen.includes(id) ? chosen.filter(other => other !== id) : [...chosen, id]),
            toggleAll: () => choose(chosen.length < selectableIds().length ? selectableIds() : []),
            reconnect: relaunchClassConnect,
          })
        : undefined,
  }
}

/** Returns from the attendance to the period's resources. If these show already, it opens the page again. Not used by the app. */
export async function showTeacherResources(attendance: ReturnType<typeof attendancePanel>, redraw: () => void): Promise<void> {
  if (!attendance.view()) return returnTo('TeachingConectResoursceSharing')
  attendance.close()
  redraw()
}
