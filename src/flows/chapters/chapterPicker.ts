import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import type { PickerEntry, TopicPicker } from '../../ui/forms/topicPicker'
import { leaveGoneSubject } from '../classes/goneSubject'
import { chaptersOf, conceptsOf, planOfTopic, subjectsOfTheme, type Titled, type TopicOrder, topicOfTheme } from './topicQueries'

/** How the pickers of the content lists differ. */
interface PickerRules {
  /** The keys that take the picked plan in a pre-primary class. With none, the list has no pre-primary variant. */
  planKeys: readonly ('subjectId' | 'planclasid' | 'planClassId')[]
  order: TopicOrder
  isNumbered: boolean
  offersAll: boolean
}

const usual: PickerRules = { planKeys: ['planclasid', 'planClassId'], order: 'orderString', isNumbered: true, offersAll: false }

const rulesOf = {
  resources: { ...usual, planKeys: ['subjectId'] },
  books: usual,
  lessonPlans: usual,
  tests: { ...usual, offersAll: true },
  activities: { planKeys: [], order: 'orderId', isNumbered: false, offersAll: true },
} satisfies Record<string, PickerRules>

type ContentList = keyof typeof rulesOf

export interface ChapterPicker extends TopicPicker {
  list: ContentList
  /** The plan whose content is listed: that of the subject, or the one picked within a pre-primary theme. */
  planId: string
  /** The chapter to list, empty for all chapters. Undefined when there is none, and the page shows its empty state. */
  topicId: string | undefined
}

export const isPrePrimary = () => store.get('classType').toLowerCase() === 'pre-kg'

/** The title of a content list: the theme in a pre-primary class, otherwise the subject. */
export const subjectOrThemeName = () => (isPrePrimary() ? ASCIIToString(store.get('ThemeName')) : store.get('SubjectName'))

const picksSubjects = (list: ContentList) => isPrePrimary() && rulesOf[list].planKeys.length > 0

/** The picker without entries, as a page draws it before they are loaded. */
export const emptyChapterPicker = (list: ContentList): ChapterPicker => ({
  id: 'Chapter',
  label: picksSubjects(list) ? 'Subjects' : 'Chapter',
  entries: [],
  selected: undefined,
  disabled: true,
  list,
  planId: store.get('subjectId'),
  topicId: undefined,
})

/** Loads the entries and picks the remembered one, or the first. */
export async function loadChapterPicker(list: ContentList): Promise<ChapterPicker> {
  const entries = picksSubjects(list) ? await populateSubjectsThemes() : await populateChapters(rulesOf[list])
  // The subject may have gone with a synchronisation on another page, from which the teacher now comes back.
  if (!entries.length) await leaveGoneSubject()
  const picker = { ...emptyChapterPicker(list), entries, disabled: entries.length === 0 }
  const entry = rememberedOrFirst(entries, await rememberedChoice(list))
  return entry ? pickChapter(picker, entry) : picker
}

/** A pre-primary subject is remembered by its chapter, if it has one in the theme. */
async function rememberedChoice(list: ContentList): Promise<string> {
  const remembered = store.get('ChapterDropDown')
  return (picksSubjects(list) && (await planOfTopic(remembered))) || remembered
}

/** Stores the choice and returns the picker with it. For a pre-primary subject it looks up the theme's chapter. */
export async function pickChapter(picker: ChapterPicker, selected: PickerEntry): Promise<ChapterPicker> {
  const { value, text } = selected
  store.set('ChapterDropDown', value)
  if (!picksSubjects(picker.list)) {
    store.set('chapterName', text)
    return { ...picker, selected, topicId: value }
  }
  for (const key of rulesOf[picker.list].planKeys) store.set(key, value)
  const topicId = await topicOfTheme(value)
  if (topicId) {
    store.set('ChapterDropDown', topicId)
    store.set('TopicID', topicId)
  }
  return { ...picker, selected, planId: value, topicId }
}

export const emptyConceptPicker: TopicPicker = {
  id: 'Concept',
  label: 'Concept',
  entries: [],
  selected: undefined,
  disabled: true,
}

/** Loads the concepts of the picked chapter and picks the remembered one, or the first. It is disabled until a chapter is picked. */
export async function loadConceptPicker({ list, planId, topicId }: ChapterPicker): Promise<TopicPicker> {
  if (topicId === undefined) return emptyConceptPicker
  const concepts = topicId ? await conceptsOf(planId, topicId, rulesOf[list].order) : []
  const entries = [...(picksSubjects(list) ? [] : [allEntry('All Concept')]), ...concepts.map(plainEntry)]
  const picker = { ...emptyConceptPicker, entries, disabled: concepts.length === 0 }
  return pickConcept(picker, rememberedOrFirst(entries, store.get('ConceptDropDown')))
}

/** Stores the choice and returns the picker with it. */
export function pickConcept(picker: TopicPicker, selected: PickerEntry | undefined): TopicPicker {
  store.set('ConceptDropDown', selected?.value ?? '')
  store.set('chapterName', selected?.text ?? '')
  return { ...picker, selected }
}

async function populateChapters({ order, isNumbered, offersAll }: PickerRules): Promise<PickerEntry[]> {
  const chapters = await chaptersOf(store.get('subjectId'), order)
  const [first] = chapters
  if (!first) return []
  // The external teacher web app opens at the first chapter, whichever is picked.
  store.set('TopicID', first.value)
  return [...(offersAll ? [allEntry('All Chapters')] : []), ...chapters.map(isNumbered ? numberedEntry : plainEntry)]
}

const populateSubjectsThemes = async () => (await subjectsOfTheme()).map(numberedEntry)

const rememberedOrFirst = (entries: readonly PickerEntry[], remembered: string) =>
  entries.find(({ value }) => value === remembered) ?? entries[0]

const plainEntry = (item: Titled): PickerEntry => ({ ...item, text: item.title })
const numberedEntry = (item: Titled, index: number): PickerEntry => ({ ...item, text: `${index + 1}. ${item.title}` })
const allEntry = (title: string) => plainEntry({ value: '', title })
