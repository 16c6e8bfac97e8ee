import { dragaware, type GestureOptions, type Position } from './dragaware'
import { type Carry, pickAndPlace, releaseTakenItem } from './pickAndPlace'

/** The move of one item from pick-up to drop, by pointer, taps or keys. */
export interface Move extends Carry {
  /** Runs when a pointer begins to drag the item. */
  lift(): void
  follow(position: Position): void
}

/** Lets the items of an element be moved by pointer, by taps and, if they can take the focus, by keyboard, until the signal aborts. */
export function allowMoves(element: HTMLElement, options: GestureOptions, take: (item: HTMLElement) => Move, signal: AbortSignal): void {
  let move: Move | undefined
  dragaware([element], {
    ...options,
    dragstart(item) {
      releaseTakenItem()
      move = take(item)
      move.lift()
    },
    drag: (_item, _event, position) => move?.follow(position),
    dragstop(_item, event, position) {
      move?.follow(position)
      move?.drop(event)
    },
    dragcancel: () => move?.putBack(),
  })
  pickAndPlace(element, options, take, signal)
  signal.addEventListener('abort', () => dragaware([element], 'destroy'))
}
