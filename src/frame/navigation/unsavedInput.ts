import { html } from 'lit-html'
import { ShownFailure } from '../../base/failure'
import { popup } from '../../ui/dialogs/popup'
import { toastFailure } from '../lifecycle/failures'

/** What a page tells the frame about input that the teacher has not saved yet. */
interface UnsavedInput {
  /** Such as "Do you wish to save the Marks/Remarks entered?". */
  question: string
  hasChanges(): boolean
  /** Checks and saves without leaving the page, and tells the teacher what went wrong. It has succeeded when `hasChanges` is false after it. */
  save(): Promise<unknown>
  /** Whether values that the school has refused are stored and go on waiting. The question cannot discard those. */
  hasRefusedValues?(): boolean
  /** Puts the saved values back. The page may stay open afterwards, as for a synchronisation or the next student. */
  discard(): unknown
}

let guarded: UnsavedInput | undefined
let isAsking = false
let forcedQuestion: Promise<void> | undefined

/** Makes every way out of the page ask first while it has unsaved input. A page calls this once. */
export function guardUnsavedInput(input: UnsavedInput): void {
  guarded = input
  addEventListener('beforeunload', warnBeforeUnload)
}

/** For closing or reloading the tab, browsers allow only a question of their own. */
function warnBeforeUnload(event: BeforeUnloadEvent): void {
  if (guarded?.hasChanges()) event.preventDefault()
}

/**
 * Asks whether to save, discard or stay, if there is unsaved input. Rejects when the teacher stays or the save fails, which ends
 * the calling step. Navigation, header and menu call it; a page does so before it replaces its input, as for the next student,
 * and may word that question differently.
 */
export async function confirmLeaving(question?: string): Promise<void> {
  const input = guarded
  if (!input?.hasChanges()) return
  if (isAsking || forcedQuestion) throw new ShownFailure('The teacher is being asked already.')
  isAsking = true
  try {
    const { text, discard } = wordingFor(input, question)
    const answer = await ask(text, { stay: 'Stay', discard, save: 'Save' })
    if (answer === 'stay' || !(await resolveInput(input, answer))) throw new ShownFailure('The page keeps its unsaved input.')
  } finally {
    isAsking = false
  }
}

/** The same for a page that must close, as at a sign-out: there is no staying, so it asks until the input is saved or discarded. */
export function confirmForcedLeaving(): Promise<void> {
  forcedQuestion ??= askUntilResolved().finally(() => {
    forcedQuestion = undefined
  })
  return forcedQuestion
}

async function askUntilResolved(): Promise<void> {
  const input = guarded
  let reason = 'This page has to close.'
  while (input?.hasChanges()) {
    const { text, discard } = wordingFor(input)
    const answer = await ask(`${reason}\n${text}`, { discard, save: 'Save' })
    if (await resolveInput(input, answer).catch(toastFailure)) return
    reason = 'Your changes could not be saved, and this page has to close.'
  }
}

const wordingFor = (input: UnsavedInput, question = input.question) =>
  input.hasRefusedValues?.()
    ? { text: `${question} What the school has refused stays on this device, and is sent again later.`, discard: 'Go on' }
    : { text: question, discard: 'Discard' }

/** The text takes the focus: on a button, the next space of a teacher who is still typing would answer the question. */
const ask = <Answer extends string>(text: string, choices: Record<Answer, string>) =>
  popup({ title: 'Unsaved changes', content: html`<p tabindex="-1" autofocus>${text}</p>`, choices })

/** Saves or discards. True when the page may be left. */
async function resolveInput(input: UnsavedInput, answer: 'save' | 'discard'): Promise<boolean> {
  await input[answer]()
  return answer === 'discard' || !input.hasChanges()
}
