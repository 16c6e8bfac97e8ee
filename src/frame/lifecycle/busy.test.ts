import { expect, test } from 'vitest'
import { busy, busyWithHeaderLocked } from './busy'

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
