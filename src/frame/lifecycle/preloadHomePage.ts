/**
 * Fetches and parses the dashboard's files while a spare frame waits: it is the page that opens most often, and other
 * pages share many of its modules. The build lists them in `page.html`. Returns a function to call with the name of the
 * page that opens, before that page is imported.
 */
export function preloadHomePage(): (pageName: string) => void {
  const list = document.querySelector<HTMLTemplateElement>('#home-page-files')
  const links = [...(list?.content.querySelectorAll('link') ?? [])]
  const pending = new Set(links)
  for (const link of links) link.addEventListener('load', () => pending.delete(link))
  // A frame that shows already gets its page before this timer fires, and preloads nothing.
  const timer = setTimeout(() => document.head.append(...links))

  return pageName => {
    clearTimeout(timer)
    const canUseLinks = pageName === list?.dataset.pageName && pending.size === 0
    // An import adds no link for a file that has one already, so each style sheet is either switched on or removed.
    for (const link of links) {
      if (canUseLinks) link.removeAttribute('media')
      else link.remove()
    }
  }
}
