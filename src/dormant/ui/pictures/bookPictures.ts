import { themePicture } from './pictureNames'

// The file names of the covers on earlier lists of books. The app draws its covers instead.

/**
 * Each subject's rules; the first that fits the class gives the file. "III" fits that class only, "III*" every name that begins so.
 * After a slash follows the workbook's file, and a "!" gives every kind of book the same. "M2B?" asks whether the cover's path has
 * that text, and what follows "|" is the file without it.
 */
const subjects: Record<string, string> = {
  mathematics: `VIII*:VIIIMathematics_Ebook/VIIIMathematics_Workbook VII*:VIIMathematics_Ebook/VIIMathematics_Workbook
    VI*:VIMathematics_Ebook/VIMathematics_Workbook III:IIIMathematics III-2025:III-2025Mathematics/G3_Math_WB_Cover
    III*:III-2022Mathematics II:IIMathematics II-2024:!M2B?Maths2_2024_part_b|II-2024Mathematics II*:IIMathematics-old
    IV:IVMathematics IV*:IV-2022Mathematics I:IMathematics_new2023 I-2024:!MATHS1SBB?MATHS1_2024_part_b|I-2024Mathematics
    I*:IMathematics_new2023 V:VMathematics V*:V-2022Mathematics`,
  science: `VIII*:VIIIScience_Ebook/VIIIScience_Workbook VII*:VIIScience_Ebook/VIIScience_Workbook
    VI*:VIScience_Ebook/VIScience_Workbook III:IIIScience III-2025:III-2025Science/G3_Sci_WB_Cover III*:III-2022science
    IV:IVScience IV*:IV-2022science V:VScience V*:V-2022science`,
  english: `VIII*:VIIIEnglish_Ebook/VIIIEnglish_Workbook VII*:VIIEnglish_Ebook/VIIEnglish_Workbook
    VI*:VIEnglish_Ebook/VIEnglish_Workbook III:IIIEnglish III-2025:III-2025English/G3_Eng_WB_Cover III*:III-2022English
    II:IIEnglish II-2024:!E2B?English2_2024_part_b|II-2024English II*:IIEnglish-old IV:IVEnglish IV*:IV-2022English
    I:IEnglishNew I-2024:!ENG1SBB?ENG1_2024_part_b|I-2024English I*:IEnglishNew V:VEnglish V*:V-2022English`,
  'social studies': `III:IIISocialStudies III-2025:III-2025SocialStudies/G3_SST_WB_Cover III*:III-2022SocialStudies
    IV:IVSocialStudies IV*:IV-2022socialstudies V:VSocialStudies V*:V-2022socialstudies`,
  hindi: `III:IIIHindi III-2025:III-2025Hindi/G3_Hin_WB_Cover III*:III-2022Hindi II:IIHindi
    II-2024:!H2B?Hindi2_2024_part_b|II-2024Hindi II*:IIHindi-old IV:IVHindi IV*:IV-2022Hindi I:IHindiNew
    I-2024:!HINDI%1-SB%-%B?HINDI1_2024_part_b|I-2024Hindi I*:IHindiNew V:VHindi V*:V-2022Hindi`,
  evs: 'VIII*:Predefault VII*:Predefault VI*:Predefault III*:!Predefault II:IIEVS II*:IIEVS-old I*:IEVS_new2023',
  'general awareness': '',
}

const otherSubjects = `VIII*:VIIISocialSciences_Ebook/VIIISocialSciences_Workbook VII*:VIISocialSciences_Ebook/VIISocialSciences_Workbook
  VI*:VISocialSciences_Ebook/VISocialSciences *:!defaultSubject`

const EBOOKS = ['AS001', 'AS071']
const WORKBOOK = 'RAB002'
const OTHER_BOOK = 'RAB010'

interface Book {
  className: string
  classType: string
  subject: string
  theme: string
  subTypeCode: string
  coverPath: string
}

/** Returns the cover of a book, or "" for one without a picture. */
export function bookPicture({ className, classType, subject, theme, subTypeCode, coverPath }: Book): string {
  if (![...EBOOKS, WORKBOOK, OTHER_BOOK].includes(subTypeCode)) return ''
  const name = subject.toLowerCase()
  if (classType.toLowerCase() === 'pre-kg') return name === 'hindi' ? hindiThemeBook(className) : themePicture(theme, { className })
  const rules = (subjects[name] ?? otherSubjects).split(/\s+/).map(rule => rule.split(':'))
  const fits = ([wanted = '']: readonly string[]) =>
    wanted.endsWith('*') ? className.startsWith(wanted.slice(0, -1)) : wanted === className
  const file = rules.find(fits)?.[1] ?? '!Predefault'
  if (file.startsWith('!')) return `${fileForPath(file.slice(1), coverPath)}.png`
  const [ebook, workbook = ebook] = file.split('/')
  return subTypeCode === OTHER_BOOK ? '' : `${subTypeCode === WORKBOOK ? workbook : ebook}.png`
}

function fileForPath(file: string, coverPath: string): string {
  const [, marker, partB = '', otherwise = ''] = /^(.+)\?(.+)\|(.+)$/.exec(file) ?? []
  if (!marker) return file
  return coverPath.includes(marker.replaceAll('%', ' ')) ? partB : otherwise
}

function hindiThemeBook(className: string): string {
  if (className.startsWith('Level 1')) return 'Level1_Hindi_Theme_Book.png'
  return className.startsWith('Level 2') ? 'Level2_hindi_theme_book.png' : 'default.png'
}
