import './ui/theme/base.css'
import { pages } from 'virtual:pages'
import { type PageName, pageAddress } from './base/pages'
import { accountHandlers } from './flows/account/session'
import { classroomHandlers } from './flows/liveClass/classroom'
import { refreshHeader } from './frame/header/header'
import { busy, showBusyMessage } from './frame/lifecycle/busy'
import { draw, setDefaultHandlers } from './frame/lifecycle/page'
import { currentPage, setCurrentAddress } from './frame/navigation/currentPage'
import { goBackInHistory } from './plugin/app'
import { connectToDevice } from './plugin/bridge'
import { type Notice, notice } from './ui/notices/notice'

connectToDevice()

setDefaultHandlers({
  ...accountHandlers,
  ...classroomHandlers,
  syncCompleted: refreshHeader,
  updateLessonPlanProgress: percent => showBusyMessage(`Please wait while downloading lesson images\n${percent}%`),
})

const { page, ...input } = Object.fromEntries(new URLSearchParams(location.search))
setCurrentAddress(pageAddress(page as PageName, input))
const load = pages[currentPage().name]

if (load)
  load().catch(() =>
    show({
      title: 'This page could not be loaded',
      text: 'Please check your connection.',
      actions: { 'Try again': () => location.reload() },
    }),
  )
else
  show({
    title: 'Not here yet',
    text: 'This part of the app comes with one of the next versions.',
    actions: { Back: goBackInHistory },
  })

/** No way may end on an empty screen, nor on one that seems to be busy. */
function show(content: Notice): void {
  void busy(async () => draw(notice(content)))
}
