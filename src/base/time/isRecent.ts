/**
 * Whether less than this has passed since a time, by the device's clock: the browser's own timer may stand still while a phone sleeps.
 * If the clock has been set back meanwhile, the time is not recent for ever.
 */
export const isRecent = (time: number, milliseconds: number) => Math.abs(Date.now() - time) < milliseconds
