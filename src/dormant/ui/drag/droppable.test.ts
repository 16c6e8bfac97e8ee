/*
 * Moves one item by clicks over three zones and checks which of them report the drop. The item
 * must match a zone's `accept`, and the zone must still be active.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { element, elements, freshMain } from '../../../testing/testPage'
import { draggable } from '../../../ui/drag/draggable'
import { droppable } from './droppable'

test('a droppable takes only what it accepts, until it is destroyed', async () => {
  const drop = vi.fn()
  const zone = (id: string, content = '') => `<div id="${id}" class="zone" aria-label="${id}" style="height: 100px">${content}</div>`
  freshMain(zone('home', '<div id="item" tabindex="0" style="width: 200px; height: 40px">Leaf</div>') + zone('near') + zone('far'))
  draggable(elements('#item'), { droptarget: '.zone', revert: true, drop: (item, _, target) => target.append(item) })
  droppable([element('#near')], { accept: '.other', drop })
  droppable([element('#far'), element('#home')], { accept: '#item', drop })
  // Ends the role of one element only: `#far`, set up in the same call, goes on receiving and is
  // the single zone reported.
  droppable([element('#home')], 'destroy')
  for (const target of ['#near', '#far', '#home']) {
    await userEvent.click(element('#item'))
    await userEvent.click(element(target))
  }
  expect(drop.mock.calls).toEqual([[element('#far'), expect.any(Event), element('#item')]])
})
