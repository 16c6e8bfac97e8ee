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

/** Tells the teacher what takes so long. Goes away with the work; where nobody waits, nobody needs it. */
export function tellWhileBusy(text: string): void {
  reason.className = 'busy-reason'
  reason.value = text
  if (works > 0) document.body.append(reason)
}

const reason = document.createElement('output')

/** The style sheet shows the state to the teacher, and tests wait for it. */
function mark(): void {
  const main = document.getElementById('mainpage')
  if (main) main.inert = works > 0
  document.documentElement.dataset.state = works > 0 ? 'busy' : 'ready'
  if (works === 0) reason.remove()
}
