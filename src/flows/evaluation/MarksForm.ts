import { SUBMITTED_AND_MARKED } from '../../base/codes/submissionStates'
import { textsOf, typedValues, type ValueTexts, valueNames } from '../../base/marks/typedValues'
import { busyWithHeaderLocked } from '../../frame/lifecycle/busy'
import { updateRemarks } from '../marks/saveMarks'
import { keepCopy } from './storedCopies'
import type { WorkSchedule, WorkStudent } from './workStudents'

/** What the teacher types for one student. Each student gets a new form, so nothing can carry over to the next. */
export class MarksForm {
  /** Only what differs from the stored values, which may change meanwhile. */
  #typed: Partial<ValueTexts> = {}
  #isSaveRefused = false

  constructor(
    readonly schedule: WorkSchedule,
    readonly student: WorkStudent,
  ) {}

  get #stored(): ValueTexts {
    return textsOf(value => typedValues[value].toInput(this.student[value]))
  }

  /** The texts of the fields. */
  get input(): ValueTexts {
    return { ...this.#stored, ...this.#typed }
  }

  type(input: Partial<ValueTexts>): void {
    const typed = { ...this.#typed, ...input }
    for (const value of valueNames) if (typed[value] === this.#stored[value]) delete typed[value]
    this.#typed = typed
  }

  get #isAltered(): boolean {
    return Object.keys(this.#typed).length > 0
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
    this.#typed = {}
    this.#isSaveRefused = false
  }

  /** Stores and uploads the input. Rejects after a toast if it is invalid or cannot be stored, and then keeps it. */
  async save(): Promise<void> {
    const { student, schedule } = this
    const { scheduleUserId, maximum } = student
    // Work cannot be saved without marks, whether they were deleted or never given.
    const typed = { ...this.#typed, ...(this.input.marks === '' && { marks: '' }) }
    const [outcome] = await updateRemarks(schedule.kind, [{ ...typed, scheduleUserId, maximum }])
    const waits = outcome !== 'accepted'
    const isUnmarked = student.isUnmarked && waits
    const stored = textsOf(value => typedValues[value].toStored(this.input[value]))
    Object.assign(student, { ...stored, status: SUBMITTED_AND_MARKED, waits, isUnmarked })
    this.discard()
    this.#isSaveRefused = outcome === 'refused'
    if (outcome === 'waiting') await busyWithHeaderLocked(() => keepCopy(schedule.kind, schedule.id, scheduleUserId))
  }
}
