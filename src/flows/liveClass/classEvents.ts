import { pageHandlers } from '../../frame/lifecycle/page'

/** What has happened in the live class. The tables are up to date by the time a page hears of it. */
export type ClassEvent =
  | { kind: 'connection'; state: string }
  /** Names the students only if they came or left just now. */
  | { kind: 'presence'; joined?: readonly string[]; left?: readonly string[] }
  | { kind: 'lessonReceived'; studentIds: readonly string[] }
  /** The classroom has received an ending, such as "exitClassQuiz", that could not be sent at first. */
  | { kind: 'endingSent'; action: string }

declare module '../../frame/lifecycle/page' {
  interface PageHandlers {
    onClassEvent(event: ClassEvent): void
  }
}

export const announce = (event: ClassEvent) => pageHandlers().onClassEvent?.(event)
