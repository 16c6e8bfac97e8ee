/*
 * Presses twice in quick succession and checks that the second press does not reach whatever the
 * first has brought up. Nearly all buttons lie at the same spot and take the focus when added, so
 * the same tap or key hits whichever is there now. `act` stands for the unwanted action, and a
 * press elsewhere ends the waiting time.
 */
import { html } from 'lit-html'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openModal } from '../../ui/dialogs/modal'
import { disableBackKey } from './backKey'
import { ignoreSecondTaps } from './secondTaps'

// Once is enough: the listeners sit on the document, which outlives the emptied body.
ignoreSecondTaps(window)

const act = vi.fn()
let control: HTMLButtonElement

/** Adds a button that has the focus and lies where all others lie. */
function addButton(onclick: () => void, parent: Element = document.body): HTMLButtonElement {
  const button = Object.assign(document.createElement('button'), { onclick })
  // Covers 80 to 120 px both ways, so a tap at 100, 100 hits it and one at 300, 300 misses.
  button.style.cssText = 'position: fixed; inset: 80px auto auto 80px; width: 40px; height: 40px'
  parent.append(button)
  button.focus()
  return button
}

const tapAt = (x: number, y: number) => page.elementLocator(document.documentElement).click({ position: { x, y }, force: true })

beforeEach(() => {
  act.mockClear()
  document.body.innerHTML = ''
  // However slow the machine is, the second press comes in time.
  document.documentElement.style.setProperty('--double-tap', '3600s')
})

describe.each([
  ['tap', () => tapAt(100, 100), () => tapAt(300, 300)],
  ['press of Enter', () => userEvent.keyboard('{Enter}'), () => userEvent.keyboard('{Shift}')],
  ['press of Space', () => userEvent.keyboard('[Space]'), () => userEvent.keyboard('{Shift}')],
])('the second %s does nothing', (_, press, pressElsewhere) => {
  test.each([
    ['on a pop-up', () => addButton(() => addButton(act, openModal('', html``)))],
    [
      'behind a closed pop-up',
      () => {
        addButton(act)
        const dialog = openModal('', html``)
        return addButton(() => dialog.close(), dialog)
      },
    ],
    [
      'behind a closed list of filters',
      () => {
        const behind = addButton(act)
        const filters = Object.assign(document.createElement('div'), { popover: 'manual' })
        document.body.append(filters)
        filters.showPopover()
        return addButton(() => {
          filters.hidePopover()
          // A key goes to the focused element, so without this the second press would miss the
          // button behind.
          behind.focus()
        }, filters)
      },
    ],
    [
      'on what takes the place of the control',
      () =>
        addButton(() => {
          control.remove()
          addButton(act)
        }),
    ],
    [
      'on the same control, which stands for the next student',
      () =>
        addButton(() => {
          // The control itself stays, so only this watched attribute tells that its meaning has
          // changed.
          control.dataset.position = '2'
          control.onclick = act
        }),
    ],
  ])('%s, until another one ends the time for it', async (_, show) => {
    control = show()
    // Showing a pop-up already starts the time for second presses, which would swallow the first
    // one too.
    await pressElsewhere()
    await press()
    await press()
    expect(act).not.toHaveBeenCalled()
    await pressElsewhere()
    await press()
    expect(act).toHaveBeenCalledOnce()
  })
})

test('in a field behind a closed pop-up, the second press of Enter begins no line, and the text goes on', async () => {
  const field = document.createElement('textarea')
  document.body.append(field)
  field.focus()
  const dialog = openModal('', html``)
  addButton(() => dialog.close(), dialog)
  // The first Enter closes the pop-up and the second is swallowed. The space ends the waiting
  // time, so the last Enter begins a line again.
  await userEvent.keyboard('{Shift}{Enter}{Enter} 7{Enter}')
  expect(field.value).toBe(' 7\n')
})

test('the second press on the back key does nothing on the page behind a viewer that the first has closed', async () => {
  const frame = Object.assign(document.createElement('iframe'), { className: 'screen' })
  const viewer = Object.assign(document.createElement('dialog'), { className: 'viewer' })
  document.body.append(frame, viewer)
  Object.assign(frame.contentWindow ?? {}, { onBackKey: act })
  viewer.showModal()
  disableBackKey()
  await userEvent.keyboard('{Shift}')
  // Changes to the document are reported in a microtask, which awaiting the press lets run.
  const press = async () => dispatchEvent(new PopStateEvent('popstate'))
  await press()
  await press()
  expect([viewer.open, act.mock.calls]).toEqual([false, []])
  await userEvent.keyboard('{Shift}')
  await press()
  expect(act).toHaveBeenCalledOnce()
})

test('a quick tap elsewhere counts, and so does a second one where nothing has changed', async () => {
  // The new button spans 140 to 180 px, beside the first tap. The tap at 160 therefore counts, and
  // as `act` changes nothing, so does its repeat.
  addButton(() => addButton(act).style.setProperty('left', '140px'))
  await tapAt(300, 300)
  await tapAt(100, 100)
  await tapAt(160, 100)
  await tapAt(160, 100)
  expect(act).toHaveBeenCalledTimes(2)
})
