/** Error message of a cancelled request or download. It is never shown to the teacher. */
export const CANCELLED = 'Cancelled'
