import { Refusal } from './Refusal'
import type { Call } from './soap/call'
import type { Reader } from './soap/readers'
import type { Reply } from './soap/replies'
import type { Teacher, World } from './world/world'
import type { Zips } from './zips'

export interface School {
  world: World
  zips: Zips
  /** What the school knows of a teacher from now on. */
  changeTeacher(id: string, change: Partial<Teacher>): void
  /** Takes one line for whoever runs the school. */
  log(line: string): void
}

interface Question<Asked> {
  reads: Reader<Asked>
  /** What the request says about the form of its answer; left out where it says nothing. */
  isZipRequired?: 0 | 1
}

export type Handler = (call: Call, school: School) => Reply

/** One request: what it holds, and how the school answers it. */
export const handler =
  <Asked>({ reads, isZipRequired }: Question<Asked>, answer: (asked: Asked, school: School) => Reply): Handler =>
  (call, school) => {
    if (call.isZipRequired !== isZipRequired?.toString())
      throw new Refusal(`isZipRequired of ${call.name} is to be ${isZipRequired ?? 'left out'}`)
    return answer(reads(call.content), school)
  }
