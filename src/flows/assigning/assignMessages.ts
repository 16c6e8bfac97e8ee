/**
 * Texts about assigning work: two fixed ones on the period, and two that begin with the given
 * type, as in "Test already assigned".
 */
export const START_IN_PAST = 'Start date/time cannot be less than current date/time'
export const END_BEFORE_START = 'End date/time cannot be before Start date/time'

export const notScheduled = (type: string) => `${type} is not scheduled please try later`
export const alreadyAssigned = (type: string) => `${type} already assigned`
