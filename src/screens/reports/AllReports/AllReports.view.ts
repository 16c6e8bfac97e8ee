/*
 * Draws the reports page from its state alone; each tap or key press goes back through the
 * actions, and the caller draws again with the new state. The chapter column stands beside a
 * search field and one of three things: a notice with a retry, nothing while the rows are unread,
 * or the list. The search narrows the rows already given and reads nothing from the database.
 */
import { html } from 'lit-html'
import { catalogueKinds, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { matchesSearch, searchField } from '../../../ui/forms/searchField'
import { subPage } from '../../../ui/layout/subPage'
import { type ChapterEntry, withChapterColumn } from '../../../ui/lists/chapterColumn'
import { filteredList } from '../../../ui/lists/filteredList'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { resourceIcon } from '../../../ui/resources/resourceIcons'
import type { ReportedSchedule } from './AllReports.data'
import './AllReports.css'

export interface AllReportsState {
  type: WorkType
  /** "VII-A | Science" */
  subjectLine: string
  /** Undefined until they are read, like `schedules`. */
  chapters?: readonly ChapterEntry[]
  chapter: ChapterEntry
  /**
   * Already limited to `chapter`, so the view filters by the search alone.
   */
  schedules?: readonly ReportedSchedule[]
  /** The last request for them has failed, so that none stored does not mean that there are none. */
  hasFailed?: boolean
  search: string
}

export interface AllReportsActions {
  chooseChapter(chapter: ChapterEntry): unknown
  changeSearch(text: string): unknown
  open(schedule: ReportedSchedule): unknown
  /** Fetches the reports again after a failure. */
  retry(): unknown
  back(): unknown
}

/**
 * The notice needs both a failure and no rows: after a failed refresh, stored schedules stay
 * listed. While `schedules` is undefined and nothing has failed, the place of the list stays
 * empty.
 */
export const allReportsView = (
  { type, subjectLine, chapters, chapter, schedules, hasFailed, search }: AllReportsState,
  actions: AllReportsActions,
) =>
  subPage({
    title: `${type} Report`,
    subtitle: subjectLine,
    back: actions.back,
    actions: html`<span class="report-kind">${resourceIcon(catalogueKinds[type].picture)}</span>`,
    content: withChapterColumn({ chapters, selected: chapter, choose: actions.chooseChapter }, [
      searchField({ text: search, change: actions.changeSearch }),
      hasFailed && !schedules?.length ? unavailableList(actions.retry) : schedules && scheduleList(schedules, search, actions),
    ]),
  })

/**
 * Shared by the row and the search, so that what can be found is just what can be read.
 */
const startLine = ({ start }: ReportedSchedule) => `Start Date: ${start}`

const scheduleList = (schedules: readonly ReportedSchedule[], search: string, { open }: AllReportsActions) =>
  filteredList({
    className: 'reported-schedules',
    items: schedules,
    // Name and date are matched as one text: "5 mar" finds "Angles Start Date: 5 Mar 2024 |
    // 2:05PM".
    passes: schedule => matchesSearch(`${schedule.name} ${startLine(schedule)}`, search),
    row: schedule => scheduleRow(schedule, open),
    empty: noSchedules(schedules.length > 0),
  })

/**
 * If there are schedules and the list is still empty, the search must have removed them, so the
 * advice is to change it. Otherwise nothing is stored for this chapter.
 */
const noSchedules = (isSearched: boolean) =>
  emptyState({
    picture: emptyShelf,
    ...(isSearched
      ? { title: 'Nothing matches', text: 'Try another search.' }
      : { title: 'No reports here', text: 'Work appears here once you have assigned it. "Sync" in the menu fetches the latest.' }),
  })

const scheduleRow = (schedule: ReportedSchedule, open: AllReportsActions['open']) =>
  html`<button @click=${() => open(schedule)}><b>${schedule.name}</b> <small>${startLine(schedule)}</small></button>`
