/*
 * Runs the earlier header entries against a simulated device and checks what the user would
 * notice: launched links, alerts, toasts and opened pages. The launcher service is spied on, so no
 * other app has to exist. Each test starts from a reset device with a launch that succeeds and the
 * address "Tests"; a test that needs a refusal or another platform sets it up itself.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../../base/store/store'
import { isStored } from '../../../device/files/storedFiles'
import { services } from '../../../device/services'
import { setCurrentAddress } from '../../../frame/navigation/currentPage'
import { toasts } from '../../../testing/device'
import { alerts, expectOpened, openedPages, resetDevice, setKeys, setSettings, tap } from '../../../testing/screen'
import { CommonHeader_zorv, copyDatabaseForDiagnosis, LoadMyGlimmerfold, openGateway, redirectingToProfilePage } from './retiredEntries'

const launch = vi.spyOn(services.callvenderapp, 'run')
/**
 * The link is the second item of the list that each launch gets as its first argument.
 */
const links = () => launch.mock.calls.map(([[, link]]) => link)

const MISSING = 'The requested My glimmer fold app is not available on your device'

beforeEach(async () => {
  await resetDevice()
  launch.mockResolvedValue(true)
  setCurrentAddress('Tests')
})

// Names are matched exactly: "7a" has a rule of its own, while "vii" fails by its case and "Grade
// 11" lies beyond the ten known classes. Those two launch nothing and only raise the alert.
test.each([
  ['7a', 'VII'],
  ['Grade 4', 'IV'],
  ['Grade IX', 'IX'],
  ['Ten', 'X'],
  ['1', 'I'],
  ['vii', undefined],
  ['Grade 11', undefined],
])('the sibling app opens for class %s as %s', async (classname, numeral) => {
  setKeys({ classname, ServerURL: 'demo.school' })
  await LoadMyGlimmerfold()
  expect(links()).toEqual(numeral ? [`glimmerfold://?class=${numeral}&server=demo.school`] : [])
  expect(alerts()).toEqual(numeral ? [] : [MISSING])
})

test('a launch that the device refuses is reported', async () => {
  setKeys({ classname: 'V' })
  // A rejected launch must end in the same alert as an unknown class, not in an error for the
  // caller.
  launch.mockRejectedValue(new Error('No such app'))
  await LoadMyGlimmerfold()
  expect(alerts()).toEqual([MISSING])
})

test('iOS has neither the sibling app nor the gateway', async () => {
  setKeys({ classname: 'V' })
  setSettings({ platform: 'ios' })
  await openGateway()
  await LoadMyGlimmerfold()
  // The list puts toasts before alerts, whatever the order in which they appeared.
  expect([...toasts(), ...alerts()]).toEqual([
    'This feature is not supported to iOS devices',
    'My glimmer fold is not available for iOS devices',
  ])
  expect([...links(), ...openedPages()]).toEqual([])
})

test('the shortcuts open the gateway and the profile', async () => {
  await openGateway()
  await redirectingToProfilePage()
  expect(openedPages()).toEqual(['gateway', 'Profile'])
  // The key holds the page that was left, not the profile that was opened.
  expect(store.get('currentPage')).toBe('Tests')
})

test('the header variant leads to the classic dashboard and the web reports', async () => {
  render(CommonHeader_zorv(), document.body.appendChild(document.createElement('div')))
  await tap('Morning Bell, home')
  await expectOpened('Dashboard')
  await tap('Reports')
  await expectOpened('Dashboard', 'intermediate_page')
  expect(store.get('FromPage')).toBe('reportPage')
  expect(toasts()).toEqual(['Please wait while it is been redirecting to ReportPage'])
})

test('the database is copied for a diagnosis', async () => {
  const path = await copyDatabaseForDiagnosis()
  expect(path).toBe('/storage/hndldWSToGetSubTstQsFilexmlRes/PymVantrel.db')
  expect(await isStored(path)).toBe(true)
})
