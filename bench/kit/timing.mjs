const ROUNDS = 15

/** Lets the spare frame finish its preloading. */
const REST_MS = 300

/** Runs the measures in turns, so that load on the machine hits all alike, and returns the median of each by its name. */
export async function medians(measures, rounds = ROUNDS) {
  const series = Object.entries(measures).map(([name, measure]) => ({ name, measure, times: [] }))
  for (let round = 0; round < rounds; round++) for (const { measure, times } of series) times.push(await measure())
  return Object.fromEntries(series.map(({ name, times }) => [name, times.sort((one, other) => one - other)[Math.floor(rounds / 2)]]))
}

/**
 * The time until an element that matches `selector` is painted in the next page. `opener` is the address to ask the device
 * for, or `{ tap }` with the selector of a control in the current page.
 */
export async function timeToOpen(page, opener, selector) {
  await waitForSpare(page)
  return page.evaluate(
    async ([opener, selector]) => {
      const screen = () => document.querySelector('iframe.screen')
      const before = screen()
      const begun = performance.now()
      await new Promise((replaced, fail) => {
        const observer = new MutationObserver(() => screen() !== before && replaced(observer.disconnect()))
        observer.observe(document.body, { subtree: true, childList: true })
        if (opener.tap) before.contentDocument.querySelector(opener.tap).click()
        else window.device.connect(window).exec(() => {}, fail, 'App', 'open', [opener])
      })
      const frame = screen()
      await new Promise(drawn => {
        const look = () => frame.contentDocument.querySelector(selector) && drawn()
        new MutationObserver(look).observe(frame.contentDocument, { subtree: true, childList: true, attributes: true })
      })
      await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
      return performance.now() - begun
    },
    [opener, selector],
  )
}

/** The baseline for page changes: the time until a visible frame has gone from one empty document to the next and painted it. */
export async function timeOfEmptyDocument(page) {
  await waitForSpare(page)
  return page.evaluate(async () => {
    const frame = Object.assign(document.createElement('iframe'), { style: 'position: fixed; inset: 0' })
    const load = async navigate => {
      await new Promise(loaded => {
        frame.onload = loaded
        navigate()
      })
      await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
    }
    await load(() => document.body.append(Object.assign(frame, { src: 'empty.html' })))
    const begun = performance.now()
    await load(() => frame.contentWindow.location.replace('empty.html?next'))
    const time = performance.now() - begun
    frame.remove()
    return time
  })
}

/** Waits until the device is idle, as it is while a teacher reads a page. */
export async function waitForSpare(page) {
  await page.waitForFunction(() => document.querySelector('iframe.spare')?.contentDocument.querySelector('[data-state=waiting]'))
  await page.waitForTimeout(REST_MS)
}
