/*
 * Checks what becomes of typed marks when the page is left by `redirect`, `goTo`,
 * `goBackInHistory` or `forceRedirect`. Each test begins on `Profile` with 7 typed over a saved 5,
 * and the guard's question is answered by clicking its buttons. The guard and the tests share
 * `marks`: saving copies typed to saved, discarding does the reverse, and a difference counts as
 * unsaved input.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { toasts } from '../../testing/device'
import { setCurrentAddress } from './currentPage'
import { goTo } from './destinations'
import { forceRedirect, goBackInHistory, redirect } from './navigation'
import { guardUnsavedInput } from './unsavedInput'

const open = vi.spyOn(services.App, 'open').mockResolvedValue()
const back = vi.spyOn(services.App, 'back').mockResolvedValue()
const save = vi.fn<() => Promise<void>>()

let marks = { typed: '', saved: '' }

beforeEach(() => {
  vi.clearAllMocks()
  document.body.replaceChildren()
  setCurrentAddress('Profile')
  marks = { typed: '7', saved: '5' }
  save.mockImplementation(async () => {
    marks.saved = marks.typed
  })
  const discard = () => {
    marks.typed = marks.saved
  }
  guardUnsavedInput({ question: 'Do you wish to save marks?', hasChanges: () => marks.typed !== marks.saved, save, discard })
})

const answer = (name: string) => page.getByRole('button', { name }).click()
/**
 * Both ways out are mocked, so a departure is a counted call and the test's own page stays open.
 */
const departures = () => open.mock.calls.length + back.mock.calls.length

const ways = { redirect: () => redirect('Version'), header: () => goTo('home'), back: goBackInHistory }

test.each([
  ['redirect', 'Save', { typed: '7', saved: '7' }, 1],
  ['redirect', 'Stay', { typed: '7', saved: '5' }, 0],
  ['header', 'Discard', { typed: '5', saved: '5' }, 1],
  ['back', 'Stay', { typed: '7', saved: '5' }, 0],
] as const)('leaving by %s and answering %s', async (way, choice, marksAfter, times) => {
  // Not awaited yet, because the departure itself waits for the answer that is clicked next.
  const leaving = ways[way]().catch(failure => expect(failure).toBeInstanceOf(ShownFailure))
  await answer(choice)
  await leaving
  expect([marks, departures()]).toEqual([marksAfter, times])
})

test('staying leaves the keys of the destination unwritten, and a second tap asks no second time', async () => {
  store.set('selectedSubjectId', '12')
  // The expectation is attached before the answer, so the rejection is handled as soon as it
  // comes.
  const leaving = expect(goTo('assessments')).rejects.toThrow(ShownFailure)
  await expect.element(page.getByRole('dialog')).toBeVisible()
  // Rejected while the first question is still open, so the one `Stay` below has only the first
  // departure to settle.
  await expect(goTo('home')).rejects.toThrow(ShownFailure)
  await answer('Stay')
  await leaving
  // `goTo` runs `prepare` after `confirmLeaving`; in the other order `choosePlacementTests` would
  // have put '0' here.
  expect(store.get('selectedSubjectId')).toBe('12')
})

// The first save resolves without copying the marks. `hasChanges` is then still true, which keeps
// the teacher on the page just as an error does.
test.each([
  ['is refused', () => Promise.resolve()],
  ['throws', () => Promise.reject(new Error('The storage is full'))],
])('a save that %s stays on the page, and the next attempt asks again', async (_, failingSave) => {
  save.mockImplementationOnce(failingSave)
  await Promise.all([expect(redirect('Version')).rejects.toThrow(), answer('Save')])
  expect([marks.typed, departures()]).toEqual(['7', 0])
  // The failing save was set for one call only, so this attempt reaches the working one from
  // `beforeEach`.
  await Promise.all([redirect('Version'), answer('Save')])
  expect([marks.saved, departures()]).toEqual(['7', 1])
})

test('a forced departure offers no staying, is not answered by typing, and waits through a failed save', async () => {
  save.mockRejectedValueOnce(new Error('The storage is full'))
  // Two departures at once wait for the same question: the one save that succeeds lets both
  // resolve.
  const leaving = Promise.all([forceRedirect('Login'), forceRedirect('Login')])
  await userEvent.keyboard('still typing{Enter}')
  await answer('Save')
  await expect.element(page.getByText('Your changes could not be saved')).toBeVisible()
  expect(page.getByRole('button', { name: 'Stay' }).query()).toBeNull()
  expect([toasts(), departures()]).toEqual([['Something went wrong. Please try again.'], 0])
  await answer('Save')
  await leaving
  expect(marks.saved).toBe('7')
  expect(open).toHaveBeenCalledWith(['Login'])
})

test('without changes nothing is asked, not by the browser either', async () => {
  // `dispatchEvent` returns false if a listener cancelled the event, which is how a page has the
  // browser ask before it unloads.
  const mayUnload = () => dispatchEvent(new Event('beforeunload', { cancelable: true }))
  expect(mayUnload()).toBe(false)
  marks.typed = marks.saved
  expect(mayUnload()).toBe(true)
  await redirect('Version')
  expect(departures()).toBe(1)
})
