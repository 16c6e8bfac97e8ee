/*
 * Draws the hub as a banner above four tiles, with the look of the banner taken from the title.
 * The class type changes nothing but the label of the plans tile.
 */
import { html } from 'lit-html'
import { subPage } from '../../../ui/layout/subPage'
import { lookOfSubject, lookOfTheme } from '../../../ui/pictures/covers'
import { type ResourceIconName, resourceIcon } from '../../../ui/resources/resourceIcons'
import './LessonandLearning.css'

interface SubjectHub {
  /** The subject, or the theme of a pre-primary class. */
  title: string
  isTheme: boolean
  /**
   * An empty name leaves out the subtitle, so that no bare "Class" is shown.
   */
  className: string
  classType: string
  back(): unknown
  openLessonPlans(): unknown
  openResources(): unknown
  openTests(): unknown
  openBooks(): unknown
}

/**
 * Looked up by exact spelling; a class type without an entry gets "Lesson Plans" from the caller.
 */
const planLabels: Partial<Record<string, string>> = { 'Pre-KG': 'Weekly Plan', 'Higher Secondary': 'Concept Plans' }

export const subjectHubView = (hub: SubjectHub) =>
  subPage({
    title: hub.title,
    subtitle: hub.className && `Class ${hub.className}`,
    back: hub.back,
    content: html`
      ${banner(hub)}
      <ul class="hub-tiles">
        ${tile(planLabels[hub.classType] ?? 'Lesson Plans', 'images/Homeworks.png', hub.openLessonPlans)}
        ${tile('Learning Resources', 'images/Videos_zorv.png', hub.openResources)}
        ${tile('Test', 'images/Tests.png', hub.openTests)}
        ${tile('My Book', 'images/myBooks32.png', hub.openBooks)}
      </ul>`,
  })

/** Repeats the picture of the dashboard's tile. */
function banner({ title, isTheme }: SubjectHub) {
  // The view box is centred on 0,0, so the circles need no position, and a motif has to be drawn
  // around that point too.
  const { colour, motif } = isTheme ? lookOfTheme(title) : lookOfSubject(title)
  return html`
    <svg class="hub-banner" style="background: ${colour}" viewBox="-100 -40 200 80" aria-hidden="true">
      <g fill="#fff" opacity="0.12"><circle r="44" /><circle r="62" opacity="0.6" /><circle r="84" opacity="0.3" /></g>
      <circle r="29" fill="#fff" />
      ${motif}
    </svg>`
}

/**
 * The arrow function keeps the click event from reaching the callback as an argument.
 */
const tile = (label: string, icon: ResourceIconName, open: () => unknown) =>
  html`<li><button @click=${() => open()}>${resourceIcon(icon)}${label}</button></li>`
