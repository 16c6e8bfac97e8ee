/*
 * Runs the chapter and concept pickers against a filled device database and checks three results:
 * the entries offered, the picker returned and the keys left in the store. Each test starts on an
 * emptied device with teacher 501 signed in, and the setup of each group then adds its own keys
 * and rows. The concept loader takes what the chapter loader returns, so the chapter picker is
 * loaded first throughout.
 */
import { render } from 'lit-html'
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../base/store/store'
import { emptyDevice, fillTables } from '../../testing/device'
import { type PickerEntry, type TopicPicker, topicPicker } from '../../ui/forms/topicPicker'
import { type ChapterPicker, loadChapterPicker, loadConceptPicker, pickChapter } from './chapterPicker'

/**
 * The defaults describe a chapter, since `ParentId` is 0. `more` is spread last so that a row can
 * override one of them, for example `ParentId: 1` for a concept of chapter 1.
 */
const topic = (TopicID: string, TopicTitle: string, more = {}) => ({
  TopicID,
  TopicTitle,
  UserID: '501',
  subjectid: '70',
  ParentId: 0,
  ...more,
})

const textsOf = ({ entries }: TopicPicker) => entries.map(({ text }) => text)

/** Picks an entry in the drawn menu. */
async function pick(picker: ChapterPicker, text: string): Promise<ChapterPicker> {
  const host = document.body.appendChild(document.createElement('div'))
  // The executor runs at once, so the menu is drawn before the next line looks for it. `resolve`
  // serves as the menu's pick handler, and the promise therefore yields the picked entry.
  const chosen = new Promise<PickerEntry>(resolve => render(topicPicker(picker, resolve), host))
  await page.getByRole('combobox', { name: picker.label }).selectOptions(text)
  host.remove()
  return pickChapter(picker, await chosen)
}

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', '501')
})

describe('the chapters of a subject', () => {
  beforeEach(async () => {
    store.set('subjectId', '70')
    // `orderString` and `orderId` sort chapters 1 and 2 in opposite ways, which shows which column
    // a list uses. Rows 3, 4, 5 and 11 each miss one condition of the chapter query: not deleted,
    // this teacher, this subject, no parent.
    await fillTables({
      Topic: [
        topic('2', 'Newton&#39;s laws', { orderString: 'b', orderId: 1 }),
        topic('1', 'Light', { orderString: 'a', orderId: 2 }),
        topic('3', 'Deleted', { TransactionType: 'D' }),
        topic('4', 'Of a colleague', { UserID: '502' }),
        topic('5', 'Fractions', { subjectid: '71' }),
        topic('11', 'Mirrors', { ParentId: 1 }),
        topic('12', 'Deleted concept', { ParentId: 1, TransactionType: 'D' }),
      ],
    })
  })

  // Numbers are given before the entry for all is put in front, so "Light" stays 1 in `tests`.
  // Only `activities` sorts by `orderId`, which puts Newton's laws first.
  test.each([
    ['resources', ['1. Light', "2. Newton's laws"]],
    ['tests', ['All Chapters', '1. Light', "2. Newton's laws"]],
    ['activities', ['All Chapters', "Newton's laws", 'Light']],
  ] as const)('as %s list them', async (list, texts) => {
    expect(textsOf(await loadChapterPicker(list))).toEqual(texts)
  })

  // Chapter 5 belongs to subject 71 and is not among the entries. `TopicID` still holds 1 after
  // the pick of 2, because loading stores the first chapter there and an ordinary pick leaves that
  // key alone.
  test('a chapter of another subject gives way to the first, and a pick is remembered', async () => {
    store.set('ChapterDropDown', '5')
    const picker = await loadChapterPicker('books')
    expect(picker.topicId).toBe('1')
    await pick(picker, "2. Newton's laws")
    expect(await loadChapterPicker('books')).toMatchObject({ planId: '70', topicId: '2' })
    expect(localStorage).toMatchObject({ ChapterDropDown: '2', chapterName: "2. Newton's laws", TopicID: '1' })
  })

  test('without chapters the picker is disabled and the keys stay', async () => {
    store.set('subjectId', '72')
    store.set('ChapterDropDown', '5')
    expect(await loadChapterPicker('tests')).toMatchObject({ entries: [], disabled: true, topicId: undefined })
    expect(store.get('ChapterDropDown')).toBe('5')
  })

  // `disabled` depends on the concepts found, not on the entries, so a lone "All Concept" is
  // disabled. Chapter "" matches "All Chapters", for which no concepts are queried. Where concept
  // 11 is not offered, the first entry's empty value replaces it in the store.
  test.each([
    ['1', ['All Concept', 'Mirrors'], { disabled: false }, '11'],
    ['2', ['All Concept'], { disabled: true }, ''],
    ['', ['All Concept'], { disabled: true }, ''],
  ])('the concepts of chapter "%s"', async (chapter, texts, state, concept) => {
    store.set('ChapterDropDown', chapter)
    store.set('ConceptDropDown', '11')
    const concepts = await loadConceptPicker(await loadChapterPicker('activities'))
    expect(textsOf(concepts)).toEqual(texts)
    expect(concepts).toMatchObject(state)
    expect(store.get('ConceptDropDown')).toBe(concept)
  })

  test('a subject without concepts forgets the concept of another', async () => {
    store.set('subjectId', '71')
    store.set('ConceptDropDown', '11')
    expect(await loadConceptPicker(await loadChapterPicker('activities'))).toMatchObject({ disabled: true })
    expect(store.get('ConceptDropDown')).toBe('')
  })
})

