/*
 * Runs the assign page: it keeps everything shown in one `state` object, redraws after each change
 * and turns the view's actions into loading, selecting and assigning. The page that opened it
 * fixes the mode, which decides the sections read, the list shown first and whether leaving needs
 * the network. On opening, the sections are read before a section is picked and its list loaded.
 * The chosen section is held both in `state` and in the store, so it should change only through
 * `keepSection`.
 */
import { store } from '../../../base/store/store'
import { emptyFields, restOfDay } from '../../../base/time/fieldTimes'
import { downloadAssignmentType, hasAssignmentTypes } from '../../../flows/assigning/assignmentTypes'
import { callAssignPTForClass, type PlacementSection } from '../../../flows/assigning/placementSections'
import { schoolNow } from '../../../flows/assigning/schoolNow'
import { isPrePrimary } from '../../../flows/chapters/chapterPicker'
import { getGroupUserDetails } from '../../../flows/students/sectionStudents'
import { toggleAllSelections, toggleSelection } from '../../../flows/students/students'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import {
  callAssignPTForIndividualAPI,
  type GroupKind,
  prePrimaryPlan,
  type Section,
  sectionsOfClass,
  sectionsOfPlan,
  storedGroups,
  storedStudents,
  taughtSections,
} from './AssignActivity.data'
import { type AssignActions, type AssignState, assignView } from './AssignActivity.view'
import {
  groupList,
  type ListKind,
  type Mode,
  placementSectionList,
  placementStudentList,
  quizSectionList,
  type RecipientList,
  scheduleIdOf,
  studentList,
} from './recipientLists'
import { isSharing, submitAssignment, workWord } from './submitAssignment'

/** The default start lies this far ahead, which leaves time to choose the recipients. */
const START_DELAY_MS = 120_000

const modeByOpener: Partial<Record<string, Mode>> = { LeaderboardQuiz: 'quiz', AssessmentsTests: 'placement' }
/**
 * Read once, when the module loads. An opener that is not listed, such as "LessonPlans", gives the
 * general mode.
 */
const mode = modeByOpener[store.get('previousPageName')] ?? 'general'

/**
 * There is no `list` yet, and the view offers "Assign" only once there is one.
 */
let state: AssignState = {
  mode,
  title: store.get('resName'),
  hasPeriod: !isSharing(),
  period: { start: emptyFields, end: emptyFields },
  roster: { students: [], groups: [] },
  groupKind: 'ClassTeacher',
}

/** The latest list of a placement test's sections, with their schedules. */
let placementSections: readonly PlacementSection[] = []

// The view is passed as a function because `actions` is declared further down and cannot be read
// at this point.
page('AssignActivity', { header: {}, view: () => assignView(state, actions), ready: onDeviceReady })

/**
 * Replaces `state` instead of altering it. A key left out keeps its value, so `hasFailed` stays
 * set until a later load resets it.
 */
function update(change: Partial<AssignState>): void {
  state = { ...state, ...change }
  draw(assignView(state, actions))
}

async function onDeviceReady(): Promise<void> {
  const current = store.get('ClassSectionId')
  // Must come before `populateSec`, which looks up the sections of `AssignClassId`.
  store.set('AssignClassId', store.get('ClassId'))
  store.set('AssignClassSectionId', current)
  store.set('redirectTo', 'AssignActivity')
  const sections = await populateSec()
  // These do not depend on each other and run together. Without a current section there is nothing
  // to request, and `isFetched` is false.
  const [now, isFetched] = await Promise.all([schoolNow(), current ? getGroupUserDetails(current) : false, loadAssignmentTypes()])
  update({ sections, period: restOfDay(now + START_DELAY_MS) })
  if (mode === 'quiz') return update({ list: quizSectionList(sections) })
  // The current section may not be among those offered, for instance when it lacks the plan. Then
  // the first one is taken.
  const section = sections.find(({ id }) => id === current) ?? sections[0]
  if (!section) return
  keepSection(section)
  // `isFetched` speaks for the current section only. For another one undefined is passed, which
  // makes the method request that section's students itself.
  await (mode === 'placement' ? showPlacementSections() : displayGroupAndStudents(section, section.id === current ? isFetched : undefined))
}

/** Skipped offline, where the request for the students already shows the toast. */
async function loadAssignmentTypes(): Promise<void> {
  if (!(await hasAssignmentTypes()) && (await networkCheck())) await downloadAssignmentType()
}

async function populateSec(): Promise<Section[]> {
  if (mode === 'quiz') return taughtSections()
  if (mode === 'placement') return sectionsOfClass(store.get('selectedClassId'))
  if (isPrePrimary()) {
    const planId = await prePrimaryPlan(store.get('ClassSectionIdDropDown') || store.get('ClassSectionId'), store.get('planClassId'))
    if (!planId) return []
    // Stored because the lookup below reads the plan from the store. In place of plan 1901, which
    // the section lacks, it may now find 1702.
    store.set('planClassId', planId)
  }
  return sectionsOfPlan(store.get('AssignClassId'), store.get('planClassId'))
}

function keepSection(section: Section): void {
  store.set('AssignClassSectionId', section.id)
  store.set('AssignClassId', section.classId)
  update({ section })
}

