/*
 * Draws the grading page from its props alone: the dates of the work, the student's name, a card
 * for each rubric and the bar that saves or exits. It keeps no state. A tapped level goes out
 * through `choose`, and shows as chosen once the owner of the data draws again with a new
 * `chosen`.
 */
import { html, nothing } from 'lit-html'
import type { ChosenLevels, Rubric } from '../../../base/marks/rubrics'
import { workFacts } from '../../../ui/evaluation/workFacts'
import { saveAndExitBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { rubricCard } from '../../../ui/marks/rubricCard'
import { emptyState } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import './Rubrics.css'

interface Props {
  item: string
  studentName: string
  start: string
  end: string
  rubrics: readonly Rubric[] | 'loading' | 'unavailable'
  chosen: ChosenLevels
  choose(rubricId: string, levelId: string): unknown
  retry(): unknown
  save(): unknown
  exit(): unknown
}

export const rubricsView = (props: Props) =>
  subPage({
    title: 'Grades',
    subtitle: props.item,
    back: props.exit,
    content: html`
      <div class="rubrics">
        ${workFacts({ 'Start Date': props.start, 'End Date': props.end })}
        <h2>Student Name : ${props.studentName}</h2>
        ${rubricList(props)}
      </div>
      ${saveAndExitBar(props)}`,
  })

function rubricList({ rubrics, chosen, choose, retry }: Props) {
  // Both strings are dealt with first, so `rubrics` is an array from here on. An empty array is a
  // valid answer, so it gets a message without a retry.
  if (rubrics === 'loading') return nothing
  if (rubrics === 'unavailable') return unavailableList(retry)
  if (!rubrics.length) return emptyState({ picture: icon('checklist'), title: 'This work has no rubrics' })
  return rubrics.map(rubric =>
    rubricCard({ rubric, chosenId: chosen.get(rubric.id), descriptions: 'inline', choose: level => choose(rubric.id, level.id) }),
  )
}
