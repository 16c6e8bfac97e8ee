/*
 * Checks in a real browser how `busy` and its variants block a page, what stays usable meanwhile
 * and when the working sign appears. The tests build a small `#mainpage`, run work and look at
 * focus, inert parts and events during and after it. The busy state lives in the imported modules
 * and outlasts a test, so work has to end before the next test starts. The group on the sign
 * replaces the clock, because its rules depend on exact delays.
 */
import { html, render } from 'lit-html'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { services } from '../../device/services'
import { askToConfirm } from '../../plugin/dialogs'
import { saveAndExitBar } from '../../ui/layout/actionBar'
import { subPage } from '../../ui/layout/subPage'
import '../../ui/theme/base.css'
import '../../ui/theme/busy.css'
import { blockWhileBusy, busy, busyWithHeaderLocked, busyWithSyncLocked, leaveWait } from './busy'

// The two tasks overlap: `busy` counts synchronously, so the count goes 1, 2, then 1 when the
// first one fails. The page must stay inert until the second brings it to 0.
test('a page takes no input while it works, and whatever happens it is free again, with focus and scrolling as they were', async () => {
  document.body.innerHTML = '<main id="mainpage"><input><p style="height: 300vh"></p></main>'
  const [main, input] = document.querySelectorAll<HTMLElement>('main, input')
  input?.focus()
  scrollTo(0, innerHeight)
  const first = busy(() => Promise.reject(new Error('no network')))
  const second = busy(async () => {
    expect(main?.inert).toBe(true)
    // The browser takes the focus from an inert element with a delay, so this polls.
    await expect.poll(() => document.activeElement).toBe(document.body)
  })
  await expect(first).rejects.toThrow('no network')
  await second
  expect(main?.inert).toBe(false)
  // The input lies above the scrolled view. Focusing it without `preventScroll` would scroll back
  // up.
  expect([document.activeElement, scrollY]).toEqual([input, innerHeight])
})

// `leaveWait` is called three times, and one call may click: the first finds no pending work, the
// second clicks "Back", and the third finds the body inert.
test('a way out stays open while the page waits, also for the back key, but not while it saves', async () => {
  document.body.innerHTML = '<main id="mainpage"><header><button class="way-out">Back</button></header><input></main>'
  const [back, input] = document.querySelectorAll<HTMLElement>('button, input')
  let taps = 0
  back?.addEventListener('click', () => taps++)
  leaveWait()
  await busy(async () => {
    leaveWait()
    back?.focus()
    expect([document.activeElement, input?.inert]).toEqual([back, true])
    await busyWithHeaderLocked(async () => leaveWait())
  })
  expect([taps, input?.inert]).toEqual([1, false])
})

// The first Tab is cancelled because the focus was lost from a blocked select, so it stays on the
// body. Shift and Tab reach "Back". From there the key event has another target, so the next Tab
// passes and skips the inert select to "Exit".
test('while the page waits, Tab leads from a field to no way out, unless Shift and Tab have led out of the field', async () => {
  document.body.innerHTML =
    '<main id="mainpage"><button class="way-out">Back</button><select></select><button class="way-out">Exit</button></main>'
  const [back, select, exit] = document.querySelectorAll<HTMLElement>('button, select')
  select?.focus()
  await busy(async () => {
    await expect.poll(() => document.activeElement).toBe(document.body)
    const reached: (Element | null)[] = []
    for (const keys of ['{Tab}', '{Shift>}{Tab}{/Shift}', '{Tab}']) {
      await userEvent.keyboard(keys)
      reached.push(document.activeElement)
    }
    expect(reached).toEqual([document.body, back, exit])
  })
})

test('every page below the dashboard can be left while it waits, also while its "Sync" is locked', async () => {
  document.body.innerHTML = '<header class="header"><button>Menu</button></header><main id="mainpage"></main>'
  const main = document.querySelector('main') as HTMLElement
  render(subPage({ title: 'Work', back() {}, close() {}, content: html`<input>${saveAndExitBar({ save() {}, exit() {} })}` }), main)
  const open = () =>
    [...document.querySelectorAll('button, input')].filter(control => !control.closest('[inert]')).map(({ ariaLabel }) => ariaLabel)
  await busyWithSyncLocked(async () => expect(open()).toEqual(['Back', 'Close', 'Exit']))
  // The three ways out, plus what was blocked, such as "Menu" and the input.
  expect(open()).toHaveLength(6)
})

