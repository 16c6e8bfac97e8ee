import { expect, test } from 'vitest'
import { busy, busyWithHeaderLocked, leaveWait } from './busy'

test('a page takes no input while it works, and whatever happens it is free again, with the focus where it was', async () => {
  document.body.innerHTML = '<main id="mainpage"><input></main>'
  const [main, input] = document.querySelectorAll<HTMLElement>('main, input')
  input?.focus()
  const first = busy(() => Promise.reject(new Error('no network')))
  const second = busy(async () => expect(main?.inert).toBe(true))
  await expect(first).rejects.toThrow('no network')
  await second
  expect(main?.inert).toBe(false)
  expect(document.activeElement).toBe(input)
})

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

test('busyWithHeaderLocked also blocks the header until the work ends', async () => {
  document.body.innerHTML = '<header><button>Home</button></header><main id="mainpage"><input></main>'
  const [home, input] = document.querySelectorAll<HTMLElement>('button, input')
  input?.focus()
  const work = busyWithHeaderLocked(async () => {
    home?.focus()
    expect(document.activeElement).not.toBe(home)
    throw new Error('no network')
  })
  await expect(work).rejects.toThrow('no network')
  expect(document.activeElement).toBe(input)
  home?.focus()
  expect(document.activeElement).toBe(home)
})
