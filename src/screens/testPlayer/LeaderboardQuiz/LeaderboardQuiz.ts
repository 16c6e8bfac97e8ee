import { store } from '../../../base/store/store'
import { onlineListSync } from '../../../flows/sync/onlineListSync'
import { redirectToTestAssign } from '../../../flows/tests/chosenTest'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirectOnline, returnToDashboard } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { GetLBQAllAssessments, type Quiz } from './LeaderboardQuiz.data'
import { leaderboardQuizView, type QuizList } from './LeaderboardQuiz.view'

const { syncToServer, on } = onlineListSync(displayLeaderboardQuizDetails)

let quizzes: QuizList = 'loading'

page('LeaderboardQuiz', {
  header: { sync: syncToServer },
  view,
  on,
  async ready() {
    store.set('previousPageName', 'LeaderboardQuiz')
    store.set('redirectTo', 'LeaderboardQuiz')
    await displayLeaderboardQuizDetails()
  },
})

/** Fetches and draws the list. After a failure the rows shown before stay. */
async function displayLeaderboardQuizDetails(): Promise<void> {
  try {
    await requireNetwork()
    quizzes = await GetLBQAllAssessments()
  } finally {
    if (quizzes === 'loading') quizzes = 'unavailable'
    draw(view())
  }
}

function assign(quiz: Quiz): Promise<void> {
  store.set('classSubjectId', 1)
  return redirectToTestAssign(quiz, 'LeaderboardQuiz')
}

function openReport({ assessmentId }: Quiz): Promise<void> {
  store.set('quizAssessmentID', assessmentId)
  return redirectOnline('LeaderboardQuizReport')
}

function view() {
  return leaderboardQuizView({
    quizzes,
    assign,
    openReport,
    close: returnToDashboard,
    retry: () => busy(displayLeaderboardQuizDetails),
    refresh: syncToServer,
  })
}
