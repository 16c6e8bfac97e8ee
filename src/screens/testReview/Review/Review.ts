/*
 * Controls the Review page: it loads one student's attempt, draws it and saves the teacher's input
 * before any step that would lose it. The current AttemptReview, the position in the student list
 * and two status flags are kept at module level, and view turns them into the screen. Plain typing
 * goes through change, which applies it and draws again. Steps that may store something go through
 * withValidInput, which rejects on invalid input and so keeps the caller from moving on. While an
 * attempt loads there is no review, and those steps then do nothing.
 */
import { DOWNLOADED_TEST_REVIEW, ONLINE_TEST_REVIEW } from '../../../base/codes/submissionStates'
import { ShownFailure } from '../../../base/failure'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { refreshCopy } from '../../../flows/reports/reviewCopyState'
import { fetchReviewPackage } from '../../../flows/testReview/reviewPackage'
import { isAttemptDownloaded } from '../../../flows/testReview/reviewRows'
import { storedMedia } from '../../../flows/tests/storedQuestions'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { keepChoices } from '../../../frame/navigation/place'
import { guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { showAlert } from '../../../plugin/dialogs'
import { uploadStudents } from '../../../plugin/reviewUploader'
import { CustomMessage } from '../../../plugin/toast'
import { type Direction, NEXT } from '../../../ui/paging/previousAndNext'
import { listenForSwipes } from '../../../ui/paging/swipes'
import { AttemptReview, type Tab } from './AttemptReview'
import { getAllTheUsersInTestSc, loadAttempt, type Student } from './Review.data'
import { fieldIds, reviewView } from './Review.view'
import { goToPreviousPage, isPractice, isReviewInClass } from './reviewNavigation'
import { saveReview, updateEssayMarksToDB } from './reviewSaving'

let studentArray: readonly Student[] = []
let currentUserIndex = 0
let review: AttemptReview | undefined
let hasFailed = false
/** The attempt comes from a download that is behind, and that could not be replaced. */
let isOutdated = false
/**
 * Passed as a function, so it reads whichever review is current when it is called.
 */
const last = keepChoices(() => ({ tab: review?.currentTab, questionIndex: review?.questionIndex, essayIndex: review?.essayIndex }))

// A header would lead the teacher away from a class that runs on.
page('Review', { header: isReviewInClass() ? undefined : {}, view, ready: openReview })

async function openReview(): Promise<void> {
  store.set('redirectTo', 'Review')
  // The loading code reads this key and not ScheduleUserId, so it must be set before the first
  // load.
  store.set('TestScheduleUserId', store.get('ScheduleUserId'))
  // The guard and the swipes are set up before the first await. They can run without a review, so
  // they do no harm while the page is loading.
  guardInput()
  listenForSwipes(document.getElementById('mainpage') ?? document.body, moveQuestion)
  studentArray = await getAllTheUsersInTestSc(store.get('ScheduleId'))
  // A student who is not in the list, or an empty list, gives -1, which becomes 0. If the student
  // has several attempts, the last one in the list counts.
  currentUserIndex = Math.max(
    0,
    studentArray.findLastIndex(({ StudentID }) => StudentID === store.get('StudentIDForRev')),
  )
  if (studentArray[0]) store.set('TestName', ASCIIToString(studentArray[0].TestName))
  await FetchShowUsrTstRevDat()
  // The earlier position can be restored only after loading, since a new AttemptReview starts at
  // its first question. Without a kept tab the defaults stay. The essay goes through showEssay so
  // that the box gets its marks.
  const { tab, questionIndex = 0, essayIndex = 0 } = last
  if (!tab) return
  change(current => {
    current.currentTab = tab
    current.questionIndex = questionIndex
    current.showEssay(essayIndex)
  })
}

/** Covers the back arrow, header, menu and the closing of the tab. */
function guardInput(): void {
  guardUnsavedInput({
    question: 'Do you wish to save the Marks/Remarks entered?',
    hasChanges: () => review !== undefined && (review.areMarksChanged || review.areRemarksChanged),
    // The dialog has already asked, so saveReview is told not to ask again.
    save: () => withValidInput(current => saveReview(current, { isConfirmed: true, announcesSuccess: true })),
    discard: () => change(current => current.discard()),
  })
  // Marks that were stored at a change of question or tab have not been sent yet.
  addEventListener('pagehide', () => review?.isUploadDue && void uploadStudents([review.attempt.scheduleUserId]))
}

/** Shows the attempt that the keys name: from the device if it is downloaded and not behind, otherwise as the school has it now. */
async function FetchShowUsrTstRevDat(): Promise<void> {
  // The student before is finished. "Exit" works meanwhile, and must not save that review again, under the new name.
  review = undefined
  const scheduleId = store.get('ScheduleId')
  const scheduleUserId = store.get('TestScheduleUserId')
  try {
    const mode = (await isAttemptDownloaded(scheduleUserId)) ? DOWNLOADED_TEST_REVIEW : ONLINE_TEST_REVIEW
    const wanted = { studentId: store.get('StudentIDForRev'), assetId: store.get('AssetIdForRev'), scheduleUserId }
    const fetchAttempt = () => fetchReviewPackage(scheduleId, [wanted], mode)
    isOutdated = false
    hasFailed = false
    // An attempt that is not downloaded is fetched each time, and a failure ends the loading. For
    // a downloaded one refreshCopy decides whether to fetch; if it reports false, the old copy is
    // still shown, with a notice.
    if (mode === ONLINE_TEST_REVIEW) await fetchAttempt()
    else isOutdated = !(await refreshCopy('test', scheduleUserId, fetchAttempt))
    review = new AttemptReview(await loadAttempt({ scheduleId, scheduleUserId, mode }))
    store.set('RemarksForRev', review.attempt.result?.storedRemarks ?? '')
  } catch (failure) {
    hasFailed = true
    throw failure
  } finally {
    // Runs after success and failure alike, so the page shows either the new attempt or the
    // failure, and not the student before.
    showFromTop()
  }
}

function view() {
  return reviewView({
    testName: store.get('TestName'),
    studentName: ASCIIToString(store.get('StudFullNameForRev')),
    students: isPractice() ? undefined : { position: currentUserIndex, count: studentArray.length, move: LoadUserForReview },
    isHindi: store.get('SubjectName') === 'Hindi',
    review,
    isOutdated,
    hasFailed,
    media: storedMedia,
    chooseTab,
    moveQuestion,
    typeMarks: text => change(current => (current.marks = text)),
    typeRemarks: text => change(current => (current.remarks = text)),
    warn: CustomMessage,
    save: () => withValidInput(current => saveReview(current, { announcesSuccess: true })),
    exit,
    retry: () => busy(FetchShowUsrTstRevDat),
    back: goToPreviousPage,
  })
}

function change(apply: (current: AttemptReview) => unknown): void {
  if (review) apply(review)
  draw(view())
}

function showFromTop(): void {
  draw(view())
  scrollTo(0, 0)
}

/** Runs a step that may store the input, with the page locked. Invalid input is shown to the teacher instead, and rejects. */
async function withValidInput(step: (current: AttemptReview) => Promise<unknown>): Promise<void> {
  // Held in a constant, so the step works on the review that was checked, even if the module's
  // variable changes meanwhile.
  const current = review
  if (!current) return
  const { problem } = current
  if (problem) {
    // The tab with the faulty input is opened first, because its field is to get the focus after
    // the alert.
    change(() => (current.currentTab = problem.tab))
    await showAlert(problem.message)
    document.getElementById(problem.tab === 'Remarks' ? fieldIds.remarks : fieldIds.marks)?.focus()
    // Rejecting keeps LoadUserForReview and exit from going on to another student or page with
    // input that was not stored.
    throw new ShownFailure(problem.message)
  }
  // Draws even when the step fails, so that a mark stored before the failure is visible.
  await busyWithHeaderLocked(() => step(current).finally(() => draw(view())))
}

function chooseTab(tab: Tab): unknown {
  // Nothing is stored or refilled here, so a second tap on Evaluate keeps the typed mark.
  if (tab === 'Evaluate') return change(current => (current.currentTab = tab))
  return withValidInput(async current => {
    await updateEssayMarksToDB(current)
    // Refills the box from the stored mark: a declined "2" disappears, and a saved "1.5" becomes
    // "1.50".
    current.showEssay(current.essayIndex)
    current.currentTab = tab
  })
}

const neighbour = (index: number, direction: Direction) => index + (direction === NEXT ? 1 : -1)

/**
 * On the Remarks tab a swipe does nothing. The other two tabs count separately: one steps through
 * all questions, the other through the teacher-marked ones.
 */
function moveQuestion(direction: Direction): unknown {
  if (review?.currentTab === 'Review') return loadQuestion(review, direction)
  if (review?.currentTab === 'Evaluate') return loadEssayQuestionForEval(review, neighbour(review.essayIndex, direction))
}

function loadQuestion(current: AttemptReview, direction: Direction): void {
  navigateToQuestion(current, neighbour(current.questionIndex, direction))
}

function navigateToQuestion(current: AttemptReview, index: number): void {
  if (!current.attempt.questions[index]) return
  current.questionIndex = index
  showFromTop()
}

async function loadEssayQuestionForEval({ essays }: AttemptReview, index: number): Promise<void> {
  // Checked before saving, so a step beyond the first or last essay neither stores the mark nor
  // asks about it.
  if (!essays[index]) return
  await withValidInput(async current => {
    await updateEssayMarksToDB(current)
    current.showEssay(index)
    scrollTo(0, 0)
  })
}

/** Saves, then drops the input that the teacher has declined to save. */
const finishStudent = () =>
  withValidInput(async current => {
    await saveReview(current)
    current.discard()
  })

async function LoadUserForReview(direction: Direction): Promise<void> {
  const index = neighbour(currentUserIndex, direction)
  const student = studentArray[index]
  if (!student) return
  // Must come before the keys change, as the input still belongs to the student they name. If it
  // rejects, the position and the keys stay as they were.
  await finishStudent()
  currentUserIndex = index
  // `ScheduleUserId` too: the page opens with it after a visit to the profile or the settings.
  store.set('ScheduleUserId', student.ScheduleUserID)
  store.set('TestScheduleUserId', student.ScheduleUserID)
  store.set('StudentIDForRev', student.StudentID)
  store.set('StudFullNameForRev', student.UserFullName)
  store.set('RemarksForRev', student.Remarks)
  await busy(FetchShowUsrTstRevDat)
}

/**
 * While an attempt is loading, finishStudent returns at once, so the page can be left without
 * waiting for the request.
 */
async function exit(): Promise<void> {
  await finishStudent()
  await goToPreviousPage()
}
