import { html } from 'lit-html'
import { informationPopup } from '../dialogs/informationPopup'
import type { CardAction } from './resourceCard'

interface Sharer {
  name: string
  schoolName: string
}

/** The control of a shared card, which opens a pop-up with the colleague who shared it. */
export const sharedByAction = ({ name, schoolName }: Sharer): CardAction => ({
  label: 'Shared by',
  icon: 'person',
  run: () => informationPopup('Information', html`<dl><dt>School Name</dt><dd>${schoolName}</dd><dt>Created By</dt><dd>${name}</dd></dl>`),
})
