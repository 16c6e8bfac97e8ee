/*
 * Renders the chapter plan page from a plan or one of two placeholder states. The class type picks
 * a wording once at the top, and this object is handed down to the blocks, which take their labels
 * and optional rows from it instead of testing the class type themselves.
 */
import { html, nothing } from 'lit-html'
import { labelledTitle, subPage } from '../../../ui/layout/subPage'
import { lessonMarkup } from '../../../ui/lessons/lessonMarkup'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { ChapterPlan, Task } from './ChapterPlan.data'
import './ChapterPlan.css'

export type PlanState = ChapterPlan | 'loading' | 'missing'

interface ChapterPlanPage {
  chapterName: string
  classType: string
  plan: PlanState
  back(): unknown
}

/**
 * The prefix carries its own space, because it is joined directly to the day: 'Day ' and '2' give
 * 'Day 2'.
 */
const usual = { chapter: 'Chapter', objectives: 'General Objectives', dayPrefix: 'Day ', showsOutcomes: false, showsPeriods: false }

type Wording = typeof usual

/**
 * The keys must equal the stored class type exactly, as any other value falls back to the usual
 * wording. The higher secondary prefix is empty because the day can be a title there.
 */
const wordings: Partial<Record<string, Wording>> = {
  'Pre-KG': { ...usual, chapter: 'Theme', dayPrefix: 'Week ' },
  'Higher Secondary': { ...usual, objectives: 'Learning Objectives', dayPrefix: '', showsOutcomes: true, showsPeriods: true },
}

export function chapterPlanView({ chapterName, classType, plan, back }: ChapterPlanPage) {
  const wording = wordings[classType] ?? usual
  return subPage({ title: labelledTitle(`${wording.chapter} Plan:`, chapterName), back, content: content(plan, wording) })
}

/**
 * Loading draws nothing below the title, so the notice about a missing plan cannot flash up before
 * the queries have answered.
 */
function content(plan: PlanState, wording: Wording) {
  if (plan === 'loading') return nothing
  if (plan === 'missing') return emptyState({ picture: emptyShelf, title: 'No plan yet', text: 'The school has added no plan here.' })
  return html`
    <div class="chapter-plan">
      ${generalInformation(plan, wording)}
      ${plan.tasks.length ? html`<h2>Task Details</h2>` : nothing}
      ${plan.tasks.map(task => taskBlock(task, wording))}
    </div>`
}

const generalInformation = (plan: ChapterPlan, wording: Wording) => html`
  <dl class="card general">
    <dt>Class</dt><dd>${plan.className}</dd>
    <dt>Subject</dt><dd>${plan.subject}</dd>
    <dt>${wording.chapter}</dt><dd>${plan.chapter}</dd>
    ${markupRow('Concepts', plan.concepts)}
    ${markupRow(wording.objectives, plan.objectives)}
    ${wording.showsOutcomes ? markupRow('Learning Outcomes', plan.outcomes) : nothing}
  </dl>`

/**
 * Homework is bound as text, so lit-html shows '<b>Read' as typed, while the description and
 * resources go through lessonMarkup.
 */
const taskBlock = ({ day, periods, description, resources, homework }: Task, { dayPrefix, showsPeriods }: Wording) => html`
  <section class="card task">
    <header>
      <h3>${dayPrefix}${day}</h3>
      ${showsPeriods ? html`<p>No. of Periods: ${periods}</p>` : nothing}
    </header>
    ${lessonMarkup(description)}
    <dl>
      ${markupRow('Resources required', resources)}
      ${homework.length ? html`<dt>Homework</dt><dd>${homework.map(text => html`<p>${text}</p>`)}</dd>` : nothing}
    </dl>
  </section>`

/**
 * An empty string drops the label together with the value. The data functions trim what arrives
 * here, so a column holding only spaces counts as empty too.
 */
const markupRow = (label: string, markup: string) =>
  markup ? html`<dt class="long">${label}</dt><dd class="long">${lessonMarkup(markup)}</dd>` : nothing
