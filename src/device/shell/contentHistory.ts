import { openLinksInFrames } from './frameLinks'

// The pages of books and lessons would fill the browser's history: the back key would turn them back one by one, and a book
// would store the earlier page as its bookmark.

/** The pages behind the one that shows, in all frames. */
let visits: { frame: HTMLIFrameElement; address: string }[] = []
const addresses = new WeakMap<HTMLIFrameElement, string>()

/**
 * Calls `onNavigation` whenever content has moved to another page and so added an entry to the history. This covers all
 * frames of the document, and those within them. Content that goes back itself gets its earlier page.
 */
export function watchContentHistory(root: Document, onNavigation: () => void): void {
  const moved = (frame: HTMLIFrameElement, address: string) => {
    const before = addresses.get(frame)
    addresses.set(frame, address)
    // A frame's first page adds no entry.
    if (before === undefined || before === 'about:blank') return
    if (before !== address) visits = [...openVisits(), { frame, address: before }]
    onNavigation()
  }

  const loaded = (frame: HTMLIFrameElement) => {
    const content = frame.contentWindow
    if (!content) return
    const page = frame.contentDocument
    moved(frame, page?.URL ?? 'another site')
    if (!page) return
    watchContentHistory(page, onNavigation)
    openLinksInFrames(page)
    content.addEventListener('hashchange', ({ newURL }) => moved(frame, newURL))
    const { history } = content
    const go = history.go.bind(history)
    history.back = goBack
    history.go = (steps = 0) => {
      if (steps >= 0) go(steps)
      else for (let step = 0; step > steps; step--) goBack()
    }
  }

  root.addEventListener('load', ({ target }) => loaded(target as HTMLIFrameElement), { capture: true })
  // The frames of a page, as in a frameset, load before the page itself.
  for (const frame of root.querySelectorAll<HTMLIFrameElement>('frame, iframe')) loaded(frame)
}

/** Leaves out closed content, which would otherwise stay in memory. Its frames are still connected if a page around them was removed. */
const openVisits = () => visits.filter(({ frame }) => frame.contentWindow)

function goBack(): void {
  visits = openVisits()
  const visit = visits.pop()
  if (visit) {
    addresses.set(visit.frame, visit.address)
    visit.frame.contentWindow?.location.replace(visit.address)
  } else history.back()
}
