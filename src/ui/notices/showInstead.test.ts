/*
 * Starts with the notice hidden and the content visible, so the test passes only if both change,
 * and judges by real visibility in the page.
 */
import { expect, test } from 'vitest'
import { hideContentShowNoData } from './showInstead'

test('the notice takes the place of all content', () => {
  document.body.innerHTML = '<p id="noTimeTableData" hidden>No data</p><p class="testcontent">One</p><p class="testcontent">Two</p>'
  hideContentShowNoData()
  const shown = [...document.querySelectorAll('p')].filter(paragraph => paragraph.checkVisibility())
  expect(shown.map(paragraph => paragraph.textContent)).toEqual(['No data'])
})
