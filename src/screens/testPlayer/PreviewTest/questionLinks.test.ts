/*
 * Checks the panel of numbered links together with a real player, the stored package and the step
 * rules. Each player test downloads the acids test into the database, loads it and drives the
 * player directly or through the panel. The last test feeds bare positions to the rule that
 * enables the two step buttons.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { fillTables, toasts } from '../../../testing/device'
import { button, resetDevice, setKeys, tap } from '../../../testing/screen'
import { NEXT, PREVIOUS } from '../../../ui/paging/previousAndNext'
import { loadTest } from './PreviewTest.data'
import { downloadPreview } from './previewPackage'
import { enabledSteps } from './questionFlow'
import { showNavigationLinks } from './questionLinks'
import { TestPlayer } from './TestPlayer'

/** Begins with a question to match; the third has a blank. */
const ACIDS = 170203701

beforeEach(resetDevice)

/**
 * The metadata row makes the difference between the two cases: without it the loaded test does not
 * allow skipping. It has to be stored before the test is loaded. The redraw does nothing, as no
 * question page is shown.
 */
async function startPlayer({ allowsSkipping = true } = {}): Promise<TestPlayer> {
  setKeys({ UserID: 501 })
  if (allowsSkipping) await fillTables({ Tests_metadata: [{ TestID: ACIDS, ViewType: '' }] })
  await downloadPreview(String(ACIDS))
  return new TestPlayer(await loadTest(String(ACIDS)), () => {})
}

const links = () => [...document.querySelectorAll('#navigationLinks button')].map(link => `${link.textContent} ${link.className}`)

test('links show the state of each question, and the filter narrows links and steps', async () => {
  const player = await startPlayer()
  // Answers position 2 and steps back to 1, so one link is current, one is answered and two are
  // neither.
  player.navigateToQuestion(2)
  player.changeAnswer(new Map([['0', 'salt']]))
  player.loadQuestion(PREVIOUS)
  showNavigationLinks(player)
  expect(links()).toEqual(['1 btn_gray', '2 btn_blue', '3 btn_green', '4 btn_gray'])

  await page.getByLabelText('UnAnswered').click()
  expect(links()).toEqual(['1 btn_gray', '2 btn_blue', '4 btn_gray'])
  await tap('4')
  expect([player.position, document.querySelector('dialog')]).toEqual([3, null])
  // Position 2 is answered and thus filtered out, so the step from 3 lands on 1.
  player.loadQuestion(PREVIOUS)
  expect(player.position).toBe(1)

  // Now position 2 alone is visited. From 1 there is nothing before it, Next reaches 2, and a
  // further Next stays there.
  player.chooseFilter('answered')
  const positions = ([PREVIOUS, NEXT, NEXT] as const).map(direction => {
    player.loadQuestion(direction)
    return player.position
  })
  expect(positions).toEqual([1, 2, 2])
})

test('without skipping, the panel is disabled and a link passes no unanswered question', async () => {
  const player = await startPlayer({ allowsSkipping: false })
  showNavigationLinks(player)
  await expect.element(button('2')).toBeDisabled()
  // Position 1 lies ahead of 0, so the rule against skipping applies and the refusal shows its
  // toast.
  expect(player.navigateToQuestion(1)).toBe(false)
  await expect.poll(toasts).toEqual(['Please answer the question you cannot skip and move'])
  // Next lets a question to match pass, and the way back is always free.
  player.loadQuestion(NEXT)
  expect([player.position, player.navigateToQuestion(0)]).toEqual([1, true])
})

// The current position need not be among the visited ones, as when the filter hides the question
// that shows. From 2, with 1 and 3 visited, both ways are open.
test.each([
  [[], 0, false, false],
  [[2], 0, false, false],
  [[1, 3], 0, false, true],
  [[1, 3], 1, false, true],
  [[1, 3], 2, true, true],
  [[1, 3], 3, true, false],
  [[1, 3], 4, true, false],
])('visiting %j from %i enables Previous: %s, Next: %s', (visited, position, hasPrevious, hasNext) => {
  expect(enabledSteps(visited, position)).toEqual({ hasPrevious, hasNext })
})
