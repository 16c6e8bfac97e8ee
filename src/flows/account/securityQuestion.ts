/*
 * Supplies the question-and-answer part of password recovery: the list of questions, the checks
 * and character filter for the input, and the field that offers the list. The questions come from
 * the device's database, where they are kept encoded, so they are decoded before a form gets them.
 */
import { html } from 'lit-html'
import { sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { selector } from '../../ui/forms/selector'
import { type Check, inputFilter } from './formChecks'
import { fetchSecurityQuestions } from './settings'

/** Returns the security questions for password recovery, fetching them if necessary. */
export async function securityQuestions(): Promise<string[]> {
  // A failed fetch is only logged, so the query below can find no rows and the list is then empty.
  await fetchSecurityQuestions()
  const rows = await selectRecords<{ SecurityQuestion: string }>(sql`select SecurityQuestion from SecurityQuestions order by Id`)
  return rows.map(row => ASCIIToString(row.SecurityQuestion))
}

/**
 * The first element of an entry is true when the input is wrong. An empty answer trips the second
 * and third entries, "abc" only the third.
 */
export const securityChecks = (question: string, answer: string): [noQuestion: Check, noAnswer: Check, shortAnswer: Check] => [
  [!question, 'Select Security question', 'securityQuestion'],
  [!answer, 'Enter Security answer', 'securityAnswer'],
  [answer.length < 4, 'Security answer should have at least 4 characters', 'securityAnswer'],
]

// Allows letters of every script, since an answer may be written in Hindi.
export const securityAnswerFilter = inputFilter(
  /[^\p{L}\p{M}\d.,_\-\s]/gu,
  'Special characters other than . , - _ are not allowed in Security answer',
)

interface QuestionField {
  questions: readonly string[]
  /** Empty until one is chosen. */
  question: string
  choose(question: string): unknown
}

/**
 * The empty item stands for no choice yet and matches an empty `question`.
 */
export const questionField = ({ questions, question, choose }: QuestionField) => html`
  <label for="securityQuestion">Security question</label>
  ${selector({
    id: 'securityQuestion',
    label: 'Security question',
    items: ['', ...questions],
    selected: question,
    nameOf: each => each || 'Select the security question',
    choose,
  })}`
