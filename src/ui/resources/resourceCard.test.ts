/*
 * Renders resource cards in a browser page and checks what a user would read or tap. `show`
 * replaces the whole body with a fresh host, so a test starts without the cards of the one before.
 * The list tests cover the transfer text and the separation of a card's own tap from its action
 * buttons. The shelf test merges small overrides into one base book and context, then reads back
 * the cover's lines and the icon's name.
 */
import { render, type TemplateResult } from 'lit-html'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type Book, type BookContext, bookCard } from './bookCard'
import { cardList, cardShelf } from './resourceCard'
import { sharedByAction } from './sharedBy'

function show(view: TemplateResult): void {
  const host = document.createElement('div')
  document.body.replaceChildren(host)
  render(view, host)
}

/**
 * Collapses the line breaks and indentation of the templates into single spaces, so that the
 * expected texts can be written on one line.
 */
const textOf = (selector: string) => document.querySelector(selector)?.textContent.replace(/\s+/g, ' ').trim()

// State 1 has no label, so only the title is left even though a size is given; the size shows in
// state 2 alone.
test.each([
  [{ state: 0, sizeInMb: '12.5' }, 'Light Click to download'],
  [{ state: 1, sizeInMb: '12.5' }, 'Light'],
  [{ state: 2, sizeInMb: null }, 'Light Downloading...'],
  [{ state: 2, sizeInMb: '12.5' }, 'Light Downloading 12.5 MB'],
  [{ state: 6 }, 'Light Click to upload'],
  [undefined, 'Light'],
])('a card with the download %j', (download, text) => {
  show(cardList([{ title: 'Light', download }]))
  expect(textOf('.resource-card')).toBe(text)
})

test('the shared-by control names the colleague, as text, and does not open the card', async () => {
  const open = vi.fn()
  // The name contains markup on purpose: the pop-up must show the tags as characters and not as
  // bold text.
  show(cardList([{ title: 'Light', open, actions: [sharedByAction({ name: '<b>Meera</b>', schoolName: 'Hill School' })] }]))
  await page.getByRole('button', { name: 'Shared by' }).click()
  const texts = [...document.querySelectorAll('dialog :is(h2, dt, dd)')].map(({ textContent }) => textContent)
  expect(texts).toEqual(['Information', 'School Name', 'Hill School', 'Created By', '<b>Meera</b>'])
  await page.getByRole('button', { name: 'Close' }).click()
  expect(open).not.toHaveBeenCalled()
  await page.getByRole('button', { name: 'Light' }).click()
  expect(open).toHaveBeenCalledOnce()
})

const book: Book = {
  title: 'Book',
  path: 'a/b.pdf',
  subTypeCode: 'AS001',
  workBookType: 'Ebook',
  coverImagePath: 'covers/M2B.png',
  download: { state: 1 },
  open() {},
}
const context: BookContext = { classType: 'Middle', className: 'IX', subjectName: 'Mathematics', themeName: 'Food' }

// A row holds the overrides of the book, those of the context, the cover's text and the icon's
// name. An empty cover text stands for the blank cover.
test.each<[Partial<Book>, Partial<BookContext>, string, string]>([
  [{}, {}, 'IX Mathematics Book', 'myBooks32'],
  [{ subTypeCode: 'RAB002' }, {}, 'IX Mathematics Workbook', 'Pdf'],
  [{}, { className: 'II-2024' }, 'II-2024 Mathematics Book · Part B', 'myBooks32'],
  [{}, { className: 'II-2024', subjectName: 'Science' }, 'II-2024 Science Book', 'myBooks32'],
  [{}, { classType: 'pre-kg', className: 'Level 1' }, 'Level 1 Food Book', 'myBooks32'],
  [{}, { classType: 'Pre-KG', className: 'Level 1', subjectName: 'Hindi' }, 'Level 1 Hindi Book', 'myBooks32'],
  [{ subTypeCode: ' ' }, {}, 'IX Mathematics Book', 'Pdf'],
  [{ subTypeCode: '' }, { classType: 'Higher Secondary' }, '', 'Pdf'],
  [{ subTypeCode: 'AS002' }, {}, '', 'Pdf'],
])('the cover and icon of the book %j in %j', (ofBook, ofContext, cover, icon) => {
  show(cardShelf([bookCard({ ...book, ...ofBook }, { ...context, ...ofContext })]))
  // Takes only the direct `span` children, which leaves out the drawing between class and name:
  // "IX", "Mathematics" and "Book" join to "IX Mathematics Book". A blank cover has no such
  // children and gives an empty string.
  expect([...document.querySelectorAll('.book-cover > span')].map(line => line.textContent).join(' ')).toBe(cover)
  expect(document.querySelector('.resource-icon')?.getAttribute('data-icon')).toBe(`images/${icon}.png`)
})
