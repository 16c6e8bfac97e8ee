import { deleteFilesOf } from '../../webservice/replyFiles'
import { cancelNatAsyncWebService } from '../../webservice/transport'
import { type RequestedCopies, requestCopies } from './copyRequest'
import { hasDownloadedCopy } from './storedCopies'
import type { WorkSchedule, WorkStudent } from './workStudents'

/** Later the student may have handed in again without the stored report telling. */
const LIFETIME_MS = 5 * 60_000

interface Fetched {
  scheduleUserId: string
  /** What the report said when the work was requested. */
  submitted: string
  requestedAt: number
  requestKey: string
  /** Undefined if the work could not be fetched, or is downloaded already. */
  copy: Promise<RequestedCopies | undefined>
}

/** Holds the work of the student who comes next, fetched while the teacher marks another: on a slow line it takes seconds. */
export class CopyAhead {
  #fetched: Fetched | undefined

  /** Replaces the work that it holds. A failure is not shown. */
  fetch(schedule: WorkSchedule, student: WorkStudent | undefined): void {
    void this.drop()
    if (!student) return
    const { scheduleUserId, submitted } = student
    const requestKey = crypto.randomUUID()
    const copy = requestUnlessDownloaded(schedule, student, requestKey).catch(() => undefined)
    this.#fetched = { scheduleUserId, submitted, requestedAt: Date.now(), requestKey, copy }
  }

  /** Hands out the student's work if it is here or on its way, and not behind the report. Any other is dropped. */
  async take({ scheduleUserId, submitted }: WorkStudent): Promise<RequestedCopies | undefined> {
    const fetched = this.#fetched
    const isWanted = fetched?.scheduleUserId === scheduleUserId && fetched.submitted === submitted
    if (!isWanted || Date.now() - fetched.requestedAt > LIFETIME_MS) return void this.drop()
    this.#fetched = undefined
    return fetched.copy
  }

  /** Cancels the request, and deletes what it has brought. */
  async drop(): Promise<void> {
    const fetched = this.#fetched
    this.#fetched = undefined
    if (!fetched) return
    void cancelNatAsyncWebService(fetched.requestKey)
    const copy = await fetched.copy
    if (copy) await deleteFilesOf(copy.content)
  }
}

async function requestUnlessDownloaded(schedule: WorkSchedule, student: WorkStudent, requestKey: string) {
  if (await hasDownloadedCopy(schedule.kind, schedule.id, student.scheduleUserId)) return undefined
  return requestCopies(schedule, [student], { requestKey, isInBackground: true })
}
