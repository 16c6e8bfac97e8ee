/*
 * Opens the reports landing page on filled tables and checks which class and subject it picks,
 * stores and shows, and which tiles can be tapped. Most tests share one set of sections and
 * subjects, and vary the stored keys or the section picked. The device is reset and the user set
 * before each test, so no choice carries over.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { pick, pickedEntries } from '../../../testing/listPages'
import { expectOpened, open, resetDevice, setKeys, tap } from '../../../testing/screen'
import { elements, textsOf } from '../../../testing/testPage'
import '../../../ui/theme/base.css'

const section = (ClassSectionID: string, ClassSectionName: string, UserID = '501') => ({
  UserID,
  ClassSectionID,
  ClassSectionName,
  isUserTaged: 1,
})
const subject = (ClassSectionID: string, subjectid: string, subjectname: string) => ({
  UserID: '501',
  ClassSectionID,
  subjectid,
  subjectname,
  isUserTaged: 1,
})
/**
 * Holds rows that must not be offered: section 4 belongs to user 502, and section 5 and subject 10
 * are not tagged. Section 3 has no subjects. The stored order differs from the expected one, as
 * VII-A comes last of the three usable sections and is still picked first.
 */
const tables = {
  ClassSection: [
    section('3', 'new wing'),
    section('2', 'VII-B'),
    section('1', 'VII-A'),
    section('4', 'II-A', '502'),
    { ...section('5', 'Lost'), isUserTaged: 0 },
  ],
  Subject: [
    { ...subject('1', '10', 'Algebra, lost'), isUserTaged: 0 },
    subject('1', '11', 'Science'),
    subject('1', '12', 'children&#39;s art'),
    subject('2', '21', 'Hindi'),
    subject('2', '22', 'Music'),
  ],
}

const enabledTiles = () => textsOf('.report-tiles button:enabled')
const storedChoice = () => (['ClassSectionId', 'ClassSectionName', 'subjectId', 'SubjectName'] as const).map(key => store.get(key))

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
})

// Keys go in as numbers and are read back as strings. In the last case subject 11 belongs to
// section 1, so section 2 falls back to Hindi.
test.each([
  ['the first entries without a stored choice', { ClassSectionId: '', subjectId: '' }, ['1', 'VII-A', '12', "children's art"]],
  ['the stored choice', { ClassSectionId: 2, subjectId: 22 }, ['2', 'VII-B', '22', 'Music']],
  ['the first subject in place of one that is not offered', { ClassSectionId: 2, subjectId: 11 }, ['2', 'VII-B', '21', 'Hindi']],
])('shows and stores %s', async (_, keys, stored) => {
  await open('ReportsLandingPage', { tables, keys })
  expect(storedChoice()).toEqual(stored)
  expect(pickedEntries()).toEqual([stored[1], stored[3]])
})

test('a small phone shows the whole names of the class and the subject', async () => {
  await page.viewport(360, 740)
  await open('ReportsLandingPage', { tables: { ClassSection: [section('1', 'Level 1-A')], Subject: [subject('1', '11', 'Mathematics')] } })
  for (const picker of elements('select')) {
    // Taken before the style changes. Afterwards picker.offsetWidth is the width that the longest
    // name needs.
    const { offsetWidth } = picker
    picker.style.width = 'max-content'
    expect(offsetWidth).toBeGreaterThanOrEqual(picker.offsetWidth)
  }
})

// ScType starts as "earlier", which shows that the last two tiles leave it alone.
test.each([
  ['Test Report', 'AllReports', 'Test'],
  ['Lab Activity Report', 'AllReports', 'LabActivity'],
  ['Cumulative Report', 'CumulativeReport', 'earlier'],
  ['Dashboard', 'Dashboard', 'earlier'],
] as const)('"%s" opens %s', async (control, pageName, type) => {
  await open('ReportsLandingPage', { tables, keys: { ScType: 'earlier' } })
  await tap(control)
  await expectOpened(pageName)
  expect(store.get('ScType')).toBe(type)
})

test('a section without subjects offers only the cumulative report', async () => {
  await open('ReportsLandingPage', { tables })
  // Four kinds of work and the cumulative report.
  expect(enabledTiles()).toHaveLength(5)
  await pick('Class', 'new wing')
  expect(enabledTiles()).toEqual(['Cumulative Report'])
})

// Without tables there is no section, so the selectors show their placeholders and are disabled.
test('a teacher without sections can choose nothing', async () => {
  await open('ReportsLandingPage')
  expect(pickedEntries()).toEqual(['Class', 'Subjects'])
  expect([enabledTiles(), document.querySelector('select:enabled')]).toEqual([[], null])
})
