/*
 * Drives the marks field and the remarks field in a real browser, with real focus, caret and key
 * presses. `showForm` plays the page: each `onChange` stores the text in `input` and draws both
 * fields again, while `problems` collects the messages, so a test can compare what is shown,
 * stored and reported.
 */
import { html, render } from 'lit-html'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { MarksRule } from '../../base/marks/marksAndRemarks'
import { essayMarksRule, observationScoreRule, workMarksRule } from '../../base/marks/marksRules'
import { workRemarksRule } from '../../base/marks/remarksRules'
import { marksField } from './marksField'
import { remarksField } from './remarksField'

/**
 * Without `exact`, "Marks" would also match the label "Remarks", which contains it. Both locators
 * search anew at each use, so they find the fields of whichever form is on show.
 */
const marks = page.getByLabelText('Marks', { exact: true })
const remarks = page.getByLabelText('Remarks')

/** Draws both fields the way a page does: again after every change. */
function showForm(rule: MarksRule, stored: { marks: string; remarks?: string }) {
  const main = document.createElement('main')
  document.body.replaceChildren(main)
  const input = { remarks: '', ...stored }
  const problems: string[] = []
  const onProblem = (message: string) => problems.push(message)
  function update(change: Partial<typeof input>): void {
    Object.assign(input, change)
    render(
      html`
        ${marksField({ id: 'marks', label: 'Marks', rule, maximum: 10, value: input.marks, onChange: marks => update({ marks }), onProblem })}
        ${remarksField({ id: 'remarks', label: 'Remarks', rule: workRemarksRule, value: input.remarks, onChange: remarks => update({ remarks }), onProblem })}`,
      main,
    )
  }
  // The first drawing; later ones come from `onChange`, or from a test that calls `update` to put
  // other stored text on show.
  update({})
  return { input, problems, update }
}

test('a refused entry brings back the marks of the student on show, not those of the one before', async () => {
  const { input, problems, update } = showForm(workMarksRule, { marks: '' })
  await userEvent.type(marks, '3')
  // Stands for a move to the next student while the field keeps its focus. The 5 would make
  // "7.505", and the text that returns has to be "7.50" from this drawing, not the "3" typed
  // before it.
  update({ marks: '7.50' })
  await userEvent.keyboard('{End}5')
  await expect.element(marks).toHaveValue('7.50')
  expect(input.marks).toBe('7.50')
  expect(problems).toEqual(['Please Enter valid marks.'])
})

test('what is typed after a tap replaces the marks', async () => {
  const { input } = showForm(observationScoreRule, { marks: '0.00' })
  await marks.click()
  await userEvent.keyboard('7')
  expect(input.marks).toBe('7')
})

test('marks that arrive without a key press are checked and flagged', async () => {
  const { problems } = showForm(workMarksRule, { marks: '' })
  await marks.fill('12')
  await expect.element(marks).toBeInvalid()
  expect(problems).toEqual(['Cannot enter more than maximum marks'])
})

test('leaving the field with refused marks brings back the last accepted ones', async () => {
  const { input } = showForm(essayMarksRule, { marks: '2' })
  // "7.456" is rounded to "7.46" on leaving. "12" is above the maximum of 10, so leaving brings
  // back "7.46", the text that the field held when it got the focus.
  for (const typed of ['7.456', '12']) {
    await marks.fill(typed)
    await remarks.click()
    expect(input.marks).toBe('7.46')
  }
})

test('a refused character leaves the stored remarks and the caret as they were', async () => {
  const { input, problems } = showForm(workMarksRule, { marks: '', remarks: "शाबाश\r\nRavi's work" })
  await remarks.click()
  // Four steps left of the end, the caret stands before "work". The "#" is refused, and "st " must
  // still land behind "be". The count of 22 is 5 for the first word, 1 for the line break and 16
  // for the rest.
  await userEvent.keyboard('{Control>}{End}{/Control}{ArrowLeft>4/}be#st ')
  expect(input.remarks).toBe("शाबाश\nRavi's best work")
  expect(problems).toEqual(['Please enter valid remarks'])
  await expect.element(remarks).toHaveAccessibleDescription('22 / 250')
})
