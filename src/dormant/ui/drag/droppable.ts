import { applyRole, giveRole } from '../../../ui/drag/dragElements'

interface DroppableOptions {
  /** Selects the items that may be dropped; by default all. */
  accept?: string
  drop?(target: HTMLElement, event: Event, item: HTMLElement): void
}

/** Lets the elements react when a draggable whose `droptarget` selects them is dropped on them. */
export const droppable = (elements: Iterable<HTMLElement>, options: DroppableOptions | 'destroy') =>
  applyRole(elements, 'droppable', options, (element, { accept = '*', drop }) => {
    const receive = (event: Event) => {
      if (event instanceof CustomEvent && event.detail.matches(accept)) drop?.(element, event, event.detail)
    }
    element.addEventListener('drop', receive, { signal: giveRole(element, 'droppable') })
  })
