/**
 * Returns the classes of a button that steps through a list and stays while its position changes. A double tap on it moves on by
 * one, so that nobody is skipped unseen.
 */
export const stepClass = (position: number) => `ignores-double-tap ${position % 2 ? 'at-odd-place' : ''}`
