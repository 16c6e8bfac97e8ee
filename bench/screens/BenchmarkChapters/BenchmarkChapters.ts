/*
 * Draws the chapters of one subject, read from the local database with a single query, and offers
 * a button that opens the same page for the next subject.
 */
import { html } from 'lit-html'
import { sql } from '../../../src/base/sql/sql'
import { selectRecords } from '../../../src/database/access'
import { draw, page } from '../../../src/frame/lifecycle/page'
import { redirect } from '../../../src/frame/navigation/navigation'

interface Chapter {
  TopicID: string
  TopicTitle: string
}

/** A typical page: one query, a list and a link. */
page('BenchmarkChapters', {
  async ready({ subjectId }) {
    const chapters = await selectRecords<Chapter>(sql`
      select TopicID, TopicTitle from Topic where subjectid = ${subjectId} and ParentId = '0' order by orderId`)
    // The parameter is text, so it is converted before the addition: '3' leads to '4', where
    // joining would give '31'.
    draw(chaptersView(chapters, () => redirect('BenchmarkChapters', { subjectId: String(Number(subjectId) + 1) })))
  },
})

const chaptersView = (chapters: readonly Chapter[], next: () => void) => html`
  <section>
    <button @click=${next}>Next subject</button>
    <ul>
      ${chapters.map(({ TopicTitle }) => html`<li><button>${TopicTitle}</button></li>`)}
    </ul>
  </section>`
