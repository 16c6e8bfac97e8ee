/*
 * Runs the learning tools page in a browser against small tables and checks what the teacher sees.
 * The tests cover which rows become cards, the folders of the toolbox, download changes,
 * descriptions and the opening of a dictionary. The device is reset before each test, so none
 * relies on what another has stored.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { pageHandlers } from '../../../frame/lifecycle/page'
import { goOffline, toasts } from '../../../testing/device'
import { cardTitles } from '../../../testing/listPages'
import { chooseTab, field, headings, open, resetDevice, spies, tap } from '../../../testing/screen'

beforeEach(resetDevice)

let resourceIds = 0
/**
 * The defaults describe a tool that gets listed, with a file extension and no download; a test
 * overrides just the columns it is about.
 */
const tool = (AssetId: number, ResourceName: string, more = {}) => ({
  ResourceId: ++resourceIds,
  AssetId,
  ResourceName,
  ResourcePath: 'Tools/index.html',
  Downloaded: 0,
  ...more,
})

/**
 * Folder 9 is missing from ToolboxChildNodes on purpose, so "Loose" can be found only under all
 * folders.
 */
const Toolbox = [tool(1, 'Number line', { FolderID: '7' }), tool(2, 'Pendulum', { FolderID: '8' }), tool(3, 'Loose', { FolderID: '9' })]
const ToolboxChildNodes = [
  { FolderID: '7', FolderName: 'Mathematics' },
  { FolderID: '8', FolderName: 'Children&#39;s science' },
]

const states = () => [...document.querySelectorAll<HTMLElement>('.resource-card')].map(card => card.dataset.download)

test('lists each asset of the atlas once, if it has a file, and resets a download that no longer runs', async () => {
  // Asset 1 has its first row without an extension. That row must drop out before the lowest Id
  // per asset is taken, or "Climates" would be lost with it. Asset 3 keeps its first row, so
  // "Rivers again" is left out.
  const Atlas = [
    tool(1, 'Without a file', { ResourcePath: 'Atlas/Rivers' }),
    tool(2, 'Without a path', { ResourcePath: null }),
    tool(3, '<i>Rivers</i>', { Downloaded: 1 }),
    tool(3, 'Rivers again'),
    tool(1, 'Climates', { Downloaded: 2 }),
  ]
  await open('LearningTools', { tables: { Atlas } })
  expect(cardTitles()).toEqual(['<i>Rivers</i>', 'Climates'])
  // State 1 survives, while the 2 of "Climates" has gone back to 0 because no download is running.
  expect(states()).toEqual(['1', '0'])
})

test.each([
  ['LessonandLearning', 'standard'],
  ['DashboardNew', 'Shared'],
])('an arrival from %s leaves the filter of the resources at %s', async (redirectTo, LearningResourceCreatedBy) => {
  await open('LearningTools', { keys: { redirectTo, LearningResourceCreatedBy: 'Shared' } })
  // The filter is reset on the strength of redirectTo, which the page itself then overwrites, so
  // the test also guards the order of these two steps.
  expect({ ...localStorage }).toMatchObject({ LearningResourceCreatedBy, redirectTo: 'LearningResourcedata', activitiesType: 'Atlas' })
})

test('narrows the toolbox by folder, and starts with all folders each time', async () => {
  await open('LearningTools', { tables: { Toolbox, ToolboxChildNodes } })
  await chooseTab('Toolbox')
  // The option is found by its decoded name, although the table holds the apostrophe as an entity.
  await field('Folder').selectOptions("Children's science")
  await expect.poll(cardTitles).toEqual(['Pendulum'])
  await chooseTab('Atlas')
  expect(headings()).toContain('No tools here yet')
  await chooseTab('Toolbox')
  // The return to the tab has dropped the choice of folder 8, and all three tools are back.
  expect(cardTitles()).toEqual(['Number line', 'Pendulum', 'Loose'])
})

// The Toolbox table does hold three tools here; without folders the page does not query them.
test('a toolbox without folders lists nothing', async () => {
  await open('LearningTools', { tables: { Toolbox } })
  await chooseTab('Toolbox')
  await expect.element(field('Folder')).toBeDisabled()
  expect(cardTitles()).toEqual([])
})

test('redraws a card only for a download of its own table', async () => {
  await open('LearningTools', { tables: { Atlas: [tool(1, 'Rivers'), tool(2, 'Climates')] } })
  // Asset 1 exists in the Atlas too, so this change would show on "Rivers" if the table were not
  // compared.
  pageHandlers().updateActivityUI?.({ table: 'Toolbox', assetId: '1', state: 1 })
  pageHandlers().updateActivityUI?.({ table: 'Atlas', assetId: '2', state: 2, sizeInMb: '1.250' })
  expect(states()).toEqual(['0', '2'])
  await expect.element(page.getByText('Downloading 1.250 MB')).toBeVisible()
})

test('shows a description with its emphasis, but without pictures or handlers', async () => {
  const Description = 'From the <em>Indus</em><img src="x" onerror="alert(1)">'
  await open('LearningTools', { tables: { Atlas: [tool(1, 'Rivers', { Description })] } })
  await tap('Description')
  await expect.element(page.getByRole('dialog')).toHaveTextContent('Description : From the Indus')
  // The em element proves that markup is kept, and the absence of an img that the picture was
  // removed.
  expect([...document.querySelectorAll('dialog :is(em, img)')].map(({ localName }) => localName)).toEqual(['em'])
})

test('opens a dictionary in the browser, but not offline', async () => {
  const address = 'https://demo.school/dictionary/english.html'
  await open('LearningTools', { tables: { Dictionary: [tool(1, 'English', { ResourcePath: address })] } })
  await chooseTab('Dictionary')
  await tap('English')
  await expect.poll(() => spies.openWindow.mock.calls).toEqual([[[{ address }]]])
  goOffline()
  await tap('English')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // Still the one call from before going offline.
  expect(spies.openWindow).toHaveBeenCalledOnce()
})
