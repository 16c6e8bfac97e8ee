/*
 * Checks that a loading message makes its element inert and appears on the page, and that hiding
 * the message undoes both.
 */
import { expect, test } from 'vitest'
import { hideMyPageLoadingMessage, showMyPageLoadingMessage } from './loadingMessage'

test('blocks an element while its message shows', () => {
  document.body.innerHTML = '<main id="list"></main>'
  const shown = () => [document.getElementById('list')?.inert, document.body.textContent]
  showMyPageLoadingMessage('Please wait', 'list')
  expect(shown()).toEqual([true, 'Please wait'])
  hideMyPageLoadingMessage('list')
  expect(shown()).toEqual([false, ''])
})
