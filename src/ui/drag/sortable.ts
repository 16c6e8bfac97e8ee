import { announce, nameOf } from './announcements'
import { absolutize, type GestureOptions, type Position } from './dragaware'
import { closestTo, cornerOf, destroyRole, floatingCopy, giveRole, moveTo, notify, type Point, unselectable } from './dragElements'
import { allowMoves, type Move } from './itemMoves'
import { type InsertPoint, type ListOptions, SortableLists } from './sortableLists'

interface SortableOptions extends ListOptions, Omit<GestureOptions, 'delegate'> {
  /** Nothing in the document can be selected while the sortable exists. */
  make_unselectable?: boolean
  /** Gives every entry without a nested list an empty one when a drag begins. */
  autocreate?: boolean
  /** Entries move between all the given lists. */
  group?: boolean
  /** Runs after an entry has been placed. */
  update?(list: HTMLElement, event: Event): void
}

/** Lets the entries of lists be reordered. Lists that are sortable already, or lie inside one that is, are left out. */
export function sortable(elements: Iterable<HTMLElement>, options: SortableOptions): Sortable[] {
  const [first, ...others] = [...elements].filter(element => !element.closest('.sortable'))
  if (!first) return []
  return options.group ? [new Sortable([first, ...others], options)] : [new Sortable([first], options), ...sortable(others, options)]
}

class Sortable {
  readonly #lists: SortableLists

  constructor(
    private readonly roots: readonly [HTMLElement, ...HTMLElement[]],
    private readonly options: SortableOptions,
  ) {
    this.#lists = new SortableLists(roots, options)
    if (options.make_unselectable) unselectable([document.documentElement])
    for (const root of roots) this.#init(root)
  }

  /** The ids of the entries in their order, with those of nested lists. An entry without an id gives its own text. */
  serialize() {
    return this.#lists.serialize()
  }

  destroy(): void {
    for (const root of this.roots) destroyRole(root, 'sortable')
  }

  #init(root: HTMLElement): void {
    const signal = giveRole(root, 'sortable')
    const gestures = { ...this.options, delegate: this.#lists.options.nodes }
    allowMoves(root, gestures, entry => this.#take(entry, root), signal)
    if (this.options.make_unselectable) signal.addEventListener('abort', () => unselectable([document.documentElement], 'destroy'))
  }

  #take(entry: HTMLElement, root: HTMLElement): EntryMove {
    if (this.options.autocreate) this.#lists.createNestedLists()
    return new EntryMove(entry, this.#lists, event => {
      this.options.update?.(root, event)
      notify(root, 'update')
    })
  }
}

const insert = (element: Element, point: InsertPoint | undefined) => point?.list.insertBefore(element, point.before)

class EntryMove implements Move {
  readonly #home: InsertPoint | undefined
  #lifted?: { copy: HTMLElement; placeholder: HTMLElement; origin: Point }

  constructor(
    private readonly entry: HTMLElement,
    private readonly lists: SortableLists,
    private readonly dropped: (event: Event) => void,
  ) {
    this.#home = lists.insertPointOf(entry)
  }

  /** Shows a copy that follows the pointer, and a placeholder in the entry's place. */
  lift(): void {
    const { entry } = this
    const copy = floatingCopy(entry, 'sortable_clone')
    const placeholder = this.lists.create_placeholder(entry.getBoundingClientRect())
    this.#lifted = { copy, placeholder, origin: cornerOf(entry) }
    entry.after(placeholder, copy)
    entry.style.display = 'none'
  }

  follow(position: Position): void {
    if (!this.#lifted) return
    const { copy, placeholder, origin } = this.#lifted
    const corner = absolutize(origin, position)
    moveTo(copy, corner)
    insert(placeholder, this.lists.find_insert_point(this.entry, placeholder, corner))
  }

  /** The entry takes the place of a tapped entry, or goes to the end of a tapped list. */
  moveToTap({ target }: MouseEvent): boolean {
    const { entry, lists } = this
    const candidates = lists.listsFor(entry)
    const tappedList = candidates.find(list => list === target)
    const other = closestTo(target, lists.options.nodes)
    if (tappedList) tappedList.append(entry)
    else if (!other?.parentElement || !candidates.includes(other.parentElement)) return false
    else if (other.parentNode === entry.parentNode && entry.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING)
      other.after(entry)
    else other.before(entry)
    return true
  }

  step(x: number, y: number): void {
    const { entry, lists } = this
    const points = lists.insertPointsFor(entry)
    const now = lists.insertPointOf(entry)
    insert(entry, points[points.findIndex(({ list, before }) => list === now?.list && before === now.before) + x + y])
    entry.scrollIntoView({ block: 'nearest' })
    this.#announce('moved to')
  }

  drop(event: Event): void {
    this.#lifted?.placeholder.before(this.entry)
    this.#lower()
    this.#announce('dropped at')
    this.dropped(event)
  }

  putBack(): void {
    this.#lower()
    insert(this.entry, this.#home)
    this.#announce('put back at')
  }

  #lower(): void {
    this.#lifted?.copy.remove()
    this.#lifted?.placeholder.remove()
    if (this.#lifted) this.entry.style.display = this.#lifted.copy.style.display
  }

  #announce(what: string): void {
    const entries = this.entry.parentElement ? this.lists.find_nodes(this.entry.parentElement) : []
    announce(`${nameOf(this.entry)} ${what} position ${entries.indexOf(this.entry) + 1} of ${entries.length}.`)
  }
}
