import { html } from 'lit-html'
import { styleMap } from 'lit-html/directives/style-map.js'
import { legendButton } from '../dialogs/legendPopup'
import { type IconName, icon } from '../pictures/icons'
import './studentStates.css'

/** A state of a student's work, drawn as a coloured dot. The icon tells states apart without their colour. */
export interface StudentState {
  label: string
  colour: string
  icon?: IconName
}

export const LATE_SUBMISSION: StudentState = { label: 'Late submission', colour: '#b36200', icon: 'clock' }

const dot = ({ colour, icon: name }: StudentState) =>
  html`<span class="student-state" style=${styleMap({ '--colour': colour })}>${name && icon(name)}</span>`

export const stateMark = (state: StudentState) => html`<span role="img" aria-label=${state.label} title=${state.label}>${dot(state)}</span>`

export const stateLegendButton = (states: readonly StudentState[]) =>
  legendButton(states.map(state => ({ sign: dot(state), label: state.label })))
