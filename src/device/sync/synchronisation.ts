import { outdatePeriods } from '../../base/liveClass/downloadedPeriods'
import { sql } from '../../base/sql/sql'
import type { SyncArgs, SyncStep } from '../../plugin/synchronisation'
import { uploadBookProgress } from '../books/progressUpload'
import { transaction } from '../database/client'
import { refreshCommonPackages } from '../files/commonPackages'
import { uploadWaitingContentUsage } from '../network/contentUsageUpload'
import { allowNewSignIn } from '../network/session'
import { callScreen, callScreenWhenReady } from '../shell/screens'
import { saveStore } from '../storage/storeBackup'
import { removeValue, storeValue } from '../storage/storedValues'
import { uploadInBackground } from '../uploader/uploader'
import { readAccount } from './account'
import { isDownloadingClass } from './classDownload'
import { categoryItem, type Item, type Plan, planItem, plansOf } from './items'
import { progressTracker } from './progress'
import { resetSyncRecord, syncRecordOf, updateSyncRecord } from './record'
import type { SyncReply } from './replyReader'
import { connectToSchool, type School } from './school'
import { AccountChanged, type Failure, reportFailure, reportMissing, throwIfRoleChanged } from './syncFailures'
import { syncItems } from './syncItems'
import { refreshTeacherRecord } from './teacherRecord'

type Step = SyncStep | 'DOWNLOADED_SUBJECTS'

