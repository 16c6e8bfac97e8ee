import { html, nothing } from 'lit-html'
import { appendZeroIfSingleDigit } from '../../../base/text/text'
import { formatDate } from '../../../base/time/dates'
import { subPage } from '../../../ui/layout/subPage'
import { refreshable } from '../../../ui/lists/pullToRefresh'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import { cardList, type ResourceCard } from '../../../ui/resources/resourceCard'
import type { Quiz } from './LeaderboardQuiz.data'
import './LeaderboardQuiz.css'

export type QuizList = 'loading' | 'unavailable' | readonly Quiz[]

interface Props {
  quizzes: QuizList
  assign(quiz: Quiz): unknown
  openReport(quiz: Quiz): unknown
  close(): unknown
  retry(): unknown
  refresh(): Promise<unknown>
}

export const leaderboardQuizView = (props: Props) =>
  refreshable({
    refresh: props.refresh,
    content: subPage({
      title: 'Leaderboard Quiz',
      close: props.close,
      content: quizList(props),
    }),
  })

function quizList(props: Props) {
  const { quizzes, retry } = props
  if (quizzes === 'loading') return nothing
  if (quizzes === 'unavailable') return unavailableList(retry)
  if (!quizzes.length)
    return emptyState({ picture: icon('trophy'), title: 'No quizzes yet', text: 'Quizzes that you write will appear here.' })
  return html`<div class="quizzes">${legend}${cardList(quizzes.map(quiz => quizCard(quiz, props)))}</div>`
}

const ASSIGNED = { label: 'Assigned', tone: 'good' } as const
const NOT_ASSIGNED = { label: 'Not Assigned', tone: 'warning' } as const

const legend = html`
  <p class="legend">Status ${[ASSIGNED, NOT_ASSIGNED].map(({ label, tone }) => html`<span data-tone=${tone}>${label}</span>`)}</p>`

const quizCard = (quiz: Quiz, { assign, openReport }: Props): ResourceCard => ({
  title: quiz.name,
  caption: quiz.subject,
  icon: 'images/Tests.png',
  status: quiz.isAssigned ? ASSIGNED : NOT_ASSIGNED,
  details: [
    `Total Questions: ${quiz.questionCount}`,
    `Total ${quiz.reward.type}: ${quiz.reward.amount}`,
    `Duration: ${durationText(quiz.minutes)}`,
    `Schedule: ${periodText(quiz.period)}`,
    `Class: ${quiz.classes || 'NA'}`,
  ],
  buttons: [
    quiz.isAssigned
      ? { label: 'Report', icon: 'chart', run: () => openReport(quiz) }
      : { label: 'Assign', icon: 'send', run: () => assign(quiz) },
  ],
})

const durationText = (minutes: number | undefined) =>
  minutes === undefined ? 'NA' : [Math.floor(minutes / 60), minutes % 60].map(appendZeroIfSingleDigit).join(':')

const periodText = (period: Quiz['period']) =>
  period ? `${formatDate(period.start, 'dd-NNN-yyyy hh:mm a')} - ${formatDate(period.end, 'hh:mm a')}` : 'NA'
