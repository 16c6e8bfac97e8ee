import { getResourceIconName, resourceTypeOf } from '../../base/files/fileLabels'
import { lookOfSubject, lookOfTheme } from '../pictures/covers'
import { type BookCover, blankCover, bookCover } from './bookCover'
import type { CardDownload } from './downloadLabel'
import type { ResourceCard } from './resourceCard'

export interface Book {
  title: string
  path: string
  subTypeCode: string
  workBookType: string
  coverImagePath: string
  download: CardDownload
  open(): unknown
  /** Leave it out to hide the report control. */
  openReport?(): unknown
}

/** What the listed books belong to. All names are display text. */
export interface BookContext {
  classType: string
  className: string
  /** In a pre-primary class, the subject that is picked within the theme. */
  subjectName: string
  themeName: string
}

const EBOOK_CODES = ['AS001', 'AS071']
const WORKBOOK_CODE = 'RAB002'
const CODES_WITH_COVER = [...EBOOK_CODES, WORKBOOK_CODE, 'RAB010']

/** Books that come in two parts; the cover path of part B contains the marker. */
const partBMarkers = [
  { className: 'I-2024', subject: 'mathematics', marker: 'MATHS1SBB' },
  { className: 'I-2024', subject: 'english', marker: 'ENG1SBB' },
  { className: 'I-2024', subject: 'hindi', marker: 'HINDI 1-SB - B' },
  { className: 'II-2024', subject: 'mathematics', marker: 'M2B' },
  { className: 'II-2024', subject: 'english', marker: 'E2B' },
  { className: 'II-2024', subject: 'hindi', marker: 'H2B' },
]

/** The card of a book or workbook, for `cardShelf`. */
export const bookCard = (book: Book, context: BookContext): ResourceCard => ({
  title: book.title,
  icon: EBOOK_CODES.includes(book.subTypeCode) ? 'images/myBooks32.png' : getResourceIconName(resourceTypeOf(book.path)),
  picture: hasCover(book, context) ? bookCover(coverOf(book, context)) : blankCover,
  download: book.download,
  open: book.open,
  actions: book.openReport ? [{ label: 'Report', icon: 'chart', run: book.openReport }] : [],
})

const hasCover = ({ subTypeCode, workBookType }: Book, { classType }: BookContext) =>
  subTypeCode.trim() ? CODES_WITH_COVER.includes(subTypeCode) : workBookType === 'Ebook' && classType !== 'Higher Secondary'

function coverOf({ subTypeCode, coverImagePath }: Book, { classType, className, subjectName, themeName }: BookContext): BookCover {
  const subject = subjectName.toLowerCase()
  // Pre-primary classes have one book per theme, and one for Hindi.
  const isThemeBook = classType.toLowerCase() === 'pre-kg' && subject !== 'hindi'
  return {
    name: isThemeBook ? themeName : subjectName,
    look: isThemeBook ? lookOfTheme(themeName) : lookOfSubject(subjectName),
    className,
    isWorkbook: subTypeCode === WORKBOOK_CODE,
    isPartB: partBMarkers.some(part => part.className === className && part.subject === subject && coverImagePath.includes(part.marker)),
  }
}