// `main` contains a way out and is therefore not inert, so a capturing listener on the document
// has to stop the event. During the work one of three touches arrives; afterwards all three do,
// which makes four calls.
test('a page that waits takes no gesture, though it contains a way out, but can be left', async () => {
  document.body.innerHTML = '<main id="mainpage"><button class="way-out">Back</button><p>Question 1</p></main>'
  const main = document.querySelector('main') as HTMLElement
  const [back, question] = document.querySelectorAll('button, p')
  const touched = vi.fn()
  main.addEventListener('pointerdown', ({ target }) => touched(target))
  const touch = () => {
    for (const part of [main, question, back]) part?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  }
  await busy(async () => touch())
  expect(touched.mock.calls).toEqual([[back]])
  touch()
  expect(touched).toHaveBeenCalledTimes(4)
})

test('busyWithHeaderLocked also blocks the header until the work ends', async () => {
  document.body.innerHTML = '<header><button>Home</button></header><main id="mainpage"><input></main>'
  const [home, input] = document.querySelectorAll<HTMLElement>('button, input')
  input?.focus()
  const work = busyWithHeaderLocked(async () => {
    home?.focus()
    expect(document.activeElement).not.toBe(home)
    throw new Error('no network')
  })
  // The inert attribute leaves the body before `busy` restores the focus. In the reverse order the
  // input could not take it.
  await expect(work).rejects.toThrow('no network')
  expect(document.activeElement).toBe(input)
  home?.focus()
  expect(document.activeElement).toBe(home)
})

describe('work that takes half a second shows', () => {
  const element = (id: string) => document.getElementById(id) as HTMLElement
  const signPlaces = () => [...document.querySelectorAll('[data-working]')].map(({ id }) => id)
  const announcement = () => document.querySelector('output')?.value
  const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
  const work = (milliseconds: number) => busy(() => new Promise(resolve => setTimeout(resolve, milliseconds)))

  afterEach(() => vi.useRealTimers())

  function open(): void {
    // `performance` is faked too, because the age of a tap is measured with it.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
    document.body.innerHTML =
      '<main id="mainpage"><button id="save">Save</button><select id="class"></select></main><dialog id="question" open><button>Yes</button></dialog>'
  }

  test.each([
    ['at the tapped control', () => {}, ['save']],
    ['at a field and on the page', () => element('class').click(), ['mainpage', 'class']],
    [
      'at the control that opened a pop-up',
      async () => {
        // The work starts 18 s after the tap on "Save", beyond the limit of 10 s. The tap in the
        // pop-up at 9 s renews the time but keeps "Save" as the control, so the age counts as 9 s.
        await wait(9000)
        element('question').querySelector('button')?.click()
        element('question').remove()
        await wait(9000)
      },
      ['save'],
    ],
    ['on the page if no tap started it', () => wait(60_000), ['mainpage']],
  ])('%s', async (_, start, places) => {
    open()
    element('save').click()
    await start()
    void work(4000)
    await wait(499)
    expect([signPlaces(), announcement()]).toEqual([[], ''])
    await wait(1)
    expect([signPlaces(), announcement()]).toEqual([places, 'Please wait...'])
    // The work ends at 4000 ms and the sign goes 100 ms later, well before this wait is over at
    // 4500 ms.
    await wait(4000)
    expect([signPlaces(), announcement()]).toEqual([[], ''])
  })

  test('but not while a question waits for an answer', async () => {
    open()
    let answer = (_button: number) => {}
    vi.spyOn(services.Dialogs, 'confirm').mockImplementation(
      () =>
        new Promise(resolve => {
          answer = resolve
        }),
    )
    const signs = () => [element('save'), document.documentElement].map(place => getComputedStyle(place, '::after').display)
    element('save').click()
    const done = busy(async () => {
      await askToConfirm('Save?')
      await wait(600)
      expect(signs()).not.toContain('none')
    })
    await wait(600)
    // The mark is set after 500 ms as usual; the style sheet hides the sign while the question is
    // open.
    expect([signPlaces(), signs()]).toEqual([['save'], ['none', 'none']])
    answer(2)
    await done
    // Lets the mark expire while the timers are still fake. A mark left over would keep the old
    // control as the cause in the next test.
    await wait(100)
  })

  test('on the page once the tapped control is gone, and without a break between two steps', async () => {
    open()
    element('save').click()
    void work(1000).then(() => work(1000))
    await wait(600)
    element('save').remove()
    // Stands in for a redraw, which moves the sign off a control that is gone.
    blockWhileBusy()
    // Crosses the change of steps at 1000 ms, where the second step cancels the pending removal of
    // the sign.
    for (let waited = 600; waited < 2000; waited += 100) {
      expect(signPlaces()).toEqual(['mainpage'])
      await wait(100)
    }
  })
})
