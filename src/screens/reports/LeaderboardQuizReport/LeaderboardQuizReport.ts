/*
 * Shows how students rank in one quiz, for a chosen class section. The module-level `board` is the
 * whole state: it is replaced by a changed copy and then drawn. Opening the page, choosing a
 * section and retrying all end in `showRanking`, which is also what `reload` calls with the
 * current section. The sections are read before the first ranking, so that the selector is filled
 * by the time anything is drawn.
 */
import { store } from '../../../base/store/store'
import { APP_SYNC_FALIED, ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { onlineListSync } from '../../../flows/sync/onlineListSync'
import { busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnOnline, returnToDashboard } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { ALL_SECTIONS, getAllClassSelectionsFromDB, getStudentWiseLBQReport, type QuizSection } from './LeaderboardQuizReport.data'
import { type Leaderboard, leaderboardView } from './LeaderboardQuizReport.view'

const assessmentId = store.get('quizAssessmentID')
const { syncToServer, on } = onlineListSync(reload, async () => CustomMessage(APP_SYNC_FALIED))

let board: Leaderboard = { sections: [], section: ALL_SECTIONS, ranking: 'loading' }

page('LeaderboardQuizReport', {
  header: { sync: syncToServer },
  view,
  on,
  async ready() {
    store.set('redirectTo', 'LeaderboardQuizReport')
    store.set('BackPage', 'LeaderboardQuizReport')
    // Without a network the user is sent back before anything is read.
    if (!(await networkCheck())) {
      CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
      return returnToDashboard()
    }
    board = { ...board, sections: await getAllClassSelectionsFromDB() }
    await reload()
  },
})

/** Section and ranking change together, so after a failure the selector goes back to the section whose ranking is shown. */
function showRanking(section: QuizSection): Promise<void> {
  // The menu is locked, so that "Sync" starts no second request whose reply could overtake this one.
  return busyWithSyncLocked(async () => {
    try {
      await requireNetwork()
      board = { ...board, section, ranking: await getStudentWiseLBQReport(assessmentId, section) }
    } finally {
      // An error leaves `board` as it was, because the new value is assigned only after both
      // awaits succeed. An earlier ranking therefore stays on show, and only a first load that
      // fails turns into "unavailable".
      if (board.ranking === 'loading') board = { ...board, ranking: 'unavailable' }
      draw(view())
    }
  })
}

function reload(): Promise<void> {
  return showRanking(board.section)
}

function view() {
  return leaderboardView(board, { chooseSection: showRanking, retry: reload, close: () => returnOnline('LeaderboardQuiz') })
}
