/*
 * Checks reviews by drawing them with lit into an element outside the page and reading the result
 * back. A case goes from submitted rows through `submitted` and `drawForReview` to `drawn`, and
 * `verdicts` boils the drawing down to short texts such as 'Right Seed'. The later tests look at
 * feedback, the drawn key and the notice for questions that cannot be shown.
 */
import { render, type TemplateResult } from 'lit-html'
import { expect, test } from 'vitest'
import { question, sampleQuestions } from '../../testing/questions'
import type { Question } from './question'
import { reviewable } from './reviewable'

const media = { addressOf: () => 'data:,', open: () => {} }

/**
 * `render` fills the holder before it returns, so callers can query it at once.
 */
function drawn(content: TemplateResult): HTMLElement {
  const holder = document.createElement('div')
  render(content, holder)
  return holder
}

/** Each verdict with the text that it judges. */
function verdicts(of: Question, choiceIdent?: string, responseText = ''): string[] {
  const reviewed = reviewable(of)
  // Leaving out `choiceIdent` means that no row was submitted at all, whereas '' stands for a
  // submitted row with an empty ident, as the blanks use it.
  const answer = reviewed.submitted(choiceIdent === undefined ? [] : [{ choiceIdent, responseText }])
  // Signs without a verdict lack the class `judged`, so options that were not picked do not appear
  // in the result.
  const signs = drawn(reviewed.drawForReview(answer, media)).querySelectorAll('.judged')
  // The outer `trim` turns 'Wrong ' into 'Wrong' where the judged place holds no text.
  return [...signs].map(sign => `${sign.ariaLabel} ${sign.parentElement?.textContent.trim()}`.trim())
}

const { oneChoice, manyChoices, blanks, match, sequence, listsOnPicture, labelsOnPicture, written } = sampleQuestions
const blank = (text: string, caseFlags: string) => question(20, [{ text, caseFlags }], { text: 'StringDashline_5' })
/**
 * In a key, "//" parts the blanks and "||" the alternatives: the first blank takes 1/2 or 0.5, the
 * second 3/4, the third 7.
 */
const fractions = question(20, [{ key: 'g_1//g_2//g_3', text: '1/2||0.5//3/4//7' }], {
  text: 'StringDashline_5 StringDashline_5 StringDashline_5',
})
/**
 * This key belongs to a single blank although its address contains "//".
 */
const address = blank('a.in||http://a.in', '')
/**
 * Copies the question and sets the two keys by position; choices beyond the list get no ident and
 * an empty right key.
 */
const withKeys = (of: Question, keys: [ident: string, right: string][]) => ({
  ...of,
  choices: of.choices.map((choice, index) => ({ ...choice, ident: keys[index]?.[0], correctChoiceIdent: keys[index]?.[1] ?? '' })),
})
const lists = withKeys(listsOnPicture, [
  ['top', 'flower'],
  ['bottom', 'root'],
])
const labels = withKeys(labelsOnPicture, [
  ['f', 'top'],
  ['r', 'bottom'],
])

// A slash inside an answer arrives as "//", so '1//2//3//4//7' has five parts for three blanks and
// must be regrouped after the key as 1/2, 3/4 and 7. Surplus parts go to the last blank, as in
// 7/1. For the swapped items the right order is 3, 1, 2, so '3//2//1' is right only in its first
// place.
test.each<[string, Parameters<typeof verdicts>, string[]]>([
  ['a right option that was not picked gets none', [oneChoice, '2'], ['Wrong Third']],
  ['unanswered blanks', [blanks], ['Wrong', 'Wrong']],
  ['an alternative in other letters', [blanks, '', ' PARIS city//euro'], ['Right PARIS city', 'Wrong euro']],
  ['a key with references and formatting', [blank('salt &amp; pepper||H<sub>2</sub>O', ''), '', 'Salt & pepper'], ['Right Salt & pepper']],
  ['a key that is a tag', [blank('<b>', ''), '', '<b>'], ['Right <b>']],
  ['a case-sensitive blank', [blank('Paris', 'Yes'), '', 'paris'], ['Wrong paris']],
  ['the flag of the second alternative', [blank('Colour||Color', '|No|Yes'), '', 'color'], ['Wrong color']],
  ['answers with a slash', [fractions, '', '1//2//3//4//7'], ['Right 1/2', 'Right 3/4', 'Right 7']],
  ['a slash that the key has not', [fractions, '', '0.5//3//4//7//1'], ['Right 0.5', 'Right 3/4', 'Wrong 7/1']],
  ['wrong fractions', [fractions, '', '1//3//2//4//8'], ['Wrong 1/3', 'Wrong 2/4', 'Wrong 8']],
  ['one blank with an address', [blank('a.in', ''), '', 'http://a.in'], ['Wrong http://a.in']],
  ['an address as the key', [address, '', 'http://a.in'], ['Right http://a.in']],
  ['pairs with one left out', [match, 'g_1//g_3', 'A//A'], ['Right Water', 'Wrong', 'Wrong Water']],
  ['two items swapped', [sequence, '3//2//1'], ['Right Seed', 'Wrong The "fruit"', 'Wrong Flower']],
  ['an unknown option of a list', [lists, 'bottom/top', 'root/thorn'], ['Wrong', 'Right Root']],
  ['one label in the wrong zone', [labels, 'r', 'top'], ['Wrong Root']],
  ['labels that cannot be paired', [labels, 'f//r', 'top'], []],
])('verdicts: %s', (_, given, expected) => {
  expect(verdicts(...given)).toEqual(expected)
})

test.each([
  [10, 'Feedback : Mention light.'],
  [206, 'Mention light.'],
])('an answer of type %i is shown without its script, above the feedback', (type, feedback) => {
  const reviewed = reviewable({ ...written, type })
  // The formatting must survive, while the handler and the script must not reach the drawing.
  const answer = reviewed.submitted([{ choiceIdent: '', responseText: '<i onclick="run()">Sun</i><script>run()</script>' }])
  const holder = drawn(reviewed.drawForReview(answer, media))
  expect(holder.querySelector('.student-answer i')?.outerHTML).toBe('<i>Sun</i>')
  expect(holder.querySelector('script')).toBeNull()
  expect(holder.querySelector('.feedback')?.textContent.replace(/\s+/g, ' ').trim()).toBe(feedback)
})

// The best two options of `manyChoices` earn 0.3 together, so none of its options reaches one
// mark.
test.each([
  ['the right option', oneChoice, ['Half']],
  ['no option worth less than one mark', manyChoices, []],
  ['the accepted answers as written', blanks, ['Paris || paris city', 'US$']],
  ['an address', address, ['a.in || http://a.in']],
  ['nothing for a match', match, []],
])('the key shows %s', (_, of, expected) => {
  const right = drawn(reviewable(of).drawKey(media)).querySelectorAll('.right')
  expect([...right].map(element => element.textContent.trim())).toEqual(expected)
})

// Even a submitted row must lead to the notice and not to an error.
test.each([
  ['of an unknown type', question(99, [{}])],
  ['whose picture cannot be read', question(labelsOnPicture.type, [{}])],
])('a question %s shows a notice in place of the answer', (_, of) => {
  const reviewed = reviewable(of)
  const holder = drawn(reviewed.drawForReview(reviewed.submitted([{ choiceIdent: '1', responseText: '' }]), media))
  expect(holder.querySelector('.question-notice')?.textContent).toContain('This answer cannot be shown in the app.')
})
