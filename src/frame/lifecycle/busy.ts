let pendingTasks = 0

/** Runs work while the page blocks input and shows a busy indicator. The page is released whether the work succeeds or fails. */
export async function busy<Result>(work: () => Promise<Result>): Promise<Result> {
  pendingTasks += 1
  updateBusyState()
  try {
    return await work()
  } finally {
    pendingTasks -= 1
    updateBusyState()
  }
}

/** Like `busy`, but also blocks header and menu, for work that must not be left half done. */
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

/** Shows a message with the busy indicator until the work ends. */
export function showBusyMessage(text: string): void {
  if (pendingTasks === 0) return
  reason.value = text
  document.body.append(reason)
}

/** The element to refocus afterwards, since an inert element loses the focus. */
let focused: Element | undefined

/** Applies the busy state to the document. The style sheet and the tests read `data-state`. */
function updateBusyState(): void {
  const main = document.getElementById('mainpage')
  const isBusy = pendingTasks > 0
  if (main && main.inert !== isBusy) {
    if (isBusy) focused = main.querySelector(':focus') ?? undefined
    main.inert = isBusy
    if (!isBusy && document.activeElement === document.body && focused instanceof HTMLElement) focused.focus()
  }
  document.documentElement.dataset.state = isBusy ? 'busy' : 'ready'
  if (!isBusy) reason.remove()
}
