import { CONTENT_ATTACHED } from '../../ui/content/contentFrame'
import { openLinksInFrames } from './frameLinks'

// The pages of books and lessons would fill the browser's history: the back key would turn them back one by one, and a book
// would store the earlier page as its bookmark.

/** A page in a frame, or one of the states that the page has pushed, such as the sheets of a book. */
interface Place {
  frame: HTMLIFrameElement
  address: string
  state: unknown
  /** Shared by the places of one page, which are changed without loading it again. */
  page: symbol
}

/** The places before and after those that show, in all frames. */
const visits: Record<'behind' | 'ahead', Place[]> = { behind: [], ahead: [] }
const shown = new WeakMap<HTMLIFrameElement, Place>()

/**
 * Calls `onNavigation` whenever content has moved to another page and so added an entry to the history. This covers all
 * frames of the document, and those within them. Content that goes back itself gets its earlier page or state.
 */
export function watchContentHistory(root: Document, onNavigation: () => void): void {
  const moved = (place: Place) => {
    const before = shown.get(place.frame)
    if (before?.address !== place.address) shown.set(place.frame, place)
    if (before === undefined || before.address === 'about:blank' || hasReplaced(before, place)) {
      leaveStart(place)
      // Such a page adds no entry, unless it pushes a state while it loads.
      return place.state === null ? undefined : onNavigation()
    }
    if (before.address !== place.address) leave(before)
    onNavigation()
  }

  const follow = (frame: HTMLIFrameElement) => {
    const content = frame.contentWindow
    if (!content) return
    const document = frame.contentDocument
    const page = Symbol()
    if (!document) return moved({ frame, address: 'another site', state: null, page })
    moved({ frame, address: document.URL, state: content.history.state, page })
    watchContentHistory(document, onNavigation)
    openLinksInFrames(document)
    let entry = entryIn(frame)
    content.addEventListener('hashchange', ({ newURL }) => {
      const place = { frame, address: newURL, state: content.history.state, page: shown.get(frame)?.page ?? page }
      const hasNewEntry = !entry || entry !== entryIn(frame)
      entry = entryIn(frame)
      if (hasNewEntry) moved(place)
      else shown.set(frame, place)
    })
    content.addEventListener('pagehide', () => followNext(frame))
    replaceHistory(frame)
  }

  /** Pages that were followed before their load. */
  const early = new WeakSet<Document>()

  /** Follows the next page from its beginning, since a picture of a silent host can put off its load for minutes. */
  const followNext = (frame: HTMLIFrameElement) => {
    // Only the browser's own record tells a page that forwards while it loads from one that the teacher leaves.
    if (!navigationIn(frame)) return
    const last = frame.contentDocument
    const followOnceBegun = () => {
      const next = frame.contentDocument
      if (next === last) setTimeout(followOnceBegun, NEXT_PAGE_POLL_MS)
      else if (next && next.readyState !== 'complete') {
        early.add(next)
        follow(frame)
        frame.dispatchEvent(new Event(PAGE_BEGUN))
      }
    }
    setTimeout(followOnceBegun)
  }

  const loaded = (frame: HTMLIFrameElement) => {
    const isFollowed = frame.contentDocument && early.delete(frame.contentDocument)
    if (!isFollowed) follow(frame)
  }

  const attached = (frame: HTMLIFrameElement) => {
    replaceHistory(frame)
    followNext(frame)
  }

  root.addEventListener('load', ({ target }) => loaded(target as HTMLIFrameElement), { capture: true })
  root.addEventListener(CONTENT_ATTACHED, ({ target }) => attached(target as HTMLIFrameElement), { capture: true })
  // The frames of a page, as in a frameset, load before the page itself.
  for (const frame of root.querySelectorAll<HTMLIFrameElement>('frame, iframe')) loaded(frame)
}

const NEXT_PAGE_POLL_MS = 50

/** Sent by a frame whose next page shows, but has not loaded yet. */
export const PAGE_BEGUN = 'pagebegun'

