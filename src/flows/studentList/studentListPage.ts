import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { draw, page } from '../../frame/lifecycle/page'
import { goToDesiredPreviousPage, returnTo } from '../../frame/navigation/navigation'
import { CustomMessage } from '../../plugin/toast'
import { subPage } from '../../ui/layout/subPage'
import { waitingMarksButton } from '../../ui/marks/waitingMarksButton'
import { type StudentList, studentList } from '../../ui/students/studentList'
import { watchWaitingMarks } from '../marks/waitingMarks'
import { synchronisation } from '../sync/synchronisation'

interface StudentListPage {
  /** Called for every drawing, also for the first, before `load`. */
  heading(): { title: string; subtitle?: string; controls?: unknown }
  /** Runs on arrival, and again after every upload of marks. */
  load(): Promise<StudentList>
  /** Where the back arrow leads. Left out, it leads to the page that the opener named in `previousPageName`. */
  backTo?: PageName
  /** Fetches the students' latest work and marks. If given, the menu offers "Sync", which ends with it. */
  fetchReport?(): Promise<unknown>
}

/** Declares a page that shows a student list, with the button of waiting marks above it. */
export function studentListPage(name: PageName, { heading, load, backTo, fetchReport }: StudentListPage): void {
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
    list = await load()
    draw(view())
  }

  async function showSynchronised(hasNewData: boolean): Promise<void> {
    if (hasNewData) await fetchReport?.()
    await show()
  }

  page(name, {
    header: fetchReport ? { sync: sync.start } : {},
    on: { ...(fetchReport && sync.on), ...waiting.on },
    view,
    async ready() {
      store.set('redirectTo', name)
      await waiting.refresh()
      await show()
    },
  })
}
