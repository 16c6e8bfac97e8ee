/*
 * Runs the page that lists an asset's schedules and lets the teacher sync or unassign them. The
 * list comes from the local tables: a sync or an unassignment changes those first, and
 * `showSchedules` then reads them again and redraws. The type is read from the store once, when
 * the module loads, and decides whether there is anything to list.
 */
import { restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { catalogueKinds, isWorkType } from '../../../flows/catalogue/catalogueKinds'
import { storedSubject } from '../../../flows/catalogue/subjectChoice'
import { fetchSchedules } from '../../../flows/reports/fetchSchedules'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busyWithHeaderLocked, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage } from '../../../plugin/toast'
import { sendServerTimeRequest } from '../../../webservice/olderRequests'
import { type ManagedSchedule, schedulesOfAsset } from './ManageTest.data'
import { manageTestView } from './ManageTest.view'
import { scheduleMenu } from './scheduleMenu'
import { confirmUnassign, unassign } from './unassign'

const storedType = store.get('ScType')
/**
 * An unknown type stays undefined, which leaves out "Sync", the subtitle and any reading of
 * schedules.
 */
const type = isWorkType(storedType) ? storedType : undefined

let schedules: readonly ManagedSchedule[] | undefined
let emptyText = noneFound(type === 'LabActivity' ? 'Lab activity' : storedType)

page('ManageTest', {
  header: type ? { sync: () => busyWithSyncLocked(syncSchedules) } : {},
  view,
  async ready() {
    // Must precede the first drawing, because `view` compares the sections of the rows with the
    // stored one.
    restoreChosenCourse()
    // Not awaited, so the list does not wait for the reply.
    void sendServerTimeRequest()
    store.set('RefreshRequired', '0')
    await showSchedules()
  },
})

async function showSchedules(): Promise<void> {
  if (!type) return
  schedules = await schedulesOfAsset(type, await getCurrentServerTimeInMillis())
  draw(view())
}

/** Fetches the schedules of the chosen subject, and of the others whose schedules are listed. */
async function syncSchedules(): Promise<void> {
  if (!type) return
  const subjects = [storedSubject(), ...(schedules ?? []).map(({ subject }) => subject)]
  // Keyed by section and subject, so three schedules of one class and subject cause one fetch.
  const distinct = new Map(subjects.map(subject => [`${subject.classSectionId} ${subject.subjectId}`, subject]))
  for (const subject of distinct.values()) {
    // The first fetch that fails ends the loop, but the list is still read again and shows what
    // earlier fetches stored.
    if (!(await fetchSchedules(subject, { extent: 'all', kind: catalogueKinds[type].reportKind }))) break
  }
  await showSchedules()
}

async function UnassignClicked(schedule: ManagedSchedule): Promise<void> {
  if (!(await confirmUnassign())) return
  await busyWithHeaderLocked(async () => {
    // If this throws, the steps below are skipped and no success is announced.
    await unassign(schedule)
    emptyText = noneFound(schedule.type)
    await showSchedules()
    CustomMessage('Unassigned Successfully')
  })
}

function noneFound(kind: string): string {
  return `No ${kind} details found`
}

function view() {
  return manageTestView({
    selection: type && `Selected ${catalogueKinds[type].label} : ${store.get('AssetName')}`,
    schedules,
    emptyText,
    classSectionId: store.get('ClassSectionId'),
    menuOf: schedule => scheduleMenu(schedule, { unassign: UnassignClicked, redraw: showSchedules }),
    back: () => returnTo('TopicCurriculumPrompt'),
  })
}
