import { sql } from '../../base/sql/sql'
import type { SyncArgs, SyncCategory } from '../../plugin/synchronisation'
import { transaction } from '../database/client'
import { callScreen, callScreenWhenReady } from '../shell/screens'
import { readAccount } from './account'
import { categoryItem, type Item, planItem, plansOf } from './items'
import { progressTracker } from './progress'
import { resetSyncRecord, syncRecordOf, updateSyncRecord } from './record'
import type { SyncReply } from './replyReader'
import { connectToSchool, type School } from './school'
import { reportFailure, throwIfRoleChanged } from './syncFailures'
import { syncItems } from './syncItems'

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
  /** Reports to the page that shows. */
  isLoud: boolean
  /** Follows a sign-in. */
  isFirst: boolean
  stop: AbortController
}

let running: Run | undefined
let lastEnd: Promise<void> = Promise.resolve()

/** Starts a synchronisation. Where one runs already, that takes over what is new to it, and a silent one becomes loud. */
export function synchronise([categories, isCallBackRequired = 1, isAppInit]: SyncArgs): void {
  const run = running ?? { wanted: new Set(), begun: new Set(), isLoud: false, isFirst: false, stop: new AbortController() }
  for (const category of categories) for (const step of category === 'All' ? everything : [category]) run.wanted.add(step)
  run.isLoud ||= isCallBackRequired === 1
  run.isFirst ||= isAppInit === 1
  if (running) return
  running = run
  lastEnd = carryOut(run)
}

/** Ends it without a word, since the teacher has signed out. Answers when nothing more is written. */
export async function stopSynchronising(): Promise<void> {
  running?.stop.abort()
  running = undefined
  await lastEnd
}

async function carryOut(run: Run): Promise<void> {
  try {
    const account = await readAccount()
    if (run.isFirst && syncRecordOf(account.userId).isComplete) resetSyncRecord(account.userId)
    const school = connectToSchool({ account, accountVersion: syncRecordOf(account.userId).accountVersion, signal: run.stop.signal })
    await takeSteps(run, account.userId, school).finally(school.close)
  } catch (error) {
    if (running === run) running = undefined
    if (run.isLoud && !run.stop.signal.aborted) await reportFailure(error, { withEnd: !run.isFirst })
    return
  }
  if (run.isLoud) await callScreenWhenReady('syncCompleted')
}

async function takeSteps(run: Run, userId: string, school: School): Promise<void> {
  const items: Item[] = []
  const progress = progressTracker<Item>()
  let accountVersion = ''

  function tell(item: Item, percent: number): void {
    const isNews = progress.set(item, percent)
    if (isNews && run.isLoud) {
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
    await syncItems(more, school, { tell, check })
    if (steps.includes('DOWNLOADED_PLANS')) await noteLastSync(userId)
  }
  run.stop.signal.throwIfAborted()
  // Right after the last look for further steps: what is wanted from now on needs a run of its own.
  running = undefined
  updateSyncRecord(userId, { accountVersion, isComplete: run.isFirst || syncRecordOf(userId).isComplete })
}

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

/** From this time on, the app counts the days until it asks for the next one. */
const noteLastSync = (userId: string) =>
  transaction([sql`update UserActivity set LastSyncTime = LastActivityTime where UserID = ${userId}`])
