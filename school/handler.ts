import { Refusal } from './Refusal'
import type { Records } from './records'
import type { Call } from './soap/call'
import type { Reader } from './soap/readers'
import type { Reply } from './soap/replies'
import type { Teacher } from './world/types/teacherTypes'
import type { World } from './world/world'
import type { Zips } from './zips'

export interface School {
  world: World
  /** This visitor's state. Read it through an accessor made by `visitorRecord`. */
  records: Records
  zips: Zips
  /** The time of the request on this visitor's clock, in milliseconds. Use it instead of `Date.now()`. */
  now: number
  /** When this visitor's school last changed, as synchronisations write times; empty if it never did. */
  changedAt: string
  /** The `ScheduleUserID`s whose marks a fault refuses; "820203/7" where it refuses only the mark for question 7. */
  refusedEntries: readonly string[]
  /** Updates a teacher's record. */
  changeTeacher(id: string, change: Partial<Teacher>): void
  /** Changes this visitor's school from the next request on. */
  changeWorld(change: (world: World) => World): void
  /** Writes one line to the school's log. */
  log(line: string): void
}

type ZipFlag = 0 | 1 | undefined

interface Question<Asked> {
  reads: Reader<Asked>
  /** The request's flag for a zipped reply. Omitted if it has none; a list if senders differ. */
  isZipRequired?: ZipFlag | readonly ZipFlag[]
}

export type Handler = (call: Call, school: School) => Reply | Promise<Reply>

/** Defines a request: how it is read and how it is answered. */
export const handler =
  <Asked>(
    { reads, isZipRequired }: Question<Asked>,
    answer: (asked: Asked, school: School, call: Call) => Reply | Promise<Reply>,
  ): Handler =>
  (call, school) => {
    const allowed = [isZipRequired].flat().map(flag => flag?.toString())
    if (!allowed.includes(call.isZipRequired))
      throw new Refusal(`isZipRequired of ${call.name} is to be ${allowed.map(flag => flag ?? 'left out').join(' or ')}`)
    return answer(reads(call.content), school, call)
  }
