/*
 * Draws the book page from plain values and callbacks, and keeps no state of its own.
 * `MyBooksData.ts` builds these values anew for each redraw, and a tap only calls back to it. The
 * content has three states: nothing while `cards` is undefined, a notice for an empty array, and
 * otherwise the shelf.
 */
import { html, nothing } from 'lit-html'
import { tabs } from '../../../ui/forms/tabs'
import { type PickerEntry, type TopicPicker, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { webAppButton } from '../../../ui/lists/webAppButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { chapterDownloadButton } from '../../../ui/resources/chapterDownloadButton'
import { cardShelf, type ResourceCard } from '../../../ui/resources/resourceCard'

export type BookTab = 'Ebooks' | 'Workbooks'

/** A control whose data or action is undefined is not drawn. */
interface MyBooks {
  title: string
  tab: BookTab | undefined
  picker: TopicPicker
  /** Undefined until the list is loaded. */
  cards: readonly ResourceCard[] | undefined
  back(): unknown
  chooseTab(tab: BookTab): unknown
  pick(entry: PickerEntry): unknown
  downloadChapter: (() => unknown) | undefined
  openWebApp: (() => unknown) | undefined
}

/**
 * The values are those of `BookTab`, so the chosen item can be compared with `tab` directly.
 */
const bookTabs = [
  { value: 'Ebooks', label: 'Ebooks', id: 'viewEbooks' },
  { value: 'Workbooks', label: 'Workbooks', id: 'viewWorkBooks' },
] as const

const noBooks = () => emptyState({ picture: emptyShelf, title: 'No books yet', text: 'The school has added no books here.' })

/**
 * On the Ebooks tab the chapter picker is left out, because those books belong to the whole
 * subject. It is drawn for 'Workbooks' and also when there are no tabs.
 */
export const myBooksView = ({ title, tab, picker, cards, back, chooseTab, pick, downloadChapter, openWebApp }: MyBooks) =>
  subPage({
    title,
    subtitle: 'My Book',
    back,
    actions: downloadChapter && chapterDownloadButton({ download: downloadChapter }),
    controls: html`
      ${tab && tabs({ label: 'Kind of book', items: bookTabs, selected: tab, choose: chooseTab })}
      ${tab === 'Ebooks' ? nothing : topicPicker(picker, pick)}`,
    content: html`${cards && (cards.length ? cardShelf(cards) : noBooks())}${openWebApp && webAppButton(openWebApp)}`,
  })
