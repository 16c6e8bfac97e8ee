/*
 * Downloads the subjects of one class at a time and keeps the page informed. A new download aborts
 * the current one but starts only after that has wound down, because runs are chained through
 * `lastRun`. `running` names the download the page cares about, and changes at once, ahead of the
 * chain. A run gathers its plans, has the missing ones fetched and stored, and reports its end
 * unless it was aborted.
 */
import { keepScreenOn } from '../../base/wakeLock'
import { refreshCommonPackages } from '../files/commonPackages'
import { allowNewSignIn } from '../network/session'
import { callScreen, callScreenWhenReady } from '../shell/screens'
import { readAccount } from './account'
import { planItem, plansOf } from './items'
import { progressTracker } from './progress'
import { syncRecordOf } from './record'
import { connectToSchool } from './school'
import { type Speedometer, speedometer } from './speedometer'
import { type Failure, reportFailure, reportMissing, throwIfRoleChanged } from './syncFailures'
import { syncItems } from './syncItems'

interface Download {
  classId: string
  /** Progress by plan id. */
  progress: ReturnType<typeof progressTracker<string>>
  stop: AbortController
}

/**
 * Set as soon as a download is requested, even while it still waits for an earlier run to end.
 */
let running: Download | undefined
let lastRun: Promise<void> = Promise.resolve()

/**
 * Downloads a class's missing subjects, cancelling the download of any other class. If it is already running, reports its
 * progress again.
 */
export function downloadClass(classId: string): void {
  if (running?.classId === classId) reportAllProgress(running)
  else start({ classId, progress: progressTracker(), stop: new AbortController() })
}

function start(download: Download): void {
  allowNewSignIn()
  running?.stop.abort()
  running = download
  lastRun = lastRun.then(() => runDownload(download))
}

export const isDownloadingClass = (classId: string) => running?.classId === classId

/** Stops the download and resolves once nothing more is written. Completed subjects are kept. */
export async function stopClassDownload(): Promise<void> {
  running?.stop.abort()
  // Cleared before the wait, so a request for the same class in the meantime starts a new
  // download.
  running = undefined
  await lastRun
}

async function runDownload(download: Download): Promise<void> {
  const letScreenSleep = keepScreenOn()
  const speed = speedometer(({ text, kilobitsPerSecond }) => callScreen('networkDownLinkSpeed', text, kilobitsPerSecond))
  // Both outcomes become a function that is called later, so that nothing is reported before the
  // clean-up and the check for a stop.
  const end = await fetchPlans(download, speed).then(
    failures => () => {
      void refreshCommonPackages()
      return failures.length ? reportMissing(failures) : callScreenWhenReady('updateOverallPercentageChart', 100)
    },
    error => () => reportFailure(error, { withEnd: false }),
  )
  speed.stop()
  letScreenSleep()
  // An aborted run must leave `running` alone, as it may already hold the next download.
  if (download.stop.signal.aborted) return
  running = undefined
  void end()
}

/** Returns what could not be fetched. Rejects if the class has nothing on the device then. */
async function fetchPlans({ classId, progress, stop: { signal } }: Download, speed: Speedometer): Promise<Failure[]> {
  const { userId } = await readAccount()
  const plans = (await plansOf(userId)).filter(plan => plan.classId === classId)
  // Must come before the first progress, so that the average covers all subjects: with six of
  // seven on the device, it starts out at 600 / 7, or 85.
  progress.expect(plans.map(({ planClassId }) => planClassId))

  function onProgress({ planClassId }: { planClassId: string }, percent: number): void {
    // Fractions of a percent are dropped, so going from 41.2 to 41.9 calls no screen.
    if (!progress.set(planClassId, percent)) return
    callScreen('updateSubjectPercentage', planClassId, Math.floor(percent))
    reportOverall(progress.overall())
  }

  for (const plan of plans) if (plan.isDownloaded) onProgress(plan, 100)
  const missing = plans.filter(({ isDownloaded }) => !isDownloaded).map(plan => planItem(userId, plan))
  const school = connectToSchool({ accountVersion: syncRecordOf(userId).accountVersion, signal, speedometer: speed })
  const failures = await syncItems(missing, school, { onProgress, check: throwIfRoleChanged }).finally(school.close)
  // Holds only if nothing was on the device before and nothing arrived. With six of seven subjects
  // present, one failure is returned instead.
  if (failures[0] && failures.length === plans.length) throw failures[0].error
  return failures
}

function reportAllProgress({ progress }: Download): void {
  for (const [planClassId, percent] of progress.each()) callScreen('updateSubjectPercentage', planClassId, percent)
  reportOverall(progress.overall())
}

/** Capped at 99: the page leaves at 100, which is reported once at the very end. */
const reportOverall = (percent: number) => callScreen('updateOverallPercentageChart', Math.min(percent, 99))
