import { attributeOf, elementsOf } from './xml'

/** Selects the elements of a package. */
export interface ElementSelection {
  /** A name at any depth, or "group/name". "*" stands for the children of the group. */
  element: string
  /** The elements count only if the first has this attribute. The platform sends a blank element for an empty group. */
  ifFirstHas?: string
  where?(element: Element): boolean
}

export function selectElements(content: Element, { element, ifFirstHas, where }: ElementSelection): Element[] {
  const found = element.split('/').reduce((parents, step) => parents.flatMap(parent => elementsBelow(parent, step)), [content])
  if (ifFirstHas && found[0] && !attributeOf(found[0], ifFirstHas)) return []
  return where ? found.filter(where) : found
}

const elementsBelow = (parent: Element, step: string) => (step === '*' ? [...parent.children] : elementsOf(parent, step))
