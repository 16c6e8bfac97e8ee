/** How many pieces of work the page waits for. */
let works = 0

/**
 * Runs work that the teacher has to wait for: the page takes no input meanwhile and shows that it is busy. However the
 * work ends, the page is free again.
 */
export async function busy<Result>(work: () => Promise<Result>): Promise<Result> {
  works += 1
  mark()
  try {
    return await work()
  } finally {
    works -= 1
    mark()
  }
}

/** The same for work that the teacher must not leave half done: header and menu wait as well. */
export const busyWithHeaderLocked = <Result>(work: () => Promise<Result>) =>
  busy(async () => {
    document.body.inert = true
    try {
      return await work()
    } finally {
      document.body.inert = false
    }
  })

const reason = document.createElement('output')
reason.className = 'busy-reason'

/** Tells what takes so long. The text goes away with the work. */
export function showBusyMessage(text: string): void {
  if (works === 0) return
  reason.value = text
  document.body.append(reason)
}

/** What the teacher was at: a part of the page that takes no input loses the focus. */
let focused: Element | undefined

/** The style sheet shows the state to the teacher, and tests wait for it. */
function mark(): void {
  const main = document.getElementById('mainpage')
  const isBusy = works > 0
  if (main && main.inert !== isBusy) {
    if (isBusy) focused = main.querySelector(':focus') ?? undefined
    main.inert = isBusy
    if (!isBusy && document.activeElement === document.body && focused instanceof HTMLElement) focused.focus()
  }
  document.documentElement.dataset.state = isBusy ? 'busy' : 'ready'
  if (!isBusy) reason.remove()
}
