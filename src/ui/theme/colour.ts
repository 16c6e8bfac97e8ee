/** Whether a hex colour such as "#1e3a8a" needs white text. Invalid colours count as light. */
export function isColorDark(colour: string): boolean {
  const digits = colour.replace(/^#/, '')
  const [red = NaN, green = NaN, blue = NaN] = [0, 2, 4].map(start => Number.parseInt(digits.slice(start, start + 2), 16))
  return (299 * red + 587 * green + 114 * blue) / 1000 <= 128
}
