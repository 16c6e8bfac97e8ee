import { PERIODS_FOLDER } from '../../base/files/paths'
import { sql } from '../../base/sql/sql'
import type { SyncArgs, SyncCategory } from '../../plugin/synchronisation'
import { uploadBookProgress } from '../books/progressUpload'
import { transaction } from '../database/client'
import { refreshCommonPackages } from '../files/commonPackages'
import { uploadWaitingContentUsage } from '../network/contentUsageUpload'
import { callScreen, callScreenWhenReady } from '../shell/screens'
import { saveStore } from '../storage/storeBackup'
import { removeValue, storeValue } from '../storage/storedValues'
import { uploadInBackground } from '../uploader/uploader'
import { readAccount } from './account'
import { categoryItem, type Item, planItem, plansOf } from './items'
import { progressTracker } from './progress'
import { resetSyncRecord, syncRecordOf, updateSyncRecord } from './record'
import type { SyncReply } from './replyReader'
import { connectToSchool, type School } from './school'
import { AccountChanged, reportFailure, throwIfRoleChanged } from './syncFailures'
import { syncItems } from './syncItems'
import { refreshTeacherRecord } from './teacherRecord'

/** A category, or the content of all classes that have been downloaded. */
type Step = SyncCategory | 'DOWNLOADED_PLANS'

const everything: readonly Step[] = [
  'SUBJECT_DETAILS',
  'LEARNING_TOOL',
  'CONTANCT_DETAILS',
  'NOTIFICATION_COUNT',
  'DISCLAIMER',
  'DOWNLOADED_PLANS',
]

interface Run {
  wanted: Set<Step>
  begun: Set<Step>
  /** False for a silent synchronisation. */
  reportsToPage: boolean
  /** Whether this is the first synchronisation after a sign-in. */
  isFirst: boolean
  stop: AbortController
}

let running: Run | undefined
let lastRun: Promise<void> = Promise.resolve()

/** Starts a synchronisation, or adds the categories to the running one. A silent run starts reporting if the new caller asks for it. */
export function synchronise([categories, isCallBackRequired = 1, isAppInit]: SyncArgs): void {
  const run = running ?? { wanted: new Set(), begun: new Set(), reportsToPage: false, isFirst: false, stop: new AbortController() }
  for (const category of categories) for (const step of category === 'All' ? everything : [category]) run.wanted.add(step)
  run.reportsToPage ||= isCallBackRequired === 1
  run.isFirst ||= isAppInit === 1
  if (running) return
  running = run
  lastRun = runSynchronisation(run)
}

/** Stops the synchronisation silently, for a logout. Resolves once nothing more is written. */
export async function stopSynchronising(): Promise<void> {
  running?.stop.abort()
  running = undefined
  await lastRun
}

async function runSynchronisation(run: Run): Promise<void> {
  try {
    const { userId } = await readAccount()
    if (run.isFirst && syncRecordOf(userId).isComplete) resetSyncRecord(userId)
    const school = connectToSchool({ accountVersion: syncRecordOf(userId).accountVersion, signal: run.stop.signal })
    await runSteps(run, userId, school).finally(school.close)
    void uploadBookProgress(userId)
  } catch (error) {
    if (running === run) running = undefined
    if (run.stop.signal.aborted) return
    if (run.reportsToPage) await reportFailure(error, { withEnd: !run.isFirst })
    // The teacher may be typing: the next start or dashboard reports it.
    else if (error instanceof AccountChanged) storeValue('accountEvent', error.event)
    return
  }
  removeValue('accountEvent')
  void uploadInBackground()
  void uploadWaitingContentUsage()
  if (run.reportsToPage) await callScreenWhenReady('syncCompleted')
}

async function runSteps(run: Run, userId: string, school: School): Promise<void> {
  const items: Item[] = []
  const progress = progressTracker<Item>()
  let accountVersion = ''

  function onProgress(item: Item, percent: number): void {
    const hasChanged = progress.set(item, percent)
    if (hasChanged && run.reportsToPage) {
      callScreen('syncProgressUpdate', percent, items.length, items.indexOf(item) + 1, item.name, progress.overall())
    }
  }

  function check(reply: SyncReply): void {
    if (!run.isFirst) throwIfRoleChanged(reply)
    accountVersion = reply.accountVersion
  }

  for (let steps = nextSteps(run); steps.length; steps = nextSteps(run)) {
    const more = (await Promise.all(steps.map(step => itemsOf(step, userId)))).flat()
    items.push(...more)
    progress.add(more)
    await syncItems(more, school, { onProgress, check })
    if (more.some(({ name }) => name === 'PLAN')) void refreshCommonPackages()
    if (steps.includes('DOWNLOADED_PLANS')) await Promise.all([storeLastSyncTime(userId), refreshDetails(run.stop.signal)])
  }
  run.stop.signal.throwIfAborted()
  // No await since the last check for steps: any later request starts a run of its own.
  running = undefined
  updateSyncRecord(userId, { accountVersion, isComplete: run.isFirst || syncRecordOf(userId).isComplete })
  await saveStore()
}

/** Brings the teacher's details. If they cannot be fetched, the next run does it. A sign-out does not wait for it. */
const refreshDetails = (signal: AbortSignal) =>
  Promise.race([
    refreshTeacherRecord().catch(error => console.warn("The teacher's details were not refreshed:", error)),
    new Promise(resolve => signal.addEventListener('abort', resolve)),
  ])

function nextSteps({ wanted, begun }: Run): Step[] {
  const steps = [...wanted].filter(step => !begun.has(step))
  for (const step of steps) begun.add(step)
  return steps
}

async function itemsOf(step: Step, userId: string): Promise<Item[]> {
  if (step !== 'DOWNLOADED_PLANS') return [categoryItem(userId, step)]
  const plans = await plansOf(userId)
  return plans.filter(({ isDownloaded }) => isDownloaded).map(plan => planItem(userId, plan))
}

/**
 * Stores the time from which the days until the next required synchronisation are counted. Periods do not come with it: they are
 * fetched again when they are next opened.
 */
const storeLastSyncTime = (userId: string) =>
  transaction([
    sql`update UserActivity set LastSyncTime = LastActivityTime where UserID = ${userId}`,
    sql`update LessonResources set isOutdated = 1 where instr(ExtractedDirPath, ${`/${PERIODS_FOLDER}/`})`,
  ])
