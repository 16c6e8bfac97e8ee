/*
 * Draws a fixed PDF with two answers whenever the seeded sheet's path is asked for, and returns
 * undefined for other paths.
 */
import { SEEDED_SHEET } from '../assessments/paperMarks'
import { pdfDocument } from '../packages/pdfDocument'

/**
 * The backslashes of `href` become slashes to match a URL path. Nothing is put between `href` and
 * `filePath`, so they must bring their own separator.
 */
const PATH = `/ZQ_RootRepository/${SEEDED_SHEET.href.replaceAll('\\', '/')}${SEEDED_SHEET.filePath}`

/** Serves the answer sheet that is stored from the start. */
export default function answerSheetAt(path: string): Response | undefined {
  if (path !== PATH) return undefined
  const sheet = pdfDocument({
    heading: 'Mathematics: Unit Test 1',
    subheading: 'Answer sheet, class VII-A, roll no. 1',
    colour: '#1e3a8a',
    paragraphs: ['1. (-8) + 5 = -3, since I move five steps to the right of -8.', '2. The product of two negative integers is positive.'],
    answerLines: 2,
  })
  return new Response(new Uint8Array(sheet), { headers: { 'Content-Type': 'application/pdf' } })
}