const everything: readonly Step[] = [
  'SUBJECT_DETAILS',
  'LEARNING_TOOL',
  'CONTANCT_DETAILS',
  'NOTIFICATION_COUNT',
  'DISCLAIMER',
  'MISSING_SUBJECTS',
  'DOWNLOADED_SUBJECTS',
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

/**
 * Starts a synchronisation, or adds the categories to the running one. If that is silent and the new caller wants reports, it begins anew,
 * since one of its requests may hang.
 */
export function synchronise([categories, isCallBackRequired = 1, isAppInit]: SyncArgs): void {
  const reportsToPage = isCallBackRequired === 1
  if (reportsToPage) allowNewSignIn()
  const silent = running?.reportsToPage ? undefined : running
  if (silent && reportsToPage) {
    silent.stop.abort()
    running = undefined
  }
  const run = running ?? { wanted: new Set(silent?.wanted), begun: new Set(), reportsToPage, isFirst: false, stop: new AbortController() }
  for (const category of categories) for (const step of category === 'All' ? everything : [category]) run.wanted.add(step)
  run.isFirst ||= isAppInit === 1
  if (running) return
  running = run
  lastRun = silent ? lastRun.then(() => runSynchronisation(run)) : runSynchronisation(run)
}

/** Stops the synchronisation silently, for a logout. Resolves once nothing more is written. */
export async function stopSynchronising(): Promise<void> {
  running?.stop.abort()
  running = undefined
  await lastRun
}

async function runSynchronisation(run: Run): Promise<void> {
  let result: Result
  try {
    const { userId } = await readAccount()
    if (run.isFirst && syncRecordOf(userId).isComplete) resetSyncRecord(userId)
    const school = connectToSchool({ accountVersion: syncRecordOf(userId).accountVersion, signal: run.stop.signal })
    result = await runSteps(run, userId, school).finally(school.close)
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
  const { failures, added } = result
  if (added.length || !run.reportsToPage) await callScreenWhenReady('subjectsChanged', added)
  if (!run.reportsToPage) return
  await callScreenWhenReady('syncCompleted')
  if (failures.length) await reportMissing(failures)
}

/** The pages congratulate at a higher percentage, which they get at the very end, and only if nothing is missing. */
const MAX_RUNNING_PERCENT = 97

interface Result {
  /** What could not be fetched. */
  failures: Failure[]
  /** The names of subjects that were not on the device before. */
  added: string[]
}

/** Synchronises what the run wants. Rejects if nothing could be fetched, or if a new teacher has no list of subjects. */
async function runSteps(run: Run, userId: string, school: School): Promise<Result> {
  const items: Item[] = []
  const failures: Failure[] = []
  const progress = progressTracker<Item>()
  let { accountVersion } = syncRecordOf(userId)

  function onProgress(item: Item, percent: number): void {
    const hasChanged = progress.set(item, percent)
    if (hasChanged && run.reportsToPage) {
      const overall = Math.min(progress.overall(), MAX_RUNNING_PERCENT)
      callScreen('syncProgressUpdate', percent, items.length, items.indexOf(item) + 1, item.name, overall)
    }
  }

  function check(reply: SyncReply): void {
    if (!run.isFirst) throwIfRoleChanged(reply)
    accountVersion = reply.accountVersion
  }

  /** `later` are the steps that follow, so that the progress allows for them. */
  async function synchroniseSteps(steps: readonly Step[], later: readonly Step[] = []): Promise<void> {
    const more = await itemsOf(steps, userId)
    items.push(...more)
    progress.expect([...more, ...(await itemsOf(later, userId))])
    failures.push(...(await syncItems(more, school, { onProgress, check })))
    if (more.some(({ name }) => name === 'PLAN')) void refreshCommonPackages()
  }

  for (let steps = nextSteps(run); steps.length; steps = nextSteps(run)) {
    if (steps.includes('DOWNLOADED_SUBJECTS')) refreshDetails()
    const others = steps.filter(step => step !== 'SUBJECT_DETAILS')
    // The list of subjects says which plans there are to ask for.
    if (others.length < steps.length) await synchroniseSteps(['SUBJECT_DETAILS'], others)
    await synchroniseSteps(others)
    if (steps.includes('DOWNLOADED_SUBJECTS') && failures.length < items.length) await storeLastSyncTime(userId)
  }
  run.stop.signal.throwIfAborted()
  const failure = failures.find(({ item }) => failures.length === items.length || (run.isFirst && item.name === 'SUBJECT_DETAILS'))
  if (failure) throw failure.error
  // No await since the last check for steps: any later request starts a run of its own.
  running = undefined
  updateSyncRecord(userId, { accountVersion, isComplete: run.isFirst || syncRecordOf(userId).isComplete })
  await saveStore()
  if (run.reportsToPage && !failures.length) {
    callScreen('syncProgressUpdate', 100, items.length, items.length, items.at(-1)?.name ?? '', 100)
  }
  const failed = failures.map(({ item }) => item)
  return { failures, added: items.filter(item => item.name === 'PLAN' && !item.time && !failed.includes(item)).map(({ title }) => title) }
}

/** Brings the teacher's details, for which nothing waits. If they are lost twice, the next run brings them. */
function refreshDetails(): void {
  refreshTeacherRecord()
    .catch(() => refreshTeacherRecord())
    .catch(error => console.warn("The teacher's details were not refreshed:", error))
}

function nextSteps({ wanted, begun }: Run): Step[] {
  const steps = [...wanted].filter(step => !begun.has(step))
  for (const step of steps) begun.add(step)
  return steps
}

async function itemsOf(steps: readonly Step[], userId: string): Promise<Item[]> {
  const isWanted = ({ isDownloaded, isClassSetUp, classId }: Plan) =>
    isDownloaded
      ? steps.includes('DOWNLOADED_SUBJECTS')
      : steps.includes('MISSING_SUBJECTS') && isClassSetUp === 1 && !isDownloadingClass(classId)
  const categories = steps.flatMap(step =>
    step === 'MISSING_SUBJECTS' || step === 'DOWNLOADED_SUBJECTS' ? [] : categoryItem(userId, step),
  )
  return [...categories, ...(await plansOf(userId)).filter(isWanted).map(plan => planItem(userId, plan))]
}

/** Stores the time from which the days until the next required synchronisation are counted. */
const storeLastSyncTime = (userId: string) =>
  transaction([sql`update UserActivity set LastSyncTime = LastActivityTime where UserID = ${userId}`, outdatePeriods])
