/*
 * Builds the templates for the body of the class page: a quiz, a period with its resources, or the
 * notice that there is no period. They keep no state, so the open stage, the content and the
 * callbacks come in as props with each drawing. Within a period, contentView goes from loading to
 * offline to empty, and only then chooses between a plain list and a list by stage.
 */
import { html, nothing } from 'lit-html'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import type { SlotPeriod } from '../../../flows/liveClass/periodSelection'
import { type ResourceRow, resourceRows } from '../../../ui/lessons/resourceRows'
import { stageArea } from '../../../ui/lessons/stageArea'
import { stageText } from '../../../ui/lessons/stageText'
import { type PeriodMark, statusDot } from '../../../ui/lists/statusDot'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import type { PeriodContent } from './periodContent'
import './TeachingConectResoursceSharing.css'

interface Props {
  period: SlotPeriod
  mark: PeriodMark
  hasPrevious: boolean
  hasNext: boolean
  /**
   * -1 goes to the previous period and 1 to the next. The buttons are disabled by hasPrevious and
   * hasNext, so a click does not step past either end.
   */
  step(direction: -1 | 1): unknown
  /** Undefined while it loads. */
  content: PeriodContent | 'offline' | undefined
  /** An unknown code opens the first stage. */
  stageCode: string
  openStage(code: string): unknown
  rowOf(resource: PeriodResource): ResourceRow
}

export const noPeriodView = emptyState({
  picture: emptyShelf,
  title: 'No period for this lesson',
  text: 'It is not in the timetable on this device. Open a period from the dashboard.',
})

export const quizView = ({ label, content }: { label: string; content: unknown }) => html`<p class="view-label">${label}</p>${content}`

export const periodView = (props: Props) => html`${periodBar(props)}<p class="view-label">Teaching Assets</p>${contentView(props)}`

const periodBar = ({ period, mark, hasPrevious, hasNext, step }: Props) => html`
  <section class="period-bar" aria-label="Period">
    <button class="picture-button" aria-label="Previous period" ?disabled=${!hasPrevious} @click=${() => step(-1)}>${icon('back')}</button>
    <div>
      <p><span>Chapter:</span> ${period.chapterName}</p>
      <p><span>Lesson name:</span> <strong>${period.LessonPlanAssetName}</strong> ${statusDot(mark)}</p>
    </div>
    <button class="picture-button forward" aria-label="Next period" ?disabled=${!hasNext} @click=${() => step(1)}>${icon('back')}</button>
  </section>`

function contentView({ content, stageCode, openStage, rowOf }: Props) {
  // While the content loads, only the period bar and the label show.
  if (!content) return nothing
  if (content === 'offline')
    return emptyState({ picture: icon('offline'), title: 'No network', text: 'The resources of this period are not on this device yet.' })
  const { resources, stages } = content
  if (!resources.length) return emptyState({ picture: emptyShelf, title: 'No resources for this period' })
  // With stages A and B, the code 'B' opens B, while '' or a code left from another plan opens A.
  const stage = stages.find(({ code }) => code === stageCode) ?? stages[0]
  // A plan without stages has no first stage either, so its resources show as one list.
  if (!stage) return resourceRows(resources.map(rowOf))
  // Rows keep the order of the resources. A stage without any still shows its text, with a notice
  // below it.
  const rows = resources.filter(resource => resource.stageCode === stage.code).map(rowOf)
  return stageArea({
    stages,
    openCode: stage.code,
    open: openStage,
    content: html`${stageText(stage)}${rows.length ? resourceRows(rows) : emptyState({ title: 'No resources in this stage' })}`,
  })
}
