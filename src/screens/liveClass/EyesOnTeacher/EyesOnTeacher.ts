import { html } from 'lit-html'
import { eyesOnTeacherMessage } from '../../../base/liveClass/endingMessages'
import { startedClass } from '../../../base/liveClass/startedClasses'
import { isLiveClassOn } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { readClassChannel } from '../../../flows/liveClass/classChannel'
import { offerCompletion } from '../../../flows/liveClass/classCompletion'
import { calculateRunningClassTime } from '../../../flows/liveClass/classCountdown'
import { classHeading, isTaughtLive } from '../../../flows/liveClass/classHeading'
import { eyesOnTeacherStopMessage } from '../../../flows/liveClass/classMessages'
import { sendEnding, sendToStudents } from '../../../flows/liveClass/classSending'
import { exitClass, leaveClass } from '../../../flows/liveClass/leaveClass'
import { whoIsOnline } from '../../../flows/liveClass/presence'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { showAlert } from '../../../plugin/dialogs'
import { type ClassTab, classPage } from '../../../ui/liveClass/classBar'
import { icon } from '../../../ui/pictures/icons'
import './EyesOnTeacher.css'

type Position = 'OFF' | 'ON'

/** Undefined while no lock of this device is known: the switch shows OFF, which can still be chosen to free students. */
let position: Position | undefined = startedClass(store.get('scheduleDetailId'))?.lock === 'running' ? 'ON' : undefined
let timeLeft = ''
let isExiting = false

page('EyesOnTeacher', {
  view,
  ready: () => calculateRunningClassTime({ show: showTimeLeft, timeIsUp }),
  on: {
    onClassEvent: ({ kind }) => kind === 'connection' && draw(view()),
    // Pressed by accident, it would end the class.
    onBackKey() {},
  },
})

function showTimeLeft(time: string): void {
  timeLeft = time
  draw(view())
}

/** An ON that cannot be sent leaves the switch OFF. An unsent OFF frees the page, since the device sends it later. */
const EonTeacherToggler = (next: Position) =>
  busy(async () => {
    if (isLiveClassOn()) {
      const channel = await readClassChannel()
      // A dead line accepts messages for a while, and the page would say that the students are paused.
      if (next === 'ON') await whoIsOnline()
      await (next === 'ON' ? sendToStudents(eyesOnTeacherMessage('start', channel)) : sendEnding(eyesOnTeacherMessage('end', channel)))
    }
    position = next
    draw(view())
  })

/** The live-class page then finds the period over, and stops the class. */
async function timeIsUp(): Promise<void> {
  await EonTeacherToggler('OFF')
  if (isLiveClassOn()) await openTab('resources')
}

const openTab = (tab: ClassTab) => busy(() => redirect('TeachingConectResoursceSharing', tab === 'attendance' ? { view: tab } : {}))

/** Offers the unmarked plans first. A second tap waits no longer for the school, which marks them, or for the students' devices. */
async function exit(): Promise<void> {
  if (!isTaughtLive()) return
  if (isExiting) return exitClass(stopNamingNoPeriod)
  isExiting = true
  try {
    const outcome = await offerCompletion({
      leaveLabel: 'Cancel',
      hasSelectAll: false,
      canBeClosed: true,
      nothingTicked: () => showAlert('Please select class if you want to mark as complete.'),
    })
    if (outcome !== 'stay') await leaveClass(stopNamingNoPeriod)
  } finally {
    isExiting = false
  }
}

const stopNamingNoPeriod: Parameters<typeof leaveClass>[0] = { stop: (channel, send) => send(eyesOnTeacherStopMessage(channel)) }

function view() {
  const isOn = position === 'ON'
  const isLocked = isOn && isLiveClassOn()
  const choice = (value: Position) => html`
    <button aria-pressed=${value === (position ?? 'OFF')} ?disabled=${value === position} @click=${() => EonTeacherToggler(value)}>${value}</button>`
  return classPage(
    { ...classHeading(), timeLeft, tabs: { selected: 'eyes', isLocked, choose: openTab }, isExitLocked: isLocked, exit },
    html`
      <section class="eyes-on-teacher" ?data-on=${isOn}>
        ${icon(isOn ? 'eye' : 'eyeClosed')}
        <h2>Eyes on Teacher</h2>
        <p>${isOn ? "The students' devices are paused. Switch off to go on with the class." : "Pauses the students' devices, so that everybody looks up."}</p>
        <div role="group" aria-label="Eyes on Teacher">${choice('OFF')}${choice('ON')}</div>
      </section>`,
  )
}
