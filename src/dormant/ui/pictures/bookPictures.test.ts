/*
 * Checks cover names by changing single fields of one base book, a class VII mathematics ebook.
 */
import { expect, test } from 'vitest'
import { bookPicture } from './bookPictures'

const book = { className: 'VII', classType: 'Middle', subject: 'Mathematics', theme: '', subTypeCode: 'AS001', coverPath: '' }

// RAB010 gets a picture only from a rule with "!", as in II-2024, and otherwise "". In the Hindi
// path the spaces match the "%" signs of the rule. IX has no rule under General Awareness and
// falls back to Predefault.
test.each([
  [{}, 'VIIMathematics_Ebook.png'],
  [{ subTypeCode: 'RAB002' }, 'VIIMathematics_Workbook.png'],
  [{ subTypeCode: 'RAB010' }, ''],
  [{ subTypeCode: 'ARC001' }, ''],
  [{ className: 'III-2025', subject: 'Social Studies', subTypeCode: 'RAB002' }, 'G3_SST_WB_Cover.png'],
  [{ className: 'II-2024', subTypeCode: 'RAB010' }, 'II-2024Mathematics.png'],
  [{ className: 'II-2024', coverPath: 'covers/M2B.png' }, 'Maths2_2024_part_b.png'],
  [{ className: 'I-2024', subject: 'Hindi', coverPath: 'covers/HINDI 1-SB - B.png' }, 'HINDI1_2024_part_b.png'],
  [{ className: 'IX', subject: 'General Awareness' }, 'Predefault.png'],
  [{ subject: 'Geography', subTypeCode: 'RAB002' }, 'VIISocialSciences_Workbook.png'],
  [{ className: 'IX', subject: 'Geography', subTypeCode: 'RAB010' }, 'defaultSubject.png'],
  [{ className: 'Level 2', classType: 'Pre-KG', subject: 'English', theme: 'Food' }, 'Level2Food.png'],
  [{ className: 'Level 1', classType: 'Pre-KG', subject: 'Hindi', theme: 'Food' }, 'Level1_Hindi_Theme_Book.png'],
])('a book with %j has the cover %s', (difference, picture) => {
  expect(bookPicture({ ...book, ...difference })).toBe(picture)
})
