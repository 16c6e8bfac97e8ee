/*
 * Lists the books of a chapter, a pre-primary theme or a whole subject, and opens them or their
 * reports. On arrival the chapter picker is loaded first, because the book query takes its plan
 * and topic from it. Choosing a tab or a chapter updates the store or the picker and then runs the
 * same query again. The view is always built afresh from the shared `picker`, `isListed` and
 * `list`, so these must be up to date before a redraw.
 */
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { recordActivity } from '../../../flows/account/session'
import { endAbandonedReadingTimes } from '../../../flows/books/readingTime'
import { emptyChapterPicker, isPrePrimary, loadChapterPicker, pickChapter, subjectOrThemeName } from '../../../flows/chapters/chapterPicker'
import { creatorFilter } from '../../../flows/contentLists/creatorFilter'
import { listArrival } from '../../../flows/contentLists/listArrival'
import { isDownloaded, type ListedResource } from '../../../flows/contentLists/listedResources'
import { resourceList } from '../../../flows/contentLists/resourceList'
import { syncCourseTrackingData } from '../../../flows/resources/contentUsage'
import { logLastUserActvityTimeToDB } from '../../../flows/sync/activity'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { openWebAppFromList, redirectingToReportsPage } from '../../../frame/navigation/handOff'
import { returnTo } from '../../../frame/navigation/navigation'
import type { PickerEntry } from '../../../ui/forms/topicPicker'
import { bookCard } from '../../../ui/resources/bookCard'
import { type Shelf, selectBooks } from './MyBooksData.data'
import { type BookTab, myBooksView } from './MyBooksData.view'

/** These classes may have e-books for the whole year, and have no reports on their books. */
const isMiddleSchool = ['VI', 'VII', 'VIII'].includes(store.get('ClassName'))
/**
 * Read once when the module loads. Class VII with the key at '1' gets the two tabs; class IX does
 * not, whatever the key says.
 */
const isSubjectLevelBooksEnabled = isMiddleSchool && store.get('isClassLevelBooksEnabled') === '1'

const filter = creatorFilter('resources')
const list = resourceList({ onChange: redraw, isSubjectLevelBooksEnabled })
const arrival = listArrival({ page: 'MyBooksData', filter, load: functionToLoadLessonResources, recordVisit, refreshesSetAfterSync: false })

let picker = emptyChapterPicker('books')
/**
 * Tells a list that is not loaded yet from one that is loaded and empty. It stays true after the
 * first load.
 */
let isListed = false

page('MyBooksData', {
  header: { sync: arrival.sync },
  on: { ...arrival.on, ...list.on },
  view,
  async ready() {
    store.set('activitiesType', '')
    store.set('isFromPage', '')
    // Where there are no tabs the remembered choice is dropped. With tabs it is kept, so the page
    // reopens on the tab that was left.
    if (!isSubjectLevelBooksEnabled) store.set('isEbooksTypeEnabled', false)
    await Promise.all([endAbandonedReadingTimes(), arrival.arrive()])
  },
})

/** Back from the player it does not ask for the server's time, which would compete with the upload of the progress. */
function recordVisit(): Promise<unknown> {
  if (isPrePrimary()) return recordActivity()
  const isBackFromPlayer = store.get('isSCORMContentLoad') === '1'
  // Cleared once it is read, so that a later visit does not count as another return from the
  // player.
  store.set('isSCORMContentLoad', 0)
  return isBackFromPlayer ? logLastUserActvityTimeToDB() : recordActivity()
}

async function functionToLoadLessonResources(): Promise<void> {
  picker = await loadChapterPicker('books')
  await displayLearningResource()
}

async function displayLearningResource(): Promise<void> {
  const { planId, topicId } = picker
  // Without a topic no query runs and the list is shown empty. The creator is asked for on each
  // load, so the current filter applies.
  const books = topicId ? await selectBooks({ shelf: shelf(), planId, topicId, createdBy: filter.createdBy() }) : []
  // Set before `show`, so that a redraw during it already draws the cards or the notice for an
  // empty shelf.
  isListed = true
  await list.show(books)
  // Not awaited, so the page does not wait for the tracking data to sync.
  syncCourseTrackingData()
}

function shelf(): Shelf {
  if (isPrePrimary()) return 'theme'
  // A page without tabs has no selected tab and so lists a chapter. Class VII with tabs and the
  // stored value 'true' lists the subject.
  return selectedTab() === 'Ebooks' ? 'subject' : 'chapter'
}

function selectedTab(): BookTab | undefined {
  if (!isSubjectLevelBooksEnabled) return undefined
  return store.get('isEbooksTypeEnabled') === 'true' ? 'Ebooks' : 'Workbooks'
}

async function chooseTab(tab: BookTab): Promise<void> {
  // The boolean is read back as the text 'true' or 'false'. It has to be stored before the reload,
  // which finds its shelf through it.
  store.set('isEbooksTypeEnabled', tab === 'Ebooks')
  await displayLearningResource()
}

async function pick(entry: PickerEntry): Promise<void> {
  picker = await pickChapter(picker, entry)
  await displayLearningResource()
}

async function redirectToEbookReportPage({ assetId, subjectId, planClassId }: ListedResource): Promise<void> {
  store.set('assetId', assetId)
  store.set('subjectIdForReport', subjectId)
  store.set('planclasid', planClassId)
  store.set('isFromPage', 'Ebook')
  // The keys above identify the book for the report, so they are written before the page is left.
  await redirectingToReportsPage()
}

function cardOf(book: ListedResource) {
  const hasReport = isDownloaded(book) && !isMiddleSchool
  return bookCard(
    { ...book, open: () => list.open(book), openReport: hasReport ? () => busy(() => redirectToEbookReportPage(book)) : undefined },
    {
      classType: store.get('classType'),
      className: store.get('ClassName'),
      subjectName: isPrePrimary() ? (picker.selected?.title ?? '') : store.get('SubjectName'),
      themeName: ASCIIToString(store.get('ThemeName')),
    },
  )
}

function redraw(): void {
  draw(view())
}

function view() {
  return myBooksView({
    title: subjectOrThemeName(),
    tab: selectedTab(),
    picker,
    cards: isListed ? list.resources.map(cardOf) : undefined,
    back: () => returnTo('LessonandLearning'),
    chooseTab: tab => busy(() => chooseTab(tab)),
    pick: entry => busy(() => pick(entry)),
    downloadChapter: list.offersChapterDownload ? list.downloadChapter : undefined,
    openWebApp: openWebAppFromList(),
  })
}
