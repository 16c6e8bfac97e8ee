import { classroomHandlers } from '../flows/liveClass/classroom'
import { setDefaultHandlers } from '../frame/lifecycle/page'

const screen = Object.assign(document.createElement('iframe'), { className: 'screen', hidden: true })

/** Lets the page under test hear the live classroom. The device calls only a screen's frame, so one stands in and passes the calls on. */
export function listenToClassroom(): void {
  setDefaultHandlers(classroomHandlers)
  document.documentElement.append(screen)
  Object.assign(screen.contentWindow ?? {}, classroomHandlers)
}