describe('the subjects of a pre-primary theme', () => {
  const ThemeName = 'Let&#39;s Play'
  const subject = (planclasid: string, subjectname: string, ClassSectionID = '9') => ({
    planclasid,
    subjectid: planclasid,
    subjectname,
    ClassSectionID,
    classType: 'Pre-KG',
  })
  const ofTheme = { subjectid: '80', PlanClassId: 80, themeId: '6' }

  beforeEach(async () => {
    store.set('classType', 'Pre-KG')
    store.set('ClassSectionId', '9')
    store.set('ThemeName', ThemeName)
    // Subject 82 has another theme and 83 another section, which leaves 80 and 81. Only 80 has a
    // chapter for the theme. Its concept 21 carries the same theme id and comes first in the rows,
    // so the lookup finds chapter 20 only by asking for `ParentId` 0.
    await fillTables({
      Subject: [subject('80', 'English'), subject('81', 'Hindi'), subject('82', 'Art'), subject('83', 'Of another section', '10')],
      Theme: [{ PlanClassId: 82, ThemeName: 'Food' }, ...[80, 81, 83].map(PlanClassId => ({ PlanClassId, ThemeName, themeId: '6' }))],
      Topic: [topic('21', 'Rhymes', { ...ofTheme, ParentId: 20 }), topic('20', 'Play', ofTheme)],
    })
  })

  // The lists differ in the keys that take the picked plan. `ChapterDropDown` first receives plan
  // 80 and is then overwritten with the theme's chapter, 20.
  test.each([
    ['resources', { subjectId: '80', planclasid: '' }],
    ['books', { subjectId: '', planclasid: '80' }],
  ] as const)('%s list the chapter of the theme, not its concept', async (list, keys) => {
    const picker = await loadChapterPicker(list)
    expect(textsOf(picker)).toEqual(['1. English', '2. Hindi'])
    expect(picker).toMatchObject({ label: 'Subjects', planId: '80', topicId: '20' })
    expect({ subjectId: store.get('subjectId'), planclasid: store.get('planclasid') }).toEqual(keys)
    expect(localStorage).toMatchObject({ ChapterDropDown: '20', TopicID: '20' })
  })

  // After the pick the store holds chapter 22, while the entries carry plan ids. The second load
  // has to translate 22 back to plan 81 to find its entry, and it does so for a different list.
  test('the picked subject is remembered', async () => {
    await fillTables({ Topic: [topic('22', 'Songs', { subjectid: '81', PlanClassId: 81, themeId: '6' })] })
    await pick(await loadChapterPicker('lessonPlans'), '2. Hindi')
    expect(await loadChapterPicker('tests')).toMatchObject({ planId: '81', topicId: '22', selected: { text: '2. Hindi' } })
  })

  // No chapter is found for plan 81, so `ChapterDropDown` keeps the plan id itself.
  test('a subject without a chapter in the theme has nothing to list', async () => {
    expect(await pick(await loadChapterPicker('books'), '2. Hindi')).toMatchObject({ planId: '81', topicId: undefined })
    expect(localStorage).toMatchObject({ ChapterDropDown: '81', planClassId: '81' })
  })

  test('concepts have no entry for all', async () => {
    expect(textsOf(await loadConceptPicker(await loadChapterPicker('tests')))).toEqual(['Rhymes'])
  })
})
