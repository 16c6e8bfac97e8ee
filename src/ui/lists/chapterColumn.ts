import { html } from 'lit-html'
import './chapterColumn.css'

export interface ChapterEntry {
  id: string
  title: string
}

export const ALL_CHAPTERS: ChapterEntry = { id: 'All', title: 'All' }

interface ChapterColumn {
  /** Undefined until they are read. */
  chapters: readonly ChapterEntry[] | undefined
  selected: ChapterEntry
  choose(chapter: ChapterEntry): unknown
}

/** A list with the chapters that narrow it: a column beside it on a tablet, a row above it on a phone. */
export const withChapterColumn = ({ chapters, selected, choose }: ChapterColumn, list: unknown) => html`
  <div class="with-chapters">
    <nav aria-labelledby="chapters-heading">
      <h2 id="chapters-heading">Chapter(s)</h2>
      <div>
        ${chapters?.length === 0 ? html`<p>No Chapters found</p>` : chapters?.map(chapter => entry(chapter, chapter.id === selected.id, choose))}
      </div>
    </nav>
    <section>${list}</section>
  </div>`

const entry = (chapter: ChapterEntry, isSelected: boolean, choose: ChapterColumn['choose']) =>
  html`<button aria-pressed=${isSelected} @click=${() => choose(chapter)}>${chapter.title}</button>`
