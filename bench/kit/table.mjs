// A row of results is `{ what, result, aim }`, all texts; `aim` is optional.

export const ms = time => `${time.toFixed(time < 10 ? 1 : 0)} ms`

/** A time with its ratio to another of the same run, which says more on a busy machine. */
export const msAndRatio = (time, base) => `${ms(time)} (${(time / base).toFixed(1)}×)`

/** Prints an area's rows, with one column of results per speed. */
export function printTable(title, runs) {
  const lines = [
    [title, ...runs.map(({ slowdown }) => (slowdown === 1 ? 'normal' : `slowed ${slowdown}×`)), 'aim'],
    ...runs[0].rows.map(({ what, aim = '' }, index) => [`  ${what}`, ...runs.map(({ rows }) => rows[index].result), aim]),
  ]
  const width = column => Math.max(...lines.map(line => line[column].length))
  for (const [what, ...results] of lines) {
    const aim = results.pop()
    console.info([what.padEnd(width(0)), ...results.map((result, index) => result.padStart(width(index + 1))), aim].join('   ').trimEnd())
  }
  console.info()
}
