import { openPage, signInWithClass, startApp } from '../kit/app.mjs'

const ROUND = ['LessonandLearning', 'LearningResourcedata', 'LessonPlans', 'Tests', 'Version', 'DashboardNew']

/** Memory does not depend on the processor's speed. */
export const slowdowns = [1]

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const screen = await openPage(page, 'DashboardNew')
  await screen.locator('.tile').first().dispatchEvent('click')
}

export async function measure(page) {
  const session = await page.context().newCDPSession(page)
  await changePages(page, 30)
  const early = await memoryHeld(session)
  await changePages(page, 270)
  const late = await memoryHeld(session)
  const growth = (late.megabytes / early.megabytes - 1) * 100
  return [
    { what: 'memory after 30 page changes', result: describe(early) },
    { what: 'memory after 300', result: describe(late) },
    { what: 'growth', result: `${growth.toFixed(0)} %`, aim: 'under 10 %' },
  ]
}

const describe = ({ megabytes, documents }) => `${megabytes.toFixed(1)} MB, ${documents} documents`

/** Runs inside the app: a debugger that looks into a frame keeps that frame alive. */
const changePages = (page, count) =>
  page.evaluate(
    async ([names, count]) => {
      const bridge = window.device.connect(window)
      const isReady = name =>
        document.querySelector('iframe.screen').contentDocument?.querySelector(`[data-page=${name}][data-state=ready]`)
      const pause = () => new Promise(resolve => setTimeout(resolve, 20))
      for (let change = 0; change < count; change++) {
        const name = names[change % names.length]
        await new Promise((resolve, reject) => bridge.exec(resolve, reject, 'App', 'open', [name]))
        while (!isReady(name)) await pause()
      }
      while (!document.querySelector('iframe.spare')?.contentDocument?.querySelector('[data-state=waiting]')) await pause()
    },
    [ROUND, count],
  )

/** Playwright makes the browser keep a record of every request. Without a debugger, there is none. */
const DEBUGGER_RECORD = /NetworkResourcesData/

/** Everything that the device and its frames hold, the browser's objects included. Workers are not counted. */
async function memoryHeld(session) {
  const { snapshot, nodes, strings } = await heapSnapshot(session)
  const fields = snapshot.meta.node_fields
  const [name, size] = [fields.indexOf('name'), fields.indexOf('self_size')]
  let bytes = 0
  for (let node = 0; node < nodes.length; node += fields.length)
    if (!DEBUGGER_RECORD.test(strings[nodes[node + name]])) bytes += nodes[node + size]
  const { documents } = await session.send('Memory.getDOMCounters')
  return { megabytes: bytes / 1e6, documents }
}

async function heapSnapshot(session) {
  // A frame's objects become free in several steps.
  for (let pass = 0; pass < 3; pass++) await session.send('HeapProfiler.collectGarbage')
  const chunks = []
  const collect = ({ chunk }) => chunks.push(chunk)
  session.on('HeapProfiler.addHeapSnapshotChunk', collect)
  await session.send('HeapProfiler.takeHeapSnapshot')
  session.off('HeapProfiler.addHeapSnapshotChunk', collect)
  return JSON.parse(chunks.join(''))
}
