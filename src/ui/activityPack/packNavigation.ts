import type { Pack } from './pack'

export interface PackPosition {
  tab: number
  page: number
  /** The entry of the page list that was chosen last. It outlives a change of tab. */
  chosenTitle?: string
  /** True until the first move. */
  isFirstDisplay?: boolean
}

export type PackMove = { tab: number } | { title: string } | 'next' | 'previous'

export const FIRST_DISPLAY: PackPosition = { tab: 0, page: 0, isFirstDisplay: true }

/** Returns the position after a move. A move that is not offered changes nothing. */
export function positionAfter(pack: Pack, position: PackPosition, move: PackMove): PackPosition {
  const { tab, page, chosenTitle } = position
  const { hasNext, hasPrevious } = shownAt(pack, position)
  if (move === 'next') return hasNext ? { tab, page: page + 1, chosenTitle } : position
  if (move === 'previous') return hasPrevious ? { tab, page: page - 1, chosenTitle } : position
  if ('tab' in move) return { tab: move.tab, page: 0, chosenTitle }
  const chosen = pack.tabs[tab]?.pages.findIndex(({ title }) => title === move.title) ?? -1
  return chosen < 0 ? position : { tab, page: chosen, chosenTitle: move.title }
}

/** Returns what a position shows. Next and Previous stay among an entry page and its follow-on pages. */
export function shownAt(pack: Pack, position: PackPosition) {
  const { pages = [], highlights = [] } = pack.tabs[position.tab] ?? {}
  const listedTitles = [...new Set(pages.filter(({ isListed }) => isListed).map(({ title }) => title))]
  const page = pages[position.page]
  const isFollowOn = (index: number) => pages[index] !== undefined && !listedTitles.includes(pages[index].title)
  // At first a tab with a page list waits for a choice from it.
  const awaitsChoice = position.isFirstDisplay && listedTitles.length > 0
  return {
    page,
    highlights,
    listedTitles,
    hasNext: !awaitsChoice && isFollowOn(position.page + 1),
    hasPrevious: position.page > 0 && isFollowOn(position.page),
  }
}
