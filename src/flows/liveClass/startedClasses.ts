// The periods that run on students' devices. A slot can have one in each of its sections.
import { store } from '../../base/store/store'
import type { ClassChannel } from './classChannel'

export const startedClasses = (): ClassChannel[] => JSON.parse(store.get('startedClasses') || '[]')

/** Remembers a started period, in place of an earlier one of its section. */
export function addStartedClass(channel: ClassChannel): void {
  const others = startedClasses().filter(({ businessIdentifier }) => businessIdentifier !== channel.businessIdentifier)
  store.set('startedClasses', JSON.stringify([...others, channel]))
}

export const forgetStartedClasses = () => store.remove('startedClasses')
