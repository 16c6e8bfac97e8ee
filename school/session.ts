import { visitorRecord } from './records'

/** Whether the visitor's session has ended. The next sign-in begins a new one. */
export const session = visitorRecord('session', () => ({ isOver: false }))
