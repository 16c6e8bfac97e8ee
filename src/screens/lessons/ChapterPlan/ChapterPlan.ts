/*
 * Draws the plan of the selected chapter: only the page's frame while the queries run, then the
 * plan or a notice that there is none. A sync that brings new data runs the same queries again.
 */
import { store } from '../../../base/store/store'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { functionToChapterPlan, functionToCheckHindiSupport } from './ChapterPlan.data'
import { chapterPlanView, type PlanState } from './ChapterPlan.view'

const sync = synchronisation({ showPage: async hasNewData => (hasNewData ? showPlan() : undefined) })

page('ChapterPlan', { header: { sync: sync.start }, on: sync.on, view: () => view('loading'), ready: showPlan })

async function showPlan(): Promise<void> {
  // Hindi support is settled first, because the answer picks the table that the plan is read from.
  draw(view((await functionToChapterPlan(await functionToCheckHindiSupport())) ?? 'missing'))
}

const view = (plan: PlanState) =>
  chapterPlanView({
    chapterName: store.get('chapterName'),
    classType: store.get('classType'),
    plan,
    back: () => busy(() => returnTo('LessonPlans')),
  })
