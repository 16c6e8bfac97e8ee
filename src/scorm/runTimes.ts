import { trace, tracking } from '../plugin/tracking'
import type { UserTrackData } from './UserTrackData'

/** Content is foreign script and may pass anything, or nothing. */
type Operation = (...args: unknown[]) => string

const COMPLETE_STATUSES = ['completed', 'passed']

/** The SCORM 1.2 run-time. It answers from the record and hands every value to the device, without waiting. */
export const scorm12 = ({ values, position }: UserTrackData) =>
  traced({
    LMSInitialize: () => accept(tracking.init()),
    LMSGetValue(element = '') {
      const value = values.get(element) ?? ''
      trace(`Returning ${value}`)
      return value
    },
    LMSSetValue(element = '', value = '') {
      void tracking.setSco(element, value)
      if (element === 'cmi.core.lesson_status' && COMPLETE_STATUSES.includes(value.toLowerCase()))
        void tracking.setScoAsComplete(position, value)
      if (values.has(element)) values.set(element, value)
      return 'true'
    },
    LMSCommit: (argument = '') => accept(tracking.commit(argument)),
    LMSGetLastError: () => '0',
    LMSGetErrorString: () => '',
    LMSGetDiagnostic: () => '',
    LMSFinish: () => accept(tracking.finish()),
  })

const fixedAnswers = new Map([
  ['cmi.core.student_id', '12345'],
  ['cmi.core.student_name', 'Teacher'],
  ['cmi.core.lesson_status', 'not attempted'],
  ['cmi.objectives._count', '1'],
  ['cmi.location', '0'],
])

/** The SCORM 2004 run-time. It lets such content play, but stores nothing. */
export const scorm2004 = () =>
  traced({
    Initialize: () => 'true',
    GetValue: (element = '') => fixedAnswers.get(element) ?? '',
    SetValue: () => 'true',
    Commit: (argument = '') => accept(tracking.commit(argument)),
    GetLastError: () => '0',
    GetErrorString: () => '',
    GetDiagnostic: () => '',
    Terminate: () => 'true',
  })

/** The standard's calls are synchronous, so success is reported while the request is still running. */
const accept = (_request: Promise<void>) => 'true'

/** Wraps each operation so that it gets its arguments as strings, and its call is traced. */
function traced<Name extends string>(operations: Record<Name, (...args: string[]) => string>): Record<Name, Operation> {
  const wrapped = Object.entries<(...args: string[]) => string>(operations).map(([name, operation]): [string, Operation] => [
    name,
    (...args) => {
      const texts = args.map(argument => String(argument ?? ''))
      trace(`${name}(${texts.join(', ')})`)
      return operation(...texts)
    },
  ])
  return Object.fromEntries(wrapped) as Record<Name, Operation>
}
