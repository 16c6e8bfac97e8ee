import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { returnTo } from '../../frame/navigation/navigation'
import { type ClassChannel, readClassChannel } from './classChannel'
import { exitCC } from './classEndings'
import { forgetStartedClasses, startedClasses } from './startedClasses'

/** Stops a launched class in every section in which it was started, and goes back. `stop` sends the message for the shown period. */
export const leaveClass = (stop: (channel: ClassChannel) => Promise<unknown> = exitCC) =>
  busy(async () => {
    if (store.get('ResSharMode') === 'Launch') {
      const shown = await readClassChannel()
      const others = startedClasses().filter(({ businessIdentifier }) => businessIdentifier !== shown.businessIdentifier)
      await Promise.all([stop(shown), ...others.map(exitCC)])
      forgetStartedClasses()
    }
    await returnFromClass()
  })

export function returnFromClass(): Promise<void> {
  store.set('forTimeTable', 'FromLiveClass')
  store.set('activeStageId', 'null')
  // The profile and the settings, which can be opened from a preview, overwrite the key with "Profile" and "Login".
  const opener = store.get('BackPage')
  return returnTo(opener === 'Profile' || opener === 'Login' ? 'Dashboard' : opener)
}
