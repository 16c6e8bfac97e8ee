/*
 * Checks that `localize` fills labels found by id and by class, and passes over those that the
 * document lacks.
 */
import { expect, test } from 'vitest'
import { localize } from './dashboardLabels'

test('fills every label that the document has', () => {
  // Options 0 and 6 alone show that a label follows its number.
  document.body.innerHTML = `
    <select id="drpEnroller"><option id="select_course_title_0"></option><option id="select_course_title_6"></option></select>
    <p class="RemainingDays"></p><p class="RemainingDays"></p>`
  localize()
  const labels = [...document.querySelectorAll('option, p')].map(element => element.textContent)
  expect(labels).toEqual(['All Courses', 'ClassRoom Training', 'Days Left:', 'Days Left:'])
})
