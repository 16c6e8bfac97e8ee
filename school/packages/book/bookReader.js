/**
 * Runs a book whose pages lie side by side in main and reports the reader's place to a SCORM
 * run-time. Buttons go through turnTo, which scrolls and then calls showPlace; a swipe only
 * scrolls, and the scroll handler calls showPlace. Both paths share current and pageWidth, and
 * showPlace saves the place. LMSInitialize must come before the first read, and LMSFinish last.
 */
const shelf = document.querySelector('main')
const pages = [...shelf.children]
const note = document.querySelector('textarea')
const api = findApi(window)
const openedAt = Date.now()
let current = 0
let pageWidth = 0

/** Looks for the SCORM run-time in the windows around this one. */
function findApi(view) {
  // The topmost window is its own parent, which ends the search. Without a run-time, reads give an
  // empty string and writes do nothing.
  return view.API ?? (view === view.parent ? undefined : findApi(view.parent))
}

const read = element => api?.LMSGetValue(element) ?? ''
const write = (element, value) => api?.LMSSetValue(element, String(value))

function turnTo(index) {
  const page = Math.max(0, Math.min(pages.length - 1, index))
  pageWidth = shelf.clientWidth
  shelf.scrollTo({ left: page * pageWidth })
  showPlace(page)
}

function showPlace(page) {
  current = page
  for (const [index, sheet] of pages.entries()) sheet.inert = index !== page
  document.querySelector('output').value = `Page ${page + 1} of ${pages.length}`
  document.querySelector('progress').value = page + 1
  document.querySelector('#previous').disabled = page === 0
  document.querySelector('#next').disabled = page === pages.length - 1
  savePlace(page + 1)
}

/** The platform takes the maximum score for the share of the book that has been read. */
function savePlace(pageNumber) {
  // Turning back never lowers the score: page 3 of 8 saves 38, and page 2 afterwards keeps it.
  const percent = Math.max(Math.round((100 * pageNumber) / pages.length), Number(read('cmi.core.score.max')))
  write('cmi.core.lesson_location', pageNumber)
  write('cmi.core.score.max', percent)
  write('cmi.core.lesson_status', percent === 100 ? 'completed' : 'incomplete')
}

const saveNote = () => write('cmi.suspend_data', JSON.stringify({ note: note.value }))

function savedNote() {
  try {
    // An empty string is not valid JSON, so a first visit lands in the catch.
    return JSON.parse(read('cmi.suspend_data')).note
  } catch {
    return 'यह कहानी कल कक्षा में पढ़नी है।'
  }
}

function finish() {
  // The elapsed time is read as a date from the epoch: 754 seconds give 00:12:34.
  write('cmi.core.session_time', new Date(Date.now() - openedAt).toISOString().slice(11, 19))
  write('cmi.core.exit', 'suspend')
  api?.LMSFinish('')
}

function playFilm(event) {
  event.preventDefault()
  const dialog = document.querySelector('#film')
  const video = dialog.querySelector('video')
  video.onerror = () => {
    video.hidden = true
    dialog.querySelector('p').hidden = false
  }
  dialog.onclose = () => video.pause()
  Object.assign(video, { src: event.currentTarget.href, autoplay: true })
  dialog.showModal()
}

api?.LMSInitialize('')
note.value = savedNote()
saveNote()
// The saved place counts from 1, and nothing saved means page 1.
turnTo((Number(read('cmi.core.lesson_location')) || 1) - 1)

document.querySelector('#previous').onclick = () => turnTo(current - 1)
document.querySelector('#next').onclick = () => turnTo(current + 1)
document.querySelector('#open-note').onclick = () => document.querySelector('#note').showModal()
for (const link of document.querySelectorAll('a.film')) link.onclick = playFilm
note.oninput = saveNote
shelf.onscroll = () => {
  const page = Math.round(shelf.scrollLeft / pageWidth)
  // Turning the device scrolls too, but must not turn the page.
  if (shelf.clientWidth === pageWidth && page !== current) showPlace(page)
}
// Scrolls back to the current page at the new width.
new ResizeObserver(() => turnTo(current)).observe(shelf)
addEventListener('beforeunload', finish)
