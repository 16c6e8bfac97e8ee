import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { draw, page } from '../../frame/lifecycle/page'
import { refreshInBackground } from '../../frame/lifecycle/refreshInBackground'
import { goToDesiredPreviousPage, returnTo } from '../../frame/navigation/navigation'
import { CustomMessage } from '../../plugin/toast'
import { subPage } from '../../ui/layout/subPage'
import { keepPlaces } from '../../ui/lists/keepPlaces'
import { waitingMarksButton } from '../../ui/marks/waitingMarksButton'
import { type StudentList, studentList } from '../../ui/students/studentList'
import { watchWaitingMarks } from '../marks/waitingMarks'
import type { Messages } from '../reports/fetchSchedules'
import { synchronisation } from '../sync/synchronisation'

interface StudentListPage {
  /** Called for every drawing, also for the first, before `load`. */
  heading(): { title: string; subtitle?: string; controls?: unknown }
  /** Runs on arrival, and again after every upload of marks. */
  load(): Promise<StudentList>
  /** Where the back arrow leads. Left out, it leads to the page that the opener named in `previousPageName`. */
  backTo?: PageName
  /** Fetches the students' latest work and marks. Returns false if that fails. */
  fetchReport(messages?: Messages): Promise<boolean>
  /** The menu offers "Sync", which ends with the report. */
  offersSync?: boolean
}

/** Declares a page that shows a student list, with the button of waiting marks above it. */
export function studentListPage(name: PageName, { heading, load, backTo, fetchReport, offersSync }: StudentListPage): void {
  let list: StudentList | undefined
  const waiting = watchWaitingMarks(show)
  const sync = synchronisation({ showPage: showSynchronised, showFailure: async () => CustomMessage('Sync failed please try again later') })

  const view = () =>
    subPage({
      ...heading(),
      back: () => busy(() => (backTo ? returnTo(backTo) : goToDesiredPreviousPage())),
      content: list && [waitingMarksButton(waiting.current()), studentList(list)],
    })

  async function show(): Promise<void> {
    const loaded = await load()
    list = { ...loaded, rows: keepPlaces(loaded.rows, list?.rows) }
    draw(view())
  }

  /** Whoever opened this page may have asked for the report too, but loses the reply with its own page. */
  async function showPresentState(): Promise<void> {
    if (await fetchReport({ isInBackground: true })) await show()
  }

  async function showSynchronised(hasNewData: boolean): Promise<void> {
    if (hasNewData) await fetchReport()
    await show()
  }

  page(name, {
    header: offersSync ? { sync: sync.start } : {},
    on: { ...(offersSync && sync.on), ...waiting.on },
    view,
    async ready() {
      store.set('redirectTo', name)
      await waiting.refresh()
      await show()
      refreshInBackground(showPresentState)
    },
  })
}
