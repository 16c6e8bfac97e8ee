import { cornerOf, nestingDepth, type Point } from './dragElements'

export interface ListOptions {
  /** Selects nested lists; by default the element name of the list. */
  container?: string
  /** The element name of the lists that `autocreate` makes. */
  container_type?: string
  /** Selects the entries; by default `li` in an `ol` or `ul`, else `div`. */
  nodes?: string
  /** The element name of placeholders. */
  nodes_type?: string
  /** Entries move only among lists of the same nesting depth. */
  same_depth?: boolean
  placeholder_class?: string
  auto_container_class?: string
}

/** A gap in a list: before an entry, or at the end. */
export interface InsertPoint {
  list: Element
  before: Element | null
}

interface SerializedEntry {
  id: string
  children?: SerializedEntry[]
}

const square_dist = (a: Point, b: Point) => (a.left - b.left) ** 2 + (a.top - b.top) ** 2

/** The lists of one sortable, with the lists nested in them: their entries and the gaps between these. */
export class SortableLists {
  readonly options: Required<ListOptions>

  constructor(
    private readonly roots: readonly [HTMLElement, ...HTMLElement[]],
    options: ListOptions,
  ) {
    const listType = roots[0].localName
    const entryType = roots[0].matches('ol, ul') ? 'li' : 'div'
    this.options = {
      container: listType,
      container_type: listType,
      nodes: entryType,
      nodes_type: entryType,
      same_depth: false,
      placeholder_class: '',
      auto_container_class: 'sortable_container',
      ...options,
    }
  }

  find_nodes(list: Element): Element[] {
    return [...list.children].filter(child => child.matches(this.options.nodes) && !child.matches('.sortable_clone, .sortable_placeholder'))
  }

  create_placeholder(like: DOMRect): HTMLElement {
    const placeholder = document.createElement(this.options.nodes_type)
    placeholder.className = `sortable_placeholder ${this.options.placeholder_class}`
    Object.assign(placeholder.style, { width: `${like.width}px`, height: `${like.height}px` })
    return placeholder
  }

  /** Gives every entry without a nested list an empty one. */
  createNestedLists(): void {
    const { container, container_type, auto_container_class } = this.options
    for (const entry of this.#allLists().flatMap(list => this.find_nodes(list))) {
      if (!entry.querySelector(container)) entry.appendChild(document.createElement(container_type)).className = auto_container_class
    }
  }

  /** Every gap that an entry may move to, list by list. */
  insertPointsFor(entry: Element): InsertPoint[] {
    return this.listsFor(entry).flatMap(list => [...this.#othersIn(list, entry), null].map(before => ({ list, before })))
  }

  insertPointOf(entry: Element): InsertPoint | undefined {
    const list = entry.parentElement
    if (!list) return undefined
    const entries = this.find_nodes(list)
    return { list, before: entries[entries.indexOf(entry) + 1] ?? null }
  }

  /** The gap nearest to a corner, measured as the lists would be without the dragged entry and its placeholder. */
  find_insert_point(entry: Element, placeholder: HTMLElement, corner: Point): InsertPoint | undefined {
    let nearest: { point: InsertPoint; distance: number } | undefined
    for (const list of this.listsFor(entry)) {
      // At the end of a list the placeholder takes no entry's space, and shows where a last entry would lie.
      list.append(placeholder)
      for (const candidate of [...this.#othersIn(list, entry), placeholder]) {
        const distance = square_dist(cornerOf(candidate), corner)
        if (!nearest || distance < nearest.distance)
          nearest = { point: { list, before: candidate === placeholder ? null : candidate }, distance }
      }
    }
    return nearest?.point
  }

  /** The lists that an entry may move to. */
  listsFor(entry: Element): Element[] {
    const depth = entry.parentElement && nestingDepth(entry.parentElement, 'ul')
    return this.#allLists().filter(list => !entry.contains(list) && (!this.options.same_depth || nestingDepth(list, 'ul') === depth))
  }

  serialize(lists: readonly Element[] = this.roots): SerializedEntry[] {
    return lists
      .flatMap(list => this.find_nodes(list))
      .map(entry => {
        const children = this.serialize([...entry.children].filter(child => child.matches(this.options.container)))
        return { id: entry.id || ownText(entry), ...(children.length > 0 && { children }) }
      })
  }

  #allLists(): Element[] {
    const { container, nodes } = this.options
    const nestedIn = (root: Element) =>
      [...root.querySelectorAll(container)].filter(list => !list.matches(nodes) && !list.closest('.sortable_clone'))
    return this.roots.flatMap(root => [root, ...nestedIn(root)])
  }

  #othersIn(list: Element, entry: Element): Element[] {
    return this.find_nodes(list).filter(other => other !== entry)
  }
}

const ownText = (entry: Element) =>
  [...entry.childNodes]
    .map(node => (node instanceof Text ? node.data : ''))
    .join('')
    .trim()
