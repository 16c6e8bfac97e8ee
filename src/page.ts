import './ui/base.css'
import { pages } from 'virtual:pages'
import { html } from 'lit-html'
import { accountHandlers } from './flows/account/session'
import { classroomHandlers } from './flows/liveClass/classroom'
import { busy, tellWhileBusy } from './frame/busy'
import { refreshHeader } from './frame/header'
import { draw, shareHandlers } from './frame/page'
import { goBackInHistory } from './plugin/app'
import { connectToDevice } from './plugin/bridge'

connectToDevice()

shareHandlers({
  ...accountHandlers,
  ...classroomHandlers,
  syncCompleted: refreshHeader,
  updateLessonPlanProgress: percent => tellWhileBusy(`Please wait while downloading lesson images\n${percent}%`),
})

const name = new URLSearchParams(location.search).get('page') ?? ''
const load = pages[name]

if (load)
  load().catch(() => showNotice('This page could not be loaded', 'Please check your connection.', 'Try again', () => location.reload()))
else showNotice('Not here yet', 'This part of the app comes with one of the next versions.', 'Back', goBackInHistory)

/** No way may end on an empty screen, nor on one that seems to be busy. */
function showNotice(title: string, text: string, button: string, act: () => unknown): void {
  const notice = html`
    <div class="notice">
      <h1>${title}</h1>
      <p>${text}</p>
      <button class="main" @click=${act}>${button}</button>
    </div>`
  void busy(async () => draw(notice))
}
