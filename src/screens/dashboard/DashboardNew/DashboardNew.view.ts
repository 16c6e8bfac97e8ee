/*
 * Turns the dashboard's state into one lit-html template and keeps no state itself. The caller
 * passes the whole state at every change, and taps go back through the actions it hands in, which
 * end in another drawing. The greeting and the web app button also read the store while drawing,
 * so a change to those keys shows only at the next drawing. Without tiles, a notice takes their
 * place and says what the teacher can do next.
 */
import { html, nothing } from 'lit-html'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import type { ClassSection } from '../../../flows/classes/classes'
import { selector } from '../../../ui/forms/selector'
import { type Tile, tileList } from '../../../ui/lists/tile'
import { type WaitingMarks, waitingMarksButton } from '../../../ui/marks/waitingMarksButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf, subjectCover, themeLook } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import type { SubjectOnDevice, Theme } from './DashboardNew.data'
import './DashboardNew.css'

export interface Dashboard {
  classes: readonly ClassSection[]
  /**
   * Undefined leaves out the class bar, and only then can the notice offer to set up a class.
   */
  selected: ClassSection | undefined
  /** Some class of the teacher is not on the device yet. */
  isSetUpPending: boolean
  // One of the two is empty: pre-school classes have themes instead of subjects.
  subjects: readonly SubjectOnDevice[]
  themes: readonly Theme[]
  /**
   * Starts as false and is set from the school's reply, which arrives after the tiles are drawn.
   */
  hasSurvey: boolean
  /** No classes or tiles show until a synchronisation has succeeded. */
  isSyncOverdue: boolean
}

/**
 * The results are unknown because the view ignores them: handlers may return promises, but no
 * drawing waits for one.
 */
export interface Actions {
  chooseClass(section: ClassSection): unknown
  openSubject(subject: SubjectOnDevice): unknown
  openTheme(theme: Theme): unknown
  manageAssignments(): unknown
  switchClass(): unknown
  openTeacherWebApp(): unknown
  survey(): unknown
  synchronise(): unknown
}

/** The classes that the external web app supports. */
const WEB_APP_CLASSES = ['VI', 'VII', 'VIII']

/**
 * The name must match a listed class exactly: 'VII' passes, while 'VII-B' or 'vii' does not.
 */
const hasWebApp = (className: string) => store.get('NUX_URL') !== '' && WEB_APP_CLASSES.includes(className)

export function dashboardView(dashboard: Dashboard, waitingMarks: WaitingMarks, actions: Actions) {
  const { selected, subjects, themes, hasSurvey } = dashboard
  const className = selected?.className ?? ''
  // Both lists can be joined without a check because one of them is empty. Tiles win over the
  // notices, so isSyncOverdue hides nothing by itself: it takes effect only while both lists are
  // empty.
  const tiles = [
    ...subjects.map(subject => subjectTile(subject, className, actions)),
    ...themes.map(theme => themeTile(theme, className, actions)),
  ]
  return html`
    <div class="dashboard">
      <h1><span>${store.get('isFirstTimeLogIn') === 'true' ? 'Welcome, ' : 'Welcome Back, '}</span>${store.get('UserFullName')}</h1>
      ${waitingMarksButton(waitingMarks)}
      ${selected ? classBar(dashboard, selected, actions) : nothing}
      ${tiles.length ? tileList(tiles) : withoutTiles(dashboard, actions)}
      ${hasSurvey ? html`<button class="survey" @click=${actions.survey}>${icon('speech')}Survey</button>` : nothing}
    </div>`
}

/**
 * Takes the selected class as its own argument because the caller has already ruled out undefined.
 * Switch Class appears here only while some class is still to be set up.
 */
const classBar = ({ classes, isSetUpPending }: Dashboard, selected: ClassSection, actions: Actions) => html`
  <div class="class-bar">
    ${selector({ label: 'Class', items: classes, selected, nameOf: section => `Class ${section.name}`, choose: actions.chooseClass })}
    <button @click=${actions.manageAssignments}>${icon('checklist')}Manage Assignment</button>
    ${isSetUpPending ? html`<button @click=${actions.switchClass}>${icon('download')}Switch Class</button>` : nothing}
    ${hasWebApp(selected.className) ? html`<button @click=${actions.openTeacherWebApp}>${icon('globe')}Teacher web app</button>` : nothing}
  </div>`

const subjectTile = (subject: SubjectOnDevice, className: string, { openSubject }: Actions): Tile => ({
  title: subject.name,
  colour: subject.colour,
  picture: subjectCover(subject.name, className),
  counts: subject.counts,
  // Passes the subject itself, because the action stores its id, name and plan id for the next
  // page.
  open: () => openSubject(subject),
})

/**
 * The stored name is converted for display only. The look is found by the unconverted name, so
 * converting it earlier could miss the picture and colour.
 */
const themeTile = (theme: Theme, className: string, { openTheme }: Actions): Tile => ({
  title: ASCIIToString(theme.name),
  secondTitle: ASCIIToString(theme.languageName),
  ...themeLook(theme.name, className),
  counts: theme.counts,
  open: () => openTheme(theme),
})

/**
 * An overdue synchronisation is checked first, because the empty lists then say nothing about what
 * the teacher teaches. Setting up is offered only with no class selected: a selected class without
 * subjects leads to the other notice, even if isSetUpPending is true, since its class bar already
 * has the Switch Class button.
 */
const withoutTiles = ({ isSyncOverdue, selected, isSetUpPending }: Dashboard, actions: Actions) =>
  isSyncOverdue ? syncOverdue(actions) : nothingToTeach(!selected && isSetUpPending, actions)

const syncOverdue = ({ synchronise }: Actions) =>
  emptyState({
    picture: emptyShelf,
    title: 'Time to sync',
    text: 'Your classes are back as soon as the app has synced with your school. Everything you entered is kept.',
    actions: { Sync: synchronise },
  })

const nothingToTeach = (canSetUp: boolean, { switchClass, synchronise }: Actions) =>
  canSetUp
    ? emptyState({
        picture: emptyShelf,
        title: 'Your classes are waiting',
        text: 'Set up a class, and its subjects are here at every start, without a network too.',
        actions: { 'Switch Class': switchClass },
      })
    : emptyState({
        picture: emptyShelf,
        title: 'You are not tagged to any subjects !',
        text: 'Your school decides which subjects you teach. Once it has, a synchronisation brings them here.',
        actions: { Sync: synchronise },
      })
