// Messages that end a class, a quiz or eyes-on-teacher. Students stay locked without them, so each is kept, also across
// a restart, until the classroom has received it.
import { storedValue, storeValue } from '../storage/storedValues'

interface Addressed {
  action: string
  businessIdentifier?: string
  subAction?: string
}

export const unsentEndings = () => storedValue('unsentEndings') ?? []

const read = (text: string): Addressed => JSON.parse(text)

export const actionOf = (text: string) => read(text).action

function dropEndings(isDropped: (text: string) => boolean): void {
  const kept = unsentEndings()
  const rest = kept.filter(text => !isDropped(text))
  if (rest.length < kept.length) storeValue('unsentEndings', rest)
}

export const keepEnding = (text: string) => storeValue('unsentEndings', [...unsentEndings().filter(kept => kept !== text), text])

export const forgetEnding = (text: string) => dropEndings(kept => kept === text)

/** Drops the endings that would end what this message starts. */
export function dropOvertakenEndings(text: string): void {
  const start = read(text)
  dropEndings(kept => actionOf(kept) === endingOf(start) && read(kept).businessIdentifier === start.businessIdentifier)
}

function endingOf({ action, subAction }: Addressed): string | undefined {
  if (action === 'startSchedule') return 'stopSchedule'
  if (action === 'launchClassQuiz') return 'exitClassQuiz'
  return action === 'eyesOnTeacher' && subAction === 'start' ? action : undefined
}
