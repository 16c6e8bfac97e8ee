import { SUBMITTED_AND_REJECTED } from '../../base/codes/submissionStates'
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { toastFailure } from '../../frame/lifecycle/failures'
import { draw, page } from '../../frame/lifecycle/page'
import { redirect, returnTo } from '../../frame/navigation/navigation'
import { keepChoices } from '../../frame/navigation/place'
import { confirmLeaving, guardUnsavedInput } from '../../frame/navigation/unsavedInput'
import { showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import { type EvaluatedStudent, type EvaluationTab, evaluationView } from '../../ui/evaluation/evaluationView'
import { redrawAfterTap } from '../../ui/marks/redrawAfterTap'
import { refreshSchedule } from '../reports/refreshSchedule'
import { isCopyBehind } from '../reports/reviewCopyState'
import { enableDisableUserNavigationLinks } from '../students/students'
import { CopyAhead } from './CopyAhead'
import { MarksForm } from './MarksForm'
import { provideReviewCopy } from './reviewCopy'
import { deleteFetchedCopies } from './storedCopies'
import {
  hasHandedIn,
  loadWorkSchedule,
  storeStudentKeys,
  type WorkKind,
  type WorkSchedule,
  type WorkStudent,
  workDate,
  workKinds,
} from './workStudents'

interface EvaluationPage<Work> {
  kind: WorkKind
  /** Reads a student's work from the stored review copy; undefined if it holds none. */
  readWork(student: WorkStudent, scheduleId: string): Promise<Work | undefined>
  workView(work: Work, redraw: () => void): unknown
  /** Adds the tab "History". */
  historyView?(work: Work): unknown
  /** Adds the button "Reject". Resolves with the student's changed values, or with none if the teacher cancels. */
  reject?(form: MarksForm): Promise<Partial<WorkStudent> | undefined>
  /** Asked at an exit without unsaved input. */
  confirmExit?(): Promise<boolean>
}

const same =
  ({ scheduleUserId }: WorkStudent) =>
  (other: WorkStudent) =>
    other.scheduleUserId === scheduleUserId

/** Declares a page on which the teacher steps through the students who handed in, and marks their work. */
export function evaluationPage<Work>(name: PageName, options: EvaluationPage<Work>): void {
  const { kind, readWork, workView, historyView, reject, confirmExit } = options
  const ahead = new CopyAhead()
  let students: WorkStudent[] = []
  let form: MarksForm | undefined
  let work: { value: Work } | 'loading' | 'empty' | 'unavailable' = 'loading'
  /** The work comes from a download that is behind, and that could not be replaced. */
  let isOutdated = false
  const last = keepChoices(() => ({ tab }))
  let tab: EvaluationTab = last.tab ?? 'Evaluate'

  const view = () =>
    evaluationView({
      label: workKinds[kind].scType,
      title: form?.schedule.name ?? store.get('AssetName'),
      student: form && studentView(form),
      work: typeof work === 'string' ? work : { content: tab === 'History' ? historyView?.(work.value) : workView(work.value, redraw) },
      isOutdated,
      tab,
      chooseTab: chosen =>
        change(() => {
          tab = chosen
        }),
      exit: () => busy(exit),
    })

  function studentView(shown: MarksForm): EvaluatedStudent {
    const { schedule, student, marks, remarks } = shown
    const isRejected = student.status === SUBMITTED_AND_REJECTED
    const position = students.indexOf(student)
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
      move: step => busy(() => LoadUserForReview(schedule, students[position + step])),
      retry: () => busy(() => showStudent(schedule, student)),
      form: isRejected
        ? undefined
        : {
            marks,
            remarks,
            type: input => change(() => shown.type(input)),
            onProblem: CustomMessage,
            save,
            grade: student.isGradable ? () => busy(() => redirect('Rubrics')) : undefined,
            reject: reject && student.isUnmarked ? () => rejectStudent(shown) : undefined,
          },
    }
  }

  const redraw = () => draw(view())

  function change(update: () => unknown): void {
    update()
    redraw()
  }

  async function showStudent(schedule: WorkSchedule, student: WorkStudent): Promise<void> {
    form = new MarksForm(schedule, student)
    work = 'loading'
    isOutdated = false
    if (tab === 'Remarks' && student.status === SUBMITTED_AND_REJECTED) tab = 'Evaluate'
    storeStudentKeys(schedule, student)
    redraw()
    try {
      isOutdated = !(await provideReviewCopy(schedule, student, ahead))
      const value = await readWork(student, schedule.id)
      work = value === undefined ? 'empty' : { value }
      ahead.fetch(schedule, students[students.indexOf(student) + 1])
    } catch (error) {
      work = 'unavailable'
      toastFailure(error)
    }
    redraw()
  }

  async function LoadUserForReview(schedule: WorkSchedule, student: WorkStudent | undefined): Promise<void> {
    if (!student) return void CustomMessage('No more users')
    await confirmLeaving()
    await showStudent(schedule, student)
  }

  async function save(): Promise<void> {
    if (!form) return
    await form.save().finally(redraw)
    await refreshStudents()
    storeStudentKeys(form.schedule, form.student)
  }

  /** Reads the students' rows again: the device also sends marks by itself, and a report may have come. What is typed stays. */
  async function refreshStudents(): Promise<void> {
    const stored = await loadWorkSchedule(kind)
    for (const student of students) Object.assign(student, stored.students.find(same(student)))
    redrawAfterTap(redraw)
  }

  /** The school may have other marks by now, or newer work, whatever is stored. */
  async function showReport(shown: MarksForm): Promise<void> {
    if (!(await networkCheck()) || !(await refreshSchedule(kind, shown.schedule.id, { isInBackground: true }))) return
    const seen = shown.student.submitted
    await refreshStudents()
    if (shown.student.submitted === seen || !(await isCopyBehind(kind, shown.student.scheduleUserId)) || form !== shown) return
    if (!shown.hasChanges) return busy(() => showStudent(shown.schedule, shown.student))
    isOutdated = true
    redrawAfterTap(redraw)
  }

  async function rejectStudent(shown: MarksForm): Promise<void> {
    await confirmLeaving()
    const changes = shown.student.isUnmarked && (await reject?.(shown))
    if (!changes) return
    Object.assign(shown.student, changes)
    shown.discard()
    storeStudentKeys(shown.schedule, shown.student)
    if (tab === 'Remarks') tab = 'Evaluate'
    redraw()
  }

  async function exit(): Promise<void> {
    if (form?.hasChanges) await confirmLeaving()
    else if (form && confirmExit && !(await confirmExit())) return
    // Not awaited, because it may have to wait for the school.
    void ahead.drop()
    // A failed clean-up must not hold the teacher on the page; the next visit repeats it.
    if (form) await deleteFetchedCopies(kind, form.schedule.id).catch(toastFailure)
    store.set('testAction', 'evaluate')
    await returnTo(workKinds[kind].listPage)
  }

  guardUnsavedInput({
    question: 'Do you wish to save the Marks/Remarks entered?',
    hasChanges: () => form?.hasChanges ?? false,
    hasRefusedValues: () => form?.isRefused ?? false,
    save,
    discard: () => change(() => form?.discard()),
  })

  addEventListener('pagehide', () => ahead.drop())

  page(name, {
    header: {},
    view,
    async ready() {
      const schedule = await loadWorkSchedule(kind)
      students = schedule.students.filter(student => hasHandedIn(kind, student))
      const first = students.find(({ scheduleUserId }) => scheduleUserId === store.get('ScheduleUserId')) ?? students[0]
      if (first) {
        await showStudent(schedule, first)
        // Not awaited: on a bad line the teacher can mark meanwhile.
        if (form) void showReport(form)
        return
      }
      change(() => {
        work = 'empty'
      })
      await showAlert(workKinds[kind].nobodyHandedIn)
    },
    on: { reviewUploadEnded: refreshStudents },
  })
}
