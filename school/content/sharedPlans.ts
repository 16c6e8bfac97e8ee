import { visitorRecord } from '../records'

/** The ids of the school's own lesson plans that a colleague shares with the teacher as they are. */
export const sharedPlans = visitorRecord('sharedPlans', () => new Set<string>())
