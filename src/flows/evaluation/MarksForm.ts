import { SUBMITTED_AND_MARKED } from '../../base/codes/submissionStates'
import { ASCIIToString, StringToASCII } from '../../base/text/text'
import { busyWithHeaderLocked } from '../../frame/lifecycle/busy'
import { updateRemarks } from '../marks/saveMarks'
import { keepCopy } from './storedCopies'
import type { WorkSchedule, WorkStudent } from './workStudents'

/** What the teacher types for one student. Each student gets a new form, so nothing can carry over to the next. */
export class MarksForm {
  marks = ''
  remarks = ''
  #isSaveRefused = false

  constructor(
    readonly schedule: WorkSchedule,
    readonly student: WorkStudent,
  ) {
    this.discard()
  }

  get #stored() {
    const { marks, remarks } = this.student
    return { marks: marks && Number(marks).toFixed(2), remarks: ASCIIToString(remarks) }
  }

  get #isAltered(): boolean {
    return this.marks !== this.#stored.marks || this.remarks !== this.#stored.remarks
  }

  /** Whether the school has refused the values shown. They are stored and go on waiting, unlike what is typed over them. */
  get isRefused(): boolean {
    return this.#isSaveRefused && this.student.waits && !this.#isAltered
  }

  /** Refused values count as unsaved, so that the page is not left as if all were well. */
  get hasChanges(): boolean {
    return this.isRefused || this.#isAltered
  }

  /** Shows the stored values again. */
  discard(): void {
    Object.assign(this, this.#stored)
    this.#isSaveRefused = false
  }

  /** Stores and uploads the input. Rejects after a toast if it is invalid or cannot be stored, and then keeps it. */
  async save(): Promise<void> {
    const { marks, remarks, student, schedule } = this
    const { scheduleUserId, maximum } = student
    const [outcome] = await updateRemarks(schedule.kind, [{ scheduleUserId, marks, remarks, maximum }])
    const waits = outcome !== 'accepted'
    const isUnmarked = student.isUnmarked && waits
    Object.assign(student, { marks, remarks: StringToASCII(remarks), status: SUBMITTED_AND_MARKED, waits, isUnmarked })
    this.discard()
    this.#isSaveRefused = outcome === 'refused'
    if (outcome === 'waiting') await busyWithHeaderLocked(() => keepCopy(schedule.kind, schedule.id, scheduleUserId))
  }
}
