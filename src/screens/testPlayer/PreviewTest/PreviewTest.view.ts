/*
 * Turns the state of a preview into its page: title, question card, optional hints and footer.
 * Data flows one way: the templates read the player, and taps call its methods, which change the
 * state and ask for a new draw. While no player exists, the footer still draws, with both steps
 * disabled and the exit at hand.
 */
import { html, nothing } from 'lit-html'
import { QUESTIONS_EMPTY } from '../../../base/text/messages'
import { labelledTitle, subPage } from '../../../ui/layout/subPage'
import { wayOut } from '../../../ui/layout/wayOut'
import { emptyState } from '../../../ui/notices/notice'
import { previousAndNext } from '../../../ui/paging/previousAndNext'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { Answering } from '../../../ui/questions/question'
import { hintPanel } from './hintPanel'
import type { TestQuestion } from './PreviewTest.data'
import { enabledSteps } from './questionFlow'
import type { TestPlayer } from './TestPlayer'
import '../../../ui/questions/questionPage.css'
import './PreviewTest.css'

/**
 * The two picked members go straight through to the question's own drawing.
 */
interface Props extends Pick<Answering, 'media' | 'refuse'> {
  testName: string
  /** Missing while the test loads, and after that has failed. */
  player?: TestPlayer
  hasFailed?: boolean
  back(): unknown
  exit(): unknown
  finish(): unknown
}

export const previewTestView = (props: Props) => html`
  <div class="question-page test-player">
    ${subPage({ title: labelledTitle('Test Name:', props.testName), back: props.back, content: content(props) })}
    ${footer(props)}
  </div>`

/**
 * The order of the checks matters: a failed load also lacks a player, and would otherwise leave
 * the page blank as if it were still loading.
 */
function content({ player, hasFailed, media, refuse }: Props) {
  if (hasFailed) return empty({ picture: emptyShelf, title: 'The test could not be loaded', text: 'Please exit and try again.' })
  if (!player) return nothing
  // `question` is a getter and undefined in an empty test, so it is read once and checked before
  // use.
  const { question, answer } = player
  if (!question) return empty({ picture: emptyShelf, title: QUESTIONS_EMPTY })
  return html`
    <section class="card question-card">
      ${progress(player.position + 1, player.test.questions.length)}
      ${question.draw({ answer, change: next => player.changeAnswer(next), refuse, media })}
    </section>
    ${player.test.settings.allowsHints ? hints(player, question, media) : nothing}`
}

const empty: typeof emptyState = notice => html`<div id="noTimeTableData">${emptyState(notice)}</div>`

/**
 * Takes the number counted from 1, so the bar is full at the last question. Position 4 of 20
 * questions arrives as 5 and gives 5 / 20 = 0.25.
 */
const progress = (number: number, count: number) => html`
  <header>
    <h2 aria-live="polite" aria-atomic="true">Question <span id="questionNo">${number}</span> of ${count}</h2>
    <span class="test-progress" style="--done: ${number / count}"></span>
  </header>`

/**
 * The spread supplies `count` and `isOpen`. The methods are wrapped in arrows because they need
 * the player as `this`.
 */
const hints = (player: TestPlayer, question: TestQuestion, media: Props['media']) =>
  hintPanel({ ...player.hints, texts: question.hints, media, toggle: () => player.toggleHints(), showNext: () => player.showNextHint() })

/** A preview is never finished, only left, so `Submitbutton` stays hidden. */
const footer = ({ player, exit, finish }: Props) => html`
  <footer>
    ${previousAndNext({
      ...enabledSteps(player?.visited ?? [], player?.position ?? 0),
      move: direction => player?.loadQuestion(direction),
      between: wayOut('Exit', exit, { id: 'ExitBtn' }),
    })}
    <button id="Submitbutton" hidden ?disabled=${!player?.mayFinish} @click=${finish}>Exit</button>
  </footer>`
