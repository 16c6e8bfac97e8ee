import { callScreen, callScreenWhenReady } from '../shell/screens'
import { readAccount } from './account'
import { planItem, plansOf } from './items'
import { progressTracker } from './progress'
import { syncRecordOf } from './record'
import { connectToSchool } from './school'
import { type Speedometer, speedometer } from './speedometer'
import { reportFailure, throwIfRoleChanged } from './syncFailures'
import { syncItems } from './syncItems'
import { keepScreenOn } from './wakeLock'

interface Download {
  classId: string
  /** By the plan of each subject. */
  progress: ReturnType<typeof progressTracker<string>>
  stop: AbortController
}

let running: Download | undefined
let lastEnd: Promise<void> = Promise.resolve()

/** Downloads what is missing of a class, in place of another class. A page that comes while it runs hears how far it is. */
export function downloadClass(classId: string): void {
  if (running?.classId === classId) tellEach(running)
  else start({ classId, progress: progressTracker(), stop: new AbortController() })
}

function start(download: Download): void {
  running?.stop.abort()
  running = download
  lastEnd = lastEnd.then(() => carryOut(download))
}

/** Answers when nothing more is written. The subjects that are complete by then stay. */
export async function stopClassDownload(): Promise<void> {
  running?.stop.abort()
  running = undefined
  await lastEnd
}

async function carryOut(download: Download): Promise<void> {
  const letScreenSleep = keepScreenOn()
  const speed = speedometer(({ text, kilobitsPerSecond }) => callScreen('networkDownLinkSpeed', text, kilobitsPerSecond))
  const end = await fetchPlans(download, speed).then(
    () => () => callScreenWhenReady('updateOverallPercentageChart', 100),
    error => () => reportFailure(error, { withEnd: false }),
  )
  speed.stop()
  letScreenSleep()
  if (download.stop.signal.aborted) return
  running = undefined
  void end()
}

async function fetchPlans({ classId, progress, stop: { signal } }: Download, speed: Speedometer): Promise<void> {
  const account = await readAccount()
  const plans = (await plansOf(account.userId)).filter(plan => plan.classId === classId)
  progress.add(plans.map(({ planClassId }) => planClassId))

  function tell({ planClassId }: { planClassId: string }, percent: number): void {
    if (!progress.set(planClassId, percent)) return
    callScreen('updateSubjectPercentage', planClassId, Math.floor(percent))
    tellOverall(progress.overall())
  }

  for (const plan of plans) if (plan.isDownloaded) tell(plan, 100)
  const missing = plans.filter(({ isDownloaded }) => !isDownloaded).map(plan => planItem(account.userId, plan))
  const school = connectToSchool({ account, accountVersion: syncRecordOf(account.userId).accountVersion, signal, speedometer: speed })
  await syncItems(missing, school, { tell, check: throwIfRoleChanged }).finally(school.close)
}

function tellEach({ progress }: Download): void {
  for (const [planClassId, percent] of progress.each()) callScreen('updateSubjectPercentage', planClassId, percent)
  tellOverall(progress.overall())
}

/** With 100 the page leaves, so that is told once, at the very end. */
const tellOverall = (percent: number) => callScreen('updateOverallPercentageChart', Math.min(percent, 99))
