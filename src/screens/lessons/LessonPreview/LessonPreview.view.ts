/*
 * Turns a loaded lesson into the page's markup and keeps no state. Until a lesson is given,
 * `lessonPreviewView` draws only the chapter title and the way back. After that, `lessonTitle`
 * adds the name with the information button, and `lessonBody` picks one of three bodies: the open
 * stage, a plain list of resources or a notice. Taps leave through the callbacks in the two
 * interfaces, and their owner draws again.
 */
import { html } from 'lit-html'
import { labelledTitle, subPage } from '../../../ui/layout/subPage'
import { type ResourceRow, resourceRows } from '../../../ui/lessons/resourceRows'
import { stageArea } from '../../../ui/lessons/stageArea'
import { stageNotes, stageText } from '../../../ui/lessons/stageText'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import type { Stage } from './lessonStages'
import './LessonPreview.css'

interface LessonPreviewPage {
  chapterLabel: string
  chapter: string
  isPrePrimary: boolean
  /** Undefined until it is loaded. */
  lesson: ShownLesson | undefined
  back(): unknown
}

export interface ShownLesson {
  name: string
  /**
   * Empty for a plan without stages.
   */
  stages: readonly Stage[]
  /** The open stage. Without one, `rows` are those of the whole plan. */
  stage: Stage | undefined
  rows: readonly ResourceRow[]
  openStage(code: string): unknown
  /**
   * Undefined leaves out the "Assign All" button.
   */
  assignAll: (() => unknown) | undefined
  showInformation(): unknown
}

export const lessonPreviewView = ({ chapterLabel, chapter, isPrePrimary, lesson, back }: LessonPreviewPage) =>
  subPage({
    title: labelledTitle(chapterLabel, chapter),
    back,
    actions: lesson?.assignAll && html`<button class="assign-all" @click=${lesson.assignAll}>Assign All</button>`,
    content: lesson && html`${lessonTitle(lesson)}${lessonBody(lesson, isPrePrimary)}`,
  })

const lessonTitle = ({ name, showInformation }: ShownLesson) => html`
  <div class="lesson-title">
    <h2>${name}</h2>
    <button class="picture-button" aria-label="Lesson Information" title="Lesson Information" @click=${() => showInformation()}>
      ${icon('information')}
    </button>
  </div>`

/**
 * The order of the tests matters: an open stage is drawn even if it has no resources, so the
 * notice appears only when there is neither a stage nor a row.
 */
function lessonBody({ stages, stage, rows, openStage }: ShownLesson, isPrePrimary: boolean) {
  if (stage) {
    const content = html`${stageText(stage, { isPrePrimary })}${resourceRows(rows)}${stageNotes(stage)}`
    return stageArea({ stages, openCode: stage.code, open: openStage, content })
  }
  if (rows.length) return resourceRows(rows)
  return emptyState({ picture: emptyShelf, title: 'Nothing to teach from yet', text: 'This plan has no stages to show.' })
}
