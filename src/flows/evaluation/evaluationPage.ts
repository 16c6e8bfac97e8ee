/*
 * Connects a `ScheduleReview`, which holds the students and the one being shown, to the page's
 * view. Opening loads the schedule, creates the review and shows a first student; from then on
 * handlers change the review, its form or the tab, and a redraw builds the whole view anew from
 * them. `review` and `tab` are the state that all the inner functions share. `review` is undefined
 * until the schedule has loaded, so code that may run earlier has to allow for that.
 */
import { SUBMITTED_AND_REJECTED } from '../../base/codes/submissionStates'
import { ALREADY_MARKED } from '../../base/marks/rejection'
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { draw, page } from '../../frame/lifecycle/page'
import { redirect, returnTo } from '../../frame/navigation/navigation'
import { keepChoices } from '../../frame/navigation/place'
import { confirmLeaving, guardUnsavedInput } from '../../frame/navigation/unsavedInput'
import { showAlert } from '../../plugin/dialogs'
import { holdStudent } from '../../plugin/reviewUploader'
import { CustomMessage, toastedFailure } from '../../plugin/toast'
import { type EvaluatedStudent, type EvaluationTab, evaluationView } from '../../ui/evaluation/evaluationView'
import { enableDisableUserNavigationLinks } from '../students/students'
import type { MarksForm } from './MarksForm'
import { type ReadWork, ScheduleReview } from './ScheduleReview'
import { loadWorkSchedule, type WorkKind, workDate, workKinds } from './workStudents'

interface EvaluationPage<Work> {
  kind: WorkKind
  readWork: ReadWork<Work>
  /**
   * Gets `redraw` so that a view with state of its own can have the page drawn again.
   */
  workView(work: Work, redraw: () => void): unknown
  /** Adds the tab "History". */
  historyView?(work: Work): unknown
  /** Adds the button "Reject". Sends the work back, unless the teacher cancels. */
  reject?(form: MarksForm): Promise<void>
  /** Asked at an exit without unsaved input. */
  confirmExit?(): Promise<boolean>
}

/** Declares a page on which the teacher steps through the students who handed in, and marks their work. */
export function evaluationPage<Work>(name: PageName, options: EvaluationPage<Work>): void {
  const { kind, readWork, workView, historyView, reject, confirmExit } = options
  let review: ScheduleReview<Work> | undefined
  // The callback names `tab` inside its own initialiser, so it may run only after this statement;
  // an earlier call would throw.
  let tab: EvaluationTab = keepChoices(() => ({ tab })).tab ?? 'Evaluate'
  // Looked up at each call, because the shown form changes with the student.
  const currentForm = () => review?.shown?.form

  page(name, { header: {}, view, ready: openReview, on: { reviewUploadEnded: async () => review?.refresh() } })

  guardUnsavedInput({
    question: 'Do you wish to save the Marks/Remarks entered?',
    hasChanges: () => currentForm()?.hasChanges ?? false,
    hasRefusedValues: () => currentForm()?.isRefused ?? false,
    // While the teacher was asked, a report may have told that the work was sent back.
    save: async () => (currentForm()?.hasChanges ? review?.save() : undefined),
    discard: () => change(() => currentForm()?.discard()),
  })

  async function openReview(): Promise<void> {
    review = new ScheduleReview(await loadWorkSchedule(kind), readWork, redraw)
    const { students } = review
    // Opens at the student whose id is in the store if that student is in the list, otherwise at
    // the first. Only an empty list leaves `first` undefined.
    const first = students.find(({ scheduleUserId }) => scheduleUserId === store.get('ScheduleUserId')) ?? students[0]
    if (!first) {
      redraw()
      return showAlert(workKinds[kind].nobodyHandedIn)
    }
    await review.show(first)
    review.fetchReport()
  }

  function view() {
    // The defaults cover the time when nothing is shown: "loading" before the review exists,
    // "empty" once it exists without a student.
    const { work = review ? 'empty' : 'loading', isOutdated = false } = review?.shown ?? {}
    return evaluationView({
      label: workKinds[kind].scType,
      title: review?.schedule.name ?? store.get('AssetName'),
      student: review?.shown && studentView(review, review.shown.form),
      work: typeof work === 'string' ? work : { content: tab === 'History' ? historyView?.(work.value) : workView(work.value, redraw) },
      isOutdated,
      tab,
      chooseTab: chosen => change(() => (tab = chosen)),
      exit: () => busy(exit),
    })
  }

  function studentView(review: ScheduleReview<Work>, form: MarksForm): EvaluatedStudent {
    const { schedule, students } = review
    const { student } = form
    // Counts from 0 and is found by object identity, so the form must hold the same object as the
    // list. From position 2, a step of -1 opens `students[1]`.
    const position = students.indexOf(student)
    // A student's extended end takes precedence over the schedule's. Work that was sent back gets
    // no form, so no marks can be entered for it.
    return {
      name: student.name,
      position,
      count: students.length,
      ...enableDisableUserNavigationLinks(position, students.length),
      start: workDate(schedule.start),
      end: workDate(student.extendedEnd || schedule.end),
      submitted: workDate(student.submitted, workKinds[kind].submissionFormat),
      maximum: student.maximum,
      hasHistory: historyView !== undefined,
      move: step => busy(() => review.LoadUserForReview(students[position + step])),
      retry: () => busy(() => review.show(student)),
      form:
        student.status === SUBMITTED_AND_REJECTED
          ? undefined
          : {
              ...form.input,
              type: input => change(() => form.type(input)),
              onProblem: CustomMessage,
              save: () => review.save(),
              grade: student.isGradable ? () => busy(() => redirect('Rubrics')) : undefined,
              reject: reject && student.isUnmarked ? () => rejectStudent(review, form) : undefined,
            },
    }
  }

  function redraw(): void {
    // Rejected work has no such tab, even if a colleague rejects it while the teacher is there.
    if (tab === 'Remarks' && currentForm()?.student.status === SUBMITTED_AND_REJECTED) tab = 'Evaluate'
    draw(view())
  }

  // The update comes first because `view` reads the state as it is when called. A promise from the
  // update is not awaited.
  function change(update: () => unknown): void {
    update()
    redraw()
  }

  /** Nothing of the student goes out until the outcome is known: marks must not get there first, nor after a rejection. */
  async function rejectStudent(review: ScheduleReview<Work>, form: MarksForm): Promise<void> {
    const { student } = form
    // Taken outside the `try`: if holding fails, there is nothing to release.
    const release = await busy(() => holdStudent(student.scheduleUserId))
    try {
      // The button was drawn from an earlier state, so marks may have arrived since. Checking
      // before `confirmLeaving` spares the teacher a question about work that can no longer be
      // rejected.
      await review.refresh()
      if (!student.isUnmarked) throw toastedFailure(ALREADY_MARKED)
      await confirmLeaving()
      await reject?.(form)
    } catch (error) {
      // Every failure above, including the one for marked work, leads to a new report before it is
      // passed on.
      review.fetchReport()
      throw error
    } finally {
      // Runs after success and failure alike, so that the student does not stay held.
      release()
      await review.refresh()
      review.storeKeys()
    }
  }

  async function exit(): Promise<void> {
    const form = currentForm()
    // At most one question is asked: unsaved input goes through the guard, and `confirmExit` is
    // asked only without it. If it answers false, the review stays open.
    if (form?.hasChanges) await confirmLeaving()
    else if (form && confirmExit && !(await confirmExit())) return
    await review?.close()
    store.set('testAction', 'evaluate')
    await returnTo(workKinds[kind].listPage)
  }
}