/** Gives content a history of its own, so that its states add no entry to the browser's. */
function replaceHistory(frame: HTMLIFrameElement): void {
  const { history, location } = frame.contentWindow ?? {}
  if (!history || !location || Object.hasOwn(history, 'back')) return
  const replaceState = history.replaceState.bind(history)

  // Nothing shows before the first page has loaded. A book that opens at its bookmark pushes states meanwhile.
  const present = (): Place => shown.get(frame) ?? { frame, address: location.href, state: history.state, page: Symbol() }

  history.replaceState = (...change) => {
    const before = present()
    replaceState(...change)
    shown.set(frame, { ...before, address: location.href, state: history.state })
  }
  history.pushState = (...change) => {
    const before = present()
    shown.set(frame, before)
    history.replaceState(...change)
    leave(before)
  }
  history.back = goBack
  history.forward = goForward
  history.go = (steps = 0) => {
    if (steps === 0) location.reload()
    for (let step = 0; step < Math.abs(steps); step++) steps < 0 ? goBack() : goForward()
  }
}

/** Whether a page has taken the place of the one before, as after a page that only forwards. Going back would forward again. */
const hasReplaced = (before: Place, { frame, address, page }: Place) =>
  before.page !== page && before.address !== address && navigationIn(frame)?.activation?.navigationType === 'replace'

/** Puts the start of a page behind the state, such as a bookmark, that it has pushed while it loaded. */
function leaveStart(place: Place): void {
  const navigation = navigationIn(place.frame)
  const start = navigation?.activation?.entry
  if (start?.url && start.key !== navigation?.currentEntry?.key) leave({ ...place, address: start.url, state: null })
}

/** Tells how a page came about. Older browsers and other sites do not. */
const navigationIn = ({ contentDocument }: HTMLIFrameElement): Navigation | undefined => contentDocument?.defaultView?.navigation

/** Identifies the browser's entry for what a frame shows. What replaces an address has the same. */
const entryIn = (frame: HTMLIFrameElement) => navigationIn(frame)?.currentEntry?.key

function leave(place: Place): void {
  visits.behind = [...visits.behind.filter(isOpen), place]
  visits.ahead = []
}

/** Closed content would otherwise stay in memory. Its frames are still connected if a page around them was removed. */
const isOpen = ({ frame }: Place) => frame.contentWindow

const goBack = () => showNext('behind', 'ahead') || history.back()
const goForward = () => void showNext('ahead', 'behind')

function showNext(from: keyof typeof visits, to: keyof typeof visits): boolean {
  visits[from] = visits[from].filter(isOpen)
  const place = visits[from].pop()
  const before = place && shown.get(place.frame)
  if (!before) return false
  visits[to].push(before)
  show(place, before)
  return true
}

function show(place: Place, before: Place): void {
  const { frame, address, state, page } = place
  const content = frame.contentWindow
  if (!content) return
  shown.set(frame, place)
  const restoreState = () => {
    // Content that goes back several steps wants only the last, and a page may have moved on while it loaded.
    if (shown.get(frame) !== place) return
    content.history.replaceState(state, '', address)
    content.dispatchEvent(new PopStateEvent('popstate', { state }))
    if (page === before.page && address !== before.address)
      content.dispatchEvent(new HashChangeEvent('hashchange', { oldURL: before.address, newURL: address }))
  }
  if (page !== before.page) {
    if (state !== null) frame.addEventListener('load', restoreState, { once: true })
    content.location.replace(address)
  } else if (state === null && address !== before.address && withoutHash(address) === withoutHash(before.address)) {
    // The browser scrolls to the anchor. Without one, it would load the page again.
    const anchor = address.includes('#') ? address : `${address}#`
    shown.set(frame, { ...place, address: anchor })
    content.location.replace(anchor)
  } else {
    // Like the browser, lets the script that went back end first.
    queueMicrotask(restoreState)
  }
}

const withoutHash = (address: string) => address.replace(/#.*/, '')
