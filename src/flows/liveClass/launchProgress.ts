import { progressBar } from '../../frame/lifecycle/progressBar'
import { CustomMessage } from '../../plugin/toast'
import type { ClassEvent } from './classEvents'

type Outcome = 'complete' | 'givenUp'

const launches = {
  all: { from: 50, timeoutMs: 30_000, message: 'Please wait while class is launching to all students' },
  chosen: { from: 0, timeoutMs: 10_000, message: 'Please wait while class is launching to the student(s)' },
}

/** Counts the students whose devices receive the lesson in one launch: the chosen ones, or all if none is given. */
export function launchProgress(chosenIds: readonly string[]) {
  const { from, timeoutMs, message } = launches[chosenIds.length ? 'chosen' : 'all']
  const bar = new progressBar(0, 100, message)
  const received = new Set<string>()
  let end: (outcome: Outcome) => void = () => {}
  const ended = new Promise<Outcome>(resolve => {
    end = resolve
  })
  /** The online students who are meant; unknown until `waitFor`. */
  let expected: Set<string> | undefined
  const isMeant = (id: string) => !chosenIds.length || chosenIds.includes(id)

  function checkIsScheduleLaunchedToAllStuds(): void {
    if (!expected) return
    const count = [...expected].filter(id => received.has(id)).length
    bar.setProgressBar(expected.size ? from + ((100 - from) * count) / expected.size : 100)
    if (count === expected.size) end('complete')
  }

  return {
    hear(event: ClassEvent): void {
      if (event.kind === 'connection' && event.state === 'Disconnected') end('givenUp')
      if (event.kind === 'lessonReceived') for (const id of event.studentIds) received.add(id)
      if (event.kind === 'presence') {
        for (const id of event.left ?? []) expected?.delete(id)
        for (const id of event.joined?.filter(isMeant) ?? []) expected?.add(id)
      }
      checkIsScheduleLaunchedToAllStuds()
    },

    /** Shows the progress until every online student has the lesson, the time limit has passed or the connection is lost. */
    waitFor: (onlineIds: readonly string[]) =>
      bar.showDuring(async () => {
        const students = new Set(onlineIds.filter(isMeant))
        expected = students
        const timer = setTimeout(end, timeoutMs, 'givenUp')
        checkIsScheduleLaunchedToAllStuds()
        const outcome = await ended
        clearTimeout(timer)
        if (outcome === 'complete') CustomMessage(students.size ? 'Class launched to all students' : 'No students connected to live class')
      }),
  }
}
