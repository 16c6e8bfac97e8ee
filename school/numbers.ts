export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

/** A flag as the platform writes it. */
export const bit = (isSet: boolean) => (isSet ? 1 : 0)
