/** Text of the failure with which a cancelled download ends. The teacher wanted it so and needs no message. */
export const CANCELLED = 'Cancelled'
