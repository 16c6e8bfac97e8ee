import { SUBMITTED_AND_REJECTED } from '../../base/codes/submissionStates'
import { marksWithdrawn } from '../../base/marks/rejection'
import { busy } from '../../frame/lifecycle/busy'
import { toastFailure } from '../../frame/lifecycle/failures'
import { refreshInBackground } from '../../frame/lifecycle/refreshInBackground'
import { confirmLeaving } from '../../frame/navigation/unsavedInput'
import { CustomMessage } from '../../plugin/toast'
import { redrawAfterTap } from '../../ui/marks/redrawAfterTap'
import { refreshSchedule } from '../reports/refreshSchedule'
import { isCopyBehind } from '../reports/reviewCopyState'
import { CopyAhead } from './CopyAhead'
import { MarksForm } from './MarksForm'
import { provideReviewCopy } from './reviewCopy'
import { deleteFetchedCopies } from './storedCopies'
import { hasHandedIn, loadWorkSchedule, storeStudentKeys, type WorkSchedule, type WorkStudent } from './workStudents'

/** Reads a student's work from the stored review copy; undefined if it holds none. */
export type ReadWork<Work> = (student: WorkStudent, scheduleId: string) => Promise<Work | undefined>

/** The student on the page. Each one gets a new review, so neither input nor work that arrives late can pass to another. */
interface StudentReview<Work> {
  form: MarksForm
  /** When the student had handed in, as far as the page knew when it loaded the work. */
  submitted: string
  work: { value: Work } | 'loading' | 'empty' | 'unavailable'
  /** The work comes from a download that is behind, and that could not be replaced. */
  isOutdated: boolean
}

/** Shows the students of a schedule who have handed in, one at a time. */
export class ScheduleReview<Work> {
  shown: StudentReview<Work> | undefined
  readonly students: readonly WorkStudent[]
  private readonly ahead = new CopyAhead()

  constructor(
    readonly schedule: WorkSchedule,
    private readonly readWork: ReadWork<Work>,
    private readonly redraw: () => void,
  ) {
    this.students = schedule.students.filter(student => hasHandedIn(schedule.kind, student))
    addEventListener('pagehide', () => this.ahead.drop())
  }

  /** Shows a student, loads the work, and then begins to fetch that of the next one. */
  async show(student: WorkStudent): Promise<void> {
    const { schedule, students } = this
    const shown: StudentReview<Work> = {
      form: new MarksForm(schedule, student),
      submitted: student.submitted,
      work: 'loading',
      isOutdated: false,
    }
    this.shown = shown
    this.storeKeys()
    this.redraw()
    try {
      shown.isOutdated = !(await provideReviewCopy(schedule, student, this.ahead))
      const value = await this.readWork(student, schedule.id)
      shown.work = value === undefined ? 'empty' : { value }
      this.ahead.fetch(schedule, students[students.indexOf(student) + 1])
    } catch (error) {
      shown.work = 'unavailable'
      toastFailure(error)
    }
    await this.renewWork()
    this.redraw()
  }

  /** Replaces the work on the page if the student has handed in again since it was loaded, unless she is typing marks for it. */
  private async renewWork(): Promise<void> {
    const { shown, schedule } = this
    // While it loads, `show` goes on to ask this in the end.
    if (!shown || shown.work === 'loading' || shown.submitted === shown.form.student.submitted) return
    const { student } = shown.form
    if (!(await isCopyBehind(schedule.kind, student.scheduleUserId)) || this.shown !== shown) return
    if (shown.form.hasChanges) shown.isOutdated = true
    else await busy(() => this.show(student))
  }

  /** Moves to another student, once unsaved input is saved or discarded. */
  async LoadUserForReview(student: WorkStudent | undefined): Promise<void> {
    if (!student) return void CustomMessage('No more users')
    await confirmLeaving()
    await this.show(student)
  }

  async save(): Promise<void> {
    await this.shown?.form.save().finally(this.redraw)
    await this.refresh()
    this.storeKeys()
  }

  /** Points the stored keys at the student who is shown by now. */
  storeKeys(): void {
    if (this.shown) storeStudentKeys(this.schedule, this.shown.form.student)
  }

  /** Reads the students' rows again: the device also sends marks by itself, and a report may have come. What is typed stays. */
  async refresh(): Promise<void> {
    const stored = await loadWorkSchedule(this.schedule.kind)
    const rows = new Map(stored.students.map(student => [student.scheduleUserId, student]))
    for (const student of this.students) Object.assign(student, rows.get(student.scheduleUserId))
    this.dropInputForRejectedWork()
    await this.renewWork()
    redrawAfterTap(this.redraw)
  }

  /** What is typed for work that was sent back would count for the student's next hand-in. */
  private dropInputForRejectedWork(): void {
    const form = this.shown?.form
    if (form?.student.status !== SUBMITTED_AND_REJECTED) return
    if (form.hasChanges) CustomMessage(marksWithdrawn(form.student.name))
    form.discard()
    // At once, because the teacher may have just tapped the marks field.
    this.redraw()
  }

  /** Fetches the report: the school may have other marks by now, or newer work, whatever is stored. */
  fetchReport(): void {
    const { kind, id } = this.schedule
    refreshInBackground(async () => {
      if (await refreshSchedule(kind, id, { isInBackground: true })) await this.refresh()
    })
  }

  /** Deletes all work that is not downloaded. */
  async close(): Promise<void> {
    // Not awaited, because it may have to wait for the school.
    void this.ahead.drop()
    // A failed clean-up must not hold the teacher on the page; the next visit repeats it.
    await deleteFetchedCopies(this.schedule.kind, this.schedule.id).catch(toastFailure)
  }
}
