/*
 * Controls the online classroom page: it holds the state, loads days into it and launches
 * meetings. Taps arrive through the callbacks that `view` hands over. Those that need another day
 * lead to `getVirtualClassRoomDetails`, and the rest call `update`, which merges a change into
 * `state` and redraws. Because `state` is replaced and not altered in place, a change appears on
 * screen only after a redraw.
 */
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE, NETWORK_LOST } from '../../../base/text/messages'
import { fieldsAt, instantOf } from '../../../base/time/fieldTimes'
import { startOfSchoolDay } from '../../../base/time/schoolTime'
import { daysToMillis } from '../../../base/time/times'
import { onlineListSync } from '../../../flows/sync/onlineListSync'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory, returnToDashboard } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { showAlert } from '../../../plugin/dialogs'
import { launchOnlineVirtualClassroom } from '../../../plugin/launchers'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { fetchMeetings, type Meeting, setVirtualClassRoomAsComplete } from './VirtualClassroom.data'
import { type MeetingsState, virtualClassroomView } from './VirtualClassroom.view'

const today = startOfSchoolDay(Date.now())

/**
 * The function may run only after `state` below has been initialised, since it reads that variable
 * when called.
 */
const last = keepChoices(() => ({ day: state.day, showsOwn: state.showsOwn }))

/**
 * Kept choices come last and override the defaults. With a kept day, `dateField` still holds today
 * until the first load corrects it.
 */
let state: MeetingsState = {
  today,
  day: today,
  dateField: fieldsAt(today).date,
  meetings: 'loading',
  showsOwn: true,
  openId: undefined,
  ...last,
}

const { syncToServer, on } = onlineListSync(() => loadIfOnline(state.day))

page('VirtualClassroom', {
  header: { sync: syncToServer },
  view,
  on,
  async ready() {
    if (await networkCheck()) return getVirtualClassRoomDetails(state.day)
    CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
    await goBackInHistory()
  },
})

/** Loads a day. Date and list change together: after a failure both stay as they were. */
async function getVirtualClassRoomDetails(day: number): Promise<void> {
  try {
    await requireNetwork(NETWORK_LOST)
    // The assignment waits for the meetings, so a rejection leaves the former day, list and open
    // card in place.
    state = { ...state, day, meetings: await fetchMeetings(day), openId: undefined }
  } finally {
    // Runs after failures too: the date field returns to the day that is shown, and a first load
    // that failed becomes "unavailable" instead of loading for ever. The error still reaches the
    // caller.
    update({ dateField: fieldsAt(state.day).date, meetings: state.meetings === 'loading' ? 'unavailable' : state.meetings })
  }
}

function loadIfOnline(day: number): Promise<void> {
  return busy(async () => {
    await requireNetwork()
    await getVirtualClassRoomDetails(day)
  })
}

function loadPickedDay(): Promise<void> {
  // An emptied field gives no instant, which leads to the alert and no request.
  const day = instantOf({ date: state.dateField, time: '00:00' })
  return day === undefined ? showAlert('Please select start date') : busy(() => getVirtualClassRoomDetails(day))
}

/**
 * The keys come first because the report reads `meetingId` from the store. It is sent only if the
 * launch succeeded and the meeting was not yet marked.
 */
async function launchMeeting({ id, type, address, isMarked }: Meeting): Promise<void> {
  store.set('meetingId', id)
  store.set('isMarked', isMarked)
  const isLaunched = await busy(async () => {
    await requireNetwork()
    return launchOnlineVirtualClassroom(type, address).catch(() => {
      throw toastedFailure('This meeting cannot be opened.')
    })
  })
  if (isLaunched && store.get('isMarked') === 'False') await setVirtualClassRoomAsComplete()
}

function update(change: Partial<MeetingsState>): void {
  state = { ...state, ...change }
  draw(view())
}

function view() {
  return virtualClassroomView({
    ...state,
    update,
    // A step of 0 reloads the shown day, which the retry of an unavailable list uses.
    step: days => loadIfOnline(state.day + daysToMillis(days)),
    loadPickedDay,
    launch: launchMeeting,
    close: returnToDashboard,
  })
}
