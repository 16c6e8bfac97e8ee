export const delay = (milliseconds: number) => new Promise<void>(resolve => setTimeout(resolve, milliseconds))

/** Returns a function to await between the steps of long work. Now and then it lets the page draw and take taps. */
export function breaks(): () => Promise<void> {
  let begun = performance.now()
  return async () => {
    if (performance.now() - begun < 30) return
    await delay(0)
    begun = performance.now()
  }
}
