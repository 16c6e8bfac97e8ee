/*
 * Turns the state of the instructions into the page: a progress bar, a failure with a retry, the
 * markup, or a remark that there is none. The close control and the start button are drawn in all
 * of these states, so the user can go on without the text.
 */
import { html } from 'lit-html'
import { actionBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import type { Media } from '../../../ui/markup/mediaPaths'
import { questionMarkup } from '../../../ui/markup/questionMarkup'
import './instruction.css'

/**
 * An empty `markup` is a finished load too: it means that the test has no instructions.
 */
export type Instructions = 'loading' | 'failed' | { markup: string }

interface Props {
  testName: string
  instructions: Instructions
  media: Media
  retry(): unknown
  start(): unknown
  close(): unknown
}

export const instructionView = (props: Props) => html`
  <section class="instruction-page">
    ${subPage({
      title: 'Read Instructions before you start the test',
      subtitle: props.testName,
      close: props.close,
      content: html`<div class="card instructions" aria-live="polite">${instructionsArea(props)}</div>`,
    })}
    ${actionBar(html`<button class="main" title="Start the test" @click=${() => props.start()}>Start</button>`)}
  </section>`

function instructionsArea({ instructions, media, retry }: Props) {
  if (instructions === 'loading') return html`<div class="remark"><progress aria-label="Loading the instructions"></progress></div>`
  if (instructions === 'failed')
    return html`<div class="remark"><p>The instructions could not be loaded.</p><button @click=${() => retry()}>Try again</button></div>`
  // Only the object is left once both strings are ruled out, so `markup` can be read here.
  return instructions.markup ? questionMarkup(instructions.markup, media) : html`<p class="remark">This test has no instructions.</p>`
}
