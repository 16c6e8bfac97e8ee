import { SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'
import { ASCIIToString, StringToASCII } from '../../base/text/text'
import { busyWithHeaderLocked } from '../../frame/lifecycle/busy'
import { updateRemarks } from '../marks/saveMarks'
import { keepCopy } from './storedCopies'
import type { WorkSchedule, WorkStudent } from './workStudents'

/** What the teacher types for one student. Each student gets a new form, so nothing can carry over to the next. */
export class MarksForm {
  marks = ''
  remarks = ''
  /** Whether the school holds the work as unmarked, as far as this visit knows. */
  isUnmarked: boolean
  /** Whether the school has refused what was saved last. It is stored and goes on waiting. */
  isRefused = false

  constructor(
    readonly schedule: WorkSchedule,
    readonly student: WorkStudent,
  ) {
    this.isUnmarked = student.status === SUBMITTED_AND_NOT_MARKED
    this.discard()
  }

  get #stored() {
    const { marks, remarks } = this.student
    return { marks: marks && Number(marks).toFixed(2), remarks: ASCIIToString(remarks) }
  }

  /** Refused values are stored and go on waiting, but count as unsaved, so that the page is not left as if all were well. */
  get hasChanges(): boolean {
    return this.isRefused || this.marks !== this.#stored.marks || this.remarks !== this.#stored.remarks
  }

  /** Shows the stored values again. */
  discard(): void {
    Object.assign(this, this.#stored)
    this.isRefused = false
  }

  /** Stores and uploads the input. Rejects after a toast if it is invalid or cannot be stored, and then keeps it. */
  async save(): Promise<void> {
    const { marks, remarks, student, schedule } = this
    const { scheduleUserId, maximum } = student
    const [outcome] = await updateRemarks(schedule.kind, [{ scheduleUserId, marks, remarks, maximum }])
    Object.assign(student, { marks, remarks: StringToASCII(remarks), status: SUBMITTED_AND_MARKED, waits: outcome !== 'accepted' })
    this.discard()
    this.isRefused = outcome === 'refused'
    this.isUnmarked &&= this.isRefused
    if (outcome === 'waiting') await busyWithHeaderLocked(() => keepCopy(schedule.kind, schedule.id, scheduleUserId))
  }
}
