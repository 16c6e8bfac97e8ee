// Not used by the app.
import { html } from 'lit-html'
import { goToDesiredPreviousPage } from '../../../../frame/navigation/navigation'
import { popup } from '../../../../ui/dialogs/popup'
import { latestSummary } from './attempt.data'

const shownColumns = ['TotalMarks', 'SecuredMarks', 'TotalQuestions', 'AttemptedQuestions', 'SubmittedDate'] as const

/** Shows the result of the latest submitted attempt, if there is one, and then leaves the player. */
export async function showResultAndLeave(testId: string): Promise<void> {
  const summary = await latestSummary(testId)
  if (summary) {
    const lines = [`CourseID: ${testId}`, ...shownColumns.map(column => `${column}: ${summary[column]}`)]
    await popup({ title: 'Result', content: html`<p id="testReport">${lines.join('\n')}</p>`, choices: { close: 'OK' } })
  }
  await goToDesiredPreviousPage()
}
