/*
 * Lists the learning resources of the topic chosen in the picker and offers their download. An
 * arrival loads the picker first and then the resources, while a new pick or filter choice fetches
 * the resources again through displayLearningResource. The page's state lives in module variables
 * that view() reads afresh at every drawing, so a change to one of them shows only after a redraw.
 * A teacher sent here by a book also gets a download hint and a way back to that book.
 */
import { store } from '../../../base/store/store'
import { emptyChapterPicker, loadChapterPicker, subjectOrThemeName } from '../../../flows/chapters/chapterPicker'
import { creatorFilter } from '../../../flows/contentLists/creatorFilter'
import { listArrival, pickInList } from '../../../flows/contentLists/listArrival'
import { resourceList } from '../../../flows/contentLists/resourceList'
import { checkIfContentDisclaimersExist } from '../../../flows/resources/contentDisclaimers'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { openWebAppFromList } from '../../../frame/navigation/handOff'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage } from '../../../plugin/toast'
import { resourcesOfChapter } from './LearningResourcedata.data'
import { learningResourcesView } from './LearningResourcedata.view'
import { learningResourceCard } from './learningResourceCard'

const filter = creatorFilter('resources')
const list = resourceList({ onChange: redraw })
const arrival = listArrival({
  page: 'LearningResourcedata',
  filter,
  usage: 'learningResources.html',
  load: functionToLoadLessonResources,
  beforeSync: () => store.set('previousPageName', 'LearningResourcedata'),
  afterReport: () => redirect('LessonandLearning'),
})

/** A book has sent the teacher here to download the resources that it links to. */
const isSentByBook = store.get('NavigatedFromMyBook') === 'MyBooksData'
/**
 * Read while the module loads, so that goBack can put this chapter back whatever the key holds by
 * then.
 */
const chapterOnArrival = store.get('ChapterDropDown')

let picker = emptyChapterPicker('resources')
/**
 * Stays false until the first query has finished; view() then passes undefined cards, and no empty
 * notice appears too early.
 */
let isListed = false
let hasDisclaimers = false
let isHintGiven = false

page('LearningResourcedata', {
  header: { sync: arrival.sync },
  on: { ...arrival.on, ...list.on },
  view,
  // The key in which LearningTools leaves its tab is blanked before the arrival starts to load.
  ready() {
    store.set('activitiesType', '')
    return arrival.arrive()
  },
})

/**
 * The two loads do not depend on each other, but the picker must be assigned before
 * displayLearningResource reads its plan and topic.
 */
async function functionToLoadLessonResources(): Promise<void> {
  ;[picker, hasDisclaimers] = await Promise.all([loadChapterPicker('resources'), checkIfContentDisclaimersExist()])
  await displayLearningResource()
}

/**
 * Without a topic the list is empty and no query is made.
 */
async function displayLearningResource(): Promise<void> {
  const { planId, topicId } = picker
  const resources = topicId ? await resourcesOfChapter(planId, topicId, filter.createdBy()) : []
  isListed = true
  await list.show(resources)
  if (isSentByBook && !isHintGiven) giveChapterDownloadHint()
}

/**
 * The flag has two uses: it keeps the hint to one showing per page load, and it makes the download
 * button shake from the redraw onwards.
 */
function giveChapterDownloadHint(): void {
  isHintGiven = true
  redraw()
  CustomMessage('Please download all Learning resources in this chapter to play Ebook seamlessly.')
}

function goBack(): Promise<void> {
  if (!isSentByBook) return returnTo('LessonandLearning')
  store.set('NavigatedFromMyBook', '')
  store.set('ChapterDropDown', chapterOnArrival)
  return returnTo('MyBooksData')
}

function redraw(): void {
  draw(view())
}

function view() {
  const cards = list.resources.map(resource =>
    learningResourceCard(resource, { showsSharer: filter.isShared(), open: () => list.open(resource) }),
  )
  return learningResourcesView({
    title: subjectOrThemeName(),
    picker,
    // Without a plan, as in a theme that has no subjects, there is nothing to ask the server for.
    filter: isListed && picker.planId ? filter.menu(displayLearningResource) : undefined,
    cards: isListed ? cards : undefined,
    chapterDownload: list.offersChapterDownload ? { download: list.downloadChapter, shakes: isHintGiven } : undefined,
    back: goBack,
    // The new picker has to be in place before the list loads, because the query takes its ids
    // from there.
    pick: entry =>
      busy(async () => {
        picker = await pickInList(picker, entry, filter)
        await displayLearningResource()
      }),
    openDisclaimer: hasDisclaimers ? () => redirect('ContentDisclaimer') : undefined,
    openWebApp: openWebAppFromList(),
  })
}
