import { expect, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type PageAddress, type PageName, type Pages, pageAddress } from '../base/pages'
import { rereadSettings } from '../base/settings/configuration'
import { readSettings, type Settings } from '../base/settings/settings'
import type { StoredKey } from '../base/store/store'
import { services } from '../device/services'
import { ignoreSecondTaps, notePress } from '../device/shell/secondTaps'
import { setCurrentAddress } from '../frame/navigation/currentPage'
import { emptyDevice, fillTables, setSchoolFaults } from './device'
import { centreOf } from './finger'
import { element, textsOf } from './testPage'

/** Spies on what a page asks of the device. `vi.restoreAllMocks()` would detach them; `resetDevice` resets all mocks. */
export const spies = {
  openPage: vi.spyOn(services.App, 'open'),
  back: vi.spyOn(services.App, 'back'),
  exit: vi.spyOn(services.App, 'exit'),
  alert: vi.spyOn(services.Dialogs, 'alert'),
  confirm: vi.spyOn(services.Dialogs, 'confirm'),
  openWindow: vi.spyOn(services.WebPages, 'open'),
  /** Requests go on to the demo school. */
  send: vi.spyOn(services.WS1, 'WS1'),
  deleteAtSchool: vi.spyOn(services.Files, 'deleteAtSchool'),
}

/** For `beforeEach`: an empty device, an unchanged school, and spies that dismiss alerts and accept confirmations. */
export async function resetDevice(): Promise<void> {
  vi.resetAllMocks()
  for (const spy of [spies.openPage, spies.back, spies.exit, spies.alert]) spy.mockResolvedValue()
  spies.confirm.mockResolvedValue(2)
  spies.openWindow.mockResolvedValue(true)
  await cookieStore.delete('school-visitor')
  await Promise.all([setSchoolFaults([]), emptyDevice()])
  rereadSettings()
}

type Keys = Partial<Record<StoredKey, string | number | boolean>>

export function setKeys(keys: Keys): void {
  for (const [key, value] of Object.entries(keys)) localStorage.setItem(key, String(value))
}

/** Changes settings until the next `resetDevice`. The platform's addresses stay as they were when the test file loaded. */
export function setSettings(settings: Partial<Settings>): void {
  localStorage.setItem('device.settings', JSON.stringify({ ...readSettings(), ...settings }))
  rereadSettings()
}

interface Opening<Name extends PageName> {
  tables?: Parameters<typeof fillTables>[0]
  keys?: Keys
  input?: Pages[Name]
  settings?: Partial<Settings>
}

/** Adds the rows, keys and settings to the device, opens the page, and waits until it is ready. */
export async function open<Name extends PageName>(name: Name, opening?: Opening<Name>): Promise<void> {
  await startOpening(name, opening)
  await pageReady()
}

const screenFiles = Object.keys(import.meta.glob(['/src/screens/*/*/*.ts', '!**/*.*.ts']))
let visits = 0

/** Like `open`, without waiting: for a page that stays busy. */
export async function startOpening<Name extends PageName>(name: Name, { tables, keys = {}, input, settings = {} }: Opening<Name> = {}) {
  const file = screenFiles.find(path => path.endsWith(`/${name}/${name}.ts`))
  if (!file) throw new Error(`There is no module for the page ${name}`)
  setSettings(settings)
  setKeys(keys)
  if (tables) await fillTables(tables)
  document.body.innerHTML = '<main id="mainpage"></main>'
  document.documentElement.dataset.state = 'busy'
  setCurrentAddress(pageAddress(name, input))
  // The query makes the page's own module run again. The modules that it imports keep their state within a test file.
  await import(/* @vite-ignore */ `${file}?visit=${visits++}`)
}

export const pageReady = () => expect.poll(() => document.documentElement.dataset.state).toBe('ready')

export const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
export const field = (label: string) => page.getByLabelText(label, { exact: true })
export const checkBox = (name: string) => page.getByRole('checkbox', { name, exact: true })
export const tab = (name: string) => page.getByRole('tab', { name })
export const tap = (name: string | RegExp) => button(name).click()

/** Taps where an element is, whatever covers it or ignores the tap. */
export const tapAgain = (selector: string) => tapAt(centreOf(element(selector)))

async function tapAt({ x, y }: ReturnType<typeof centreOf>): Promise<void> {
  const hit = document.elementFromPoint(x, y) ?? document.body
  const box = hit.getBoundingClientRect()
  await page.elementLocator(hit).click({ position: { x: x - box.x, y: y - box.y }, force: true })
}

let ignoresSecondTaps = false

/** Taps an element and, as soon as the first tap has had its effect, whatever is in its place. */
export async function doubleTap(selector: string, settled: () => Promise<unknown> = pageReady): Promise<void> {
  if (!ignoresSecondTaps) ignoreSecondTaps(window)
  ignoresSecondTaps = true
  const { style } = document.documentElement
  // However slow the machine is, the second tap comes in time.
  style.setProperty('--double-tap', '3600s')
  const place = centreOf(element(selector))
  await page.elementLocator(element(selector)).click()
  await settled()
  await tapAt(place)
  await settled()
  style.removeProperty('--double-tap')
  notePress()
}

/** Taps a button and waits until the page is ready again. */
export async function tapAndWait(name: string): Promise<void> {
  await tap(name)
  await pageReady()
}

/** Taps a tab and waits until the page is ready again. */
export async function chooseTab(name: string): Promise<void> {
  await tab(name).click()
  await pageReady()
}

/** Taps an entry of the slide menu. */
export async function tapInMenu(name: string): Promise<void> {
  await tap('Menu')
  await tap(name)
}

export const headings = () => textsOf('#mainpage :is(h1, h2, h3)')
export const alerts = () => spies.alert.mock.calls.map(([[message]]) => message)
export const confirmations = () => spies.confirm.mock.calls.map(([[question]]) => question)
export const openedPages = () => spies.openPage.mock.calls.map(([[address]]) => address)

/** Waits until these pages, and no others, have been asked for. */
export const expectOpened = (...addresses: PageAddress[]) => expect.poll(openedPages).toEqual(addresses)

/** The envelopes sent so far on Android that contain the text. */
export const requests = (containing = '') =>
  spies.send.mock.calls.map(([[, , , envelope]]) => envelope).filter(envelope => envelope.includes(containing))

/** The reply zips that the school was asked to delete. */
export const deletedZips = () => spies.deleteAtSchool.mock.calls.map(([[zipFile]]) => zipFile)

/** Answers the question about unsaved input. */
export async function answerLeaveQuestion(answer: 'Stay' | 'Discard' | 'Go on' | 'Save'): Promise<void> {
  await page.getByRole('dialog').getByRole('button', { name: answer }).click()
}
