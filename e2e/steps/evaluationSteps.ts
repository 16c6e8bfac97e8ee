import type { AppSteps } from './appSteps'

/** Marking an assignment or a lab activity. */
export const evaluationSteps = ({ screen, button, standsOn }: AppSteps) => ({
  /** From a list of students. */
  async opens(studentName: string, pageName: 'AssignmentEvaluation' | 'ReviewLabActivity' = 'AssignmentEvaluation') {
    await button(`Evaluate: ${studentName}`).tap()
    await standsOn(pageName)
  },

  async marks(marks: string, remarks: string) {
    await screen.getByLabel('Enter Marks').fill(marks)
    await screen.getByRole('tab', { name: 'Remarks' }).tap()
    await screen.getByLabel('Student remarks').fill(remarks)
    await button('Save').tap()
  },

  /** Chooses a level for each named rubric, and saves. */
  async grades(levels: Record<string, string>) {
    await button('Grades').tap()
    await standsOn('Rubrics')
    for (const [name, level] of Object.entries(levels))
      await screen.getByRole('radiogroup', { name }).getByRole('radio', { name: level }).tap()
    await button('Save').tap()
  },
})
