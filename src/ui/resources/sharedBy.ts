import { html } from 'lit-html'
import { ASCIIToString } from '../../base/text/text'
import { informationPopup } from '../dialogs/informationPopup'
import type { CardAction } from './resourceCard'

export interface Sharer {
  name: string
  schoolName: string
}

export const sharerOf = (row: Record<'SharedByName' | 'SharedByOrgName', string | null>): Sharer => ({
  name: ASCIIToString(row.SharedByName),
  schoolName: ASCIIToString(row.SharedByOrgName),
})

/** The control of a shared card, which opens a pop-up with the colleague who shared it. */
export const sharedByAction = ({ name, schoolName }: Sharer): CardAction => ({
  label: 'Shared by',
  icon: 'person',
  run: () => informationPopup('Information', html`<dl><dt>School Name</dt><dd>${schoolName}</dd><dt>Created By</dt><dd>${name}</dd></dl>`),
})