/** Shows a section's stored students at once, and then those that the school has. `isFetched` is the outcome of a request just made. */
async function displayGroupAndStudents(section: Section, isFetched?: boolean): Promise<void> {
  const [students, groups] = await Promise.all([storedStudents(section.id), storedGroups(section.id)])
  // Without stored students and before an answer nothing is drawn, since it is not yet known
  // whether the section is empty.
  if (students.length || isFetched !== undefined) {
    // Stored students outweigh a failed request, so the page stays usable offline. Only an empty
    // store together with a failure counts as failed.
    update({ roster: { students, groups }, hasFailed: !students.length && !isFetched })
    showRoster('students')
  }
  // The second pass reads the tables again, now filled by the request, and has an outcome, so it
  // makes no further request.
  if (isFetched === undefined) await displayGroupAndStudents(section, await getGroupUserDetails(section.id))
}

/** Without the section's students there is nobody to choose, neither alone nor in groups. */
function showRoster(kind: 'students' | 'groups', groupKind: GroupKind = 'ClassTeacher'): void {
  // The list is built anew from the roster, which drops earlier ticks. Without a `groupKind` the
  // class level groups are shown.
  const list = kind === 'students' ? studentList(state.roster) : groupList(state.roster, groupKind)
  update({ groupKind, list: state.hasFailed ? { ...list, choices: [] } : list })
}

/** Empties the list before it asks the school, so that a failure leaves nobody of another list or section to be assigned. */
async function fetchList(empty: RecipientList, load: () => Promise<RecipientList>): Promise<void> {
  update({ list: empty, hasFailed: false })
  try {
    update({ list: await load() })
  } catch (error) {
    update({ hasFailed: true })
    // Thrown on so that the failure is still reported. Here the list is only marked as
    // unavailable.
    throw error
  }
}

const showPlacementSections = () =>
  fetchList(placementSectionList([]), async () => {
    placementSections = await callAssignPTForClass()
    // Taken from the last listed section, and "0" if the list is empty.
    store.set('scheduleDetailId', scheduleIdOf(placementSections.at(-1)))
    return placementSectionList(placementSections)
  })

function showPlacementStudents(section: Section): Promise<void> {
  // Relies on the sections loaded at opening. In the tests VII-A finds 8501, while VII-B, which
  // has no schedule, gets "0".
  const scheduleId = scheduleIdOf(placementSections.find(({ sectionId }) => sectionId === section.sectionId))
  store.set('scheduleDetailId', scheduleId)
  return fetchList(placementStudentList([], section, scheduleId), async () =>
    placementStudentList(await callAssignPTForIndividualAPI(section, scheduleId), section, scheduleId),
  )
}

/** Every change of list begins with nothing selected. */
async function showList(kind: ListKind): Promise<void> {
  // Quiz sections have no branch, because that mode has no tabs to choose from.
  if (kind === 'students' || kind === 'groups') showRoster(kind)
  else if (kind === 'placementSections') await busy(showPlacementSections)
  else if (kind === 'placementStudents') await busy(async () => state.section && showPlacementStudents(state.section))
}

async function retry(): Promise<void> {
  const { list, section } = state
  if (!list || !section) return
  if (mode === 'placement') return showList(list.kind)
  // Loading the section leaves the students on show, so the kind read beforehand is shown again
  // afterwards. Otherwise a retry among the groups would end at the students.
  await displayGroupAndStudents(section)
  await showList(list.kind)
}

function chooseSection(section: Section): Promise<void> {
  keepSection(section)
  // In the placement mode the picker appears only beside the students, so a new section always
  // loads students there.
  return mode === 'placement' ? showPlacementStudents(section) : displayGroupAndStudents(section)
}

/**
 * The selection lives in the choices themselves. The list keeps its `kind` and its `recipients`,
 * so a tick never changes what an entry stands for.
 */
function changeChoices(change: (choices: RecipientList['choices']) => RecipientList['choices']): void {
  if (state.list) update({ list: { ...state.list, choices: change(state.list.choices) } })
}

/**
 * The steps depend on each other: if one throws, the success message and the return are skipped
 * and the selection stays on the page.
 */
async function assign(list: RecipientList): Promise<void> {
  await requireNetwork()
  await submitAssignment({ mode, section: state.section, period: state.period, list })
  CustomMessage(`${workWord(mode)} assigned successfully`)
  await goToDesiredPreviousPage()
}

async function cancel(): Promise<void> {
  // The lists of quizzes and assessments exist only online.
  if (mode !== 'general') await requireNetwork()
  await goToDesiredPreviousPage()
}

/**
 * `showList` is passed as it is, since it goes busy by itself where it has to load. Changes that
 * touch only `state` need no busy mark.
 */
const actions: AssignActions = {
  changePeriod: period => update({ period }),
  chooseSection: section => busy(() => chooseSection(section)),
  showList,
  showGroups: groupKind => showRoster('groups', groupKind),
  retry: () => busy(retry),
  toggle: id => changeChoices(choices => toggleSelection(choices, id)),
  toggleAll: () => changeChoices(toggleAllSelections),
  assign: list => busyWithHeaderLocked(() => assign(list)),
  cancel: () => busy(cancel),
}
