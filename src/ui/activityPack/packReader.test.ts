/*
 * Runs small packs of one tab, written as XML strings, through the reader and checks which pages
 * and blocks survive. It then replays lists of moves over such a pack and checks the page on show.
 * The helpers build the markup, so each test states only what differs from a visible page of type
 * Normal.
 */
import { expect, test } from 'vitest'
import { FIRST_DISPLAY, type PackMove, type PackPosition, positionAfter, shownAt } from './packNavigation'
import { readPack } from './packReader'

const item = (title: string, isListed = false, body = '') =>
  `<item title="${title}" type="Normal" iscase="${isListed}" visibility="student">${body}</item>`
const packOf = (items: string) => readPack(`<pack><learning-activity name="Tab" visibility="All">${items}</learning-activity></pack>`)

test('leaves out pages for others, pages of other types and questions outside a response', () => {
  const question = '<question><text>Why?</text></question>'
  // B has no visibility, C is for another audience and D has another type, so each fails for a
  // reason of its own.
  const hidden =
    '<item title="B" type="Normal"/><item title="C" type="Normal" visibility="teacher"/><item title="D" type="Draft" visibility="All"/>'
  expect(packOf(item('A', false, `${question}<response>${question}</response>`) + hidden).tabs[0]?.pages).toEqual([
    { title: 'A', isListed: false, blocks: [{ kind: 'text', markup: 'Why?' }] },
  ])
})

test.each<[PackMove[], string, boolean, boolean]>([
  [[], 'A', false, false],
  [[{ title: 'A' }], 'A', false, true],
  [[{ tab: 0 }, 'next'], 'B', true, true],
  [[{ title: 'A' }, 'next', 'next', 'next'], 'C', true, false],
  [[{ title: 'A' }, 'next', 'previous'], 'A', false, true],
  [[{ title: 'D' }], 'D', false, false],
])('after %j shows page %s', (moves, title, hasPrevious, hasNext) => {
  // The listed pages A, D and E bound the runs: A leads on to B and C, a third step forward stays
  // on C, and D has no next page because E is listed.
  const pack = packOf(item('A', true) + item('B') + item('C') + item('D', true) + item('E', true))
  const position = moves.reduce<PackPosition>((from, move) => positionAfter(pack, from, move), FIRST_DISPLAY)
  expect(shownAt(pack, position)).toMatchObject({ page: { title }, hasPrevious, hasNext })
})
