/*
 * Plays questions in a browser page and checks what the student sees and which answer comes out. A
 * test hands a question to show, which draws it into main and redraws it at every change; it may
 * then tap, type or drag, and read the answer through the function that show returned. The page,
 * main and the mocks are shared by the tests, so they are set back before each one. Entries passed
 * to show stand for an answer given earlier.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { centreOf, dragFinger } from '../../testing/finger'
import { question, sampleQuestions as samples } from '../../testing/questions'
import { element, elements, freshMain, textsOf } from '../../testing/testPage'
import '../theme/base.css'
import { playable } from './playable'
import type { Answer, Question } from './question'

const refuse = vi.fn()
/**
 * Every path leads to the same file, so tests tell pictures apart by the path that open receives.
 */
const media = { addressOf: () => '/src/testing/files/picture.png', open: vi.fn() }
let main: HTMLElement

beforeEach(async () => {
  await page.viewport(412, 915)
  // Tests compare whole lists of calls, so those of the test before must be gone.
  vi.clearAllMocks()
  main = freshMain()
})

/** Draws a question as the player does, and returns a function that gives the current answer. */
function show(asked: Question, entries: Record<string, string> = {}) {
  // Called once per question. Only its draw runs again at a change, so anything it holds lasts
  // through the redraws.
  const played = playable(asked)
  let answer: Answer
  // The drawing receives this very function, so an input stores the next answer and redraws the
  // page before the next input arrives.
  function change(next: Answer): void {
    answer = next
    render(played.draw({ answer, change, refuse, media }), main)
  }
  change(new Map(Object.entries(entries)))
  // Reads the variable when called, so one returned function gives the latest answer throughout a
  // test.
  return () => Object.fromEntries(answer)
}

const tap = (text: string) => page.getByText(text, { exact: true }).click()
const ticked = () => textsOf('label:has(:checked)')

test('one choice replaces the other, by tap or by arrow key', async () => {
  const answer = show(samples.oneChoice, { 103: '' })
  expect(ticked()).toEqual(['Fifth'])
  await tap('Half')
  expect(answer()).toEqual({ 101: '' })
  // The arrow key moves the choice on from 101 to 102, which needs the focus to have survived the
  // redraw after the tap.
  await userEvent.keyboard('{ArrowDown}')
  expect([answer(), ticked()]).toEqual([{ 102: '' }, ['Third']])
})

test('True stands before False, and nothing is left of the question before', async () => {
  show(samples.oneChoice)
  await tap('Half')
  // This goes into the same element, where lit-html may reuse what it drew before. No entries are
  // given, so a tick here could only be left over from "Half".
  show(samples.trueFalse)
  expect([textsOf('label'), ticked()]).toEqual([['True', 'False'], []])
})

test('a tick beyond the limit is refused until another is taken away', async () => {
  const answer = show(samples.manyChoices, { 101: '' })
  await tap('Salt')
  await tap('Water')
  expect(refuse.mock.calls).toEqual([['Maximum choice is reached']])
  // Light and Salt make two, so Water is refused. The browser ticks a box before its handlers run,
  // so the ticks on the page have to be checked too.
  expect(ticked()).toEqual(['Light', 'Salt'])
  await tap('Salt')
  await tap('Water')
  expect(answer()).toEqual({ 101: '', 103: '' })
})

test('a tap on the picture of an option opens it and chooses nothing', async () => {
  const answer = show(question(11, [{ text: '<matimage uri="leaf.png" width="60" height="60"/>' }]))
  await page.getByRole('button', { name: 'Picture' }).click()
  expect([media.open.mock.calls, answer()]).toEqual([[['leaf.png']], {}])
})

test('blanks stand in the text, keep the caret while the page redraws, and show what was typed before', async () => {
  const answer = show(samples.blanks, { 1: 'euro' })
  expect(textsOf('#questionText')).toEqual(['The city is , the money .'])
  expect(element('#FIB1').offsetWidth).toBeGreaterThan(60)
  await expect.element(page.getByLabelText('Blank 2')).toHaveValue('euro')
  // The two arrows put the caret after the "P" of "Pis", and "ar" makes it "Paris". If a redraw
  // sent the caret to the end after the "a", the result would be "Paisr".
  await userEvent.type(element('#FIB1'), 'Pis{ArrowLeft}{ArrowLeft}ar')
  expect(answer()).toEqual({ 0: 'Paris', 1: 'euro' })
})

test('the focused blank stays above the footer when the keyboard takes half the screen', async () => {
  // The tall paragraphs put the blank below the edge of the shortened screen, so it comes into
  // view only if the page scrolls.
  show({ ...samples.blanks, text: '<p style="height: 700px"></p>StringDashline_6<p style="height: 700px"></p>' })
  main.classList.add('question-page')
  main.append(document.createElement('footer'))
  await userEvent.click(element('#FIB1'))
  // A shorter viewport stands for the open keyboard. The position is polled below because
  // scrolling may take a moment.
  await page.viewport(412, 500)
  await expect.poll(() => element('#FIB1').getBoundingClientRect().bottom).toBeLessThan(500 - 80)
})

test('every left-hand item offers every right-hand item as text', async () => {
  const answer = show(samples.match, { g_1: 'A' })
  expect(textsOf('#mtfOptionChoice_g_3 option')).toEqual(['', 'Water', 'Food'])
  await expect.element(page.getByLabelText('Root')).toHaveValue('A')
  await page.getByLabelText('Leaf').selectOptions('Food')
  await page.getByLabelText('Root').selectOptions('')
  // Compared as a list because the order counts: the entry set last stands last, even when it was
  // emptied. Keys such as "g_1" keep that order in an object, which whole numbers would not.
  expect(Object.entries(answer())).toEqual([
    ['g_3', 'B'],
    ['g_1', ''],
  ])
})

// An option element shows only text, so markup is flattened. Brackets must appear where the
// meaning would change without them: "1/(x+2)" is not "1/x+2".
test.each([
  ['<math><mfrac><mn>1</mn><mrow><mi>x</mi><mo>+</mo><mn>2</mn></mrow></mfrac></math>', '1/(x+2)'],
  ['<math><msqrt><msup><mi>x</mi><mn>2</mn></msup></msqrt></math> or<br>10<sup>3</sup>', '√(x^2) or 10^3'],
  ['<math><msup><mfenced><mrow><mi>a</mi><mo>+</mo><mi>b</mi></mrow></mfenced><mn>2</mn></msup></math>', '(a+b)^2'],
  ['<div>New Delhi</div><div>in India</div>', 'New Delhi in India'],
  ['<ul><li>rice</li><li>dal</li></ul>', 'rice dal'],
])('the right-hand item %s is offered as %s', (text, expected) => {
  show(question(61, [{ answerOrder: '-1' }, { key: 'A', answerOrder: '1', text }]))
  expect(textsOf('option')).toEqual(['', expected])
})

test('pictures on the right stand beside the letters that the lists offer', async () => {
  const answer = show(
    question(61, [
      { key: 'g_1', answerOrder: '-1', text: 'Leaf' },
      { key: 'A', answerOrder: '1', text: 'Root' },
      { key: 'B', answerOrder: '2', text: '<img src="leaf.png">' },
      { key: 'C', answerOrder: '3', text: 'Stem <img src="stem.png">' },
    ]),
  )
  // "Root" has no picture and is offered as text alone. The other two need their letter, which is
  // also the only link between the list and the pictures beside it.
  expect([textsOf('option'), textsOf('.lettered-items li')]).toEqual([
    ['', 'Root', 'B', 'C: Stem'],
    ['B', 'CStem'],
  ])
  await page.getByLabelText('Leaf').selectOptions('B')
  expect(answer()).toEqual({ g_1: 'B' })
  await page.getByRole('button', { name: 'Picture' }).first().click()
  expect(media.open.mock.calls).toEqual([['leaf.png']])
})

test('items of a sequence start in the text order of their keys', () => {
  show(
    question(
      180,
      ['2', '10', '1'].map(key => ({ key, text: key })),
    ),
  )
  // The keys are given as 2, 10, 1, so neither the given order nor the numeric order 1, 2, 10
  // would pass.
  expect(textsOf('.sequenceLi')).toEqual(['1', '10', '2'])
})

test.each([412, 1024])('a restored sequence is reordered by finger and by keyboard on a screen of %i pixels', async width => {
  await page.viewport(width, 700)
  const answer = show(samples.sequence, { 0: '3', 1: '1', 2: '2' })
  // The items stand as 3, 1, 2. Moving 3 to the place of 2, at the end, gives 1, 2, 3.
  await dragFinger(centreOf(element('#seqOption_3')), centreOf(element('#seqOption_2')))
  await expect.poll(answer).toEqual({ 0: '1', 1: '2', 2: '3' })
  element('#seqOption_1').focus()
  // The first space takes the item, the arrow moves it one place on, and the second space puts it
  // down. The focus must still be on it afterwards.
  await userEvent.keyboard(' {ArrowRight} ')
  expect(answer()).toEqual({ 0: '2', 1: '1', 2: '3' })
  expect(document.activeElement?.id).toBe('seqOption_1')
})

test('a tap on a picture in an item opens it and takes nothing', async () => {
  show(question(180, [{ text: '<img src="seed.png">' }, { text: 'Flower' }]))
  await page.getByRole('button', { name: 'Picture' }).click()
  expect([media.open.mock.calls, elements('.taken')]).toEqual([[['seed.png']], []])
})

test('lists lie on a picture of natural size, each with its own options as text', async () => {
  const answer = show(samples.listsOnPicture)
  expect(element('#divImg').getBoundingClientRect()).toMatchObject({ width: 800, height: 600 })
  // 400 is 50% of the picture's width of 800, and 60 is 10% of its height of 600.
  expect(element('#select1').closest('.zone')).toMatchObject({ offsetLeft: 400, offsetTop: 60 })
  // The picture is wider than the screen, yet the page itself must not scroll sideways.
  expect(document.documentElement.scrollWidth).toBe(412)
  expect(textsOf('#select2 option')).toEqual(['Select', 'Root', 'Stem & leaf, CO2'])
  await page.getByLabelText('Place 2').selectOptions('Root')
  expect(answer()).toEqual({ 1: 'root' })
})

test('labels move between slots and zones, and never onto one another', async () => {
  const answer = show(samples.labelsOnPicture)
  const label = (name: string) => page.getByRole('button', { name })
  // Unlike the picture with lists, this one shrinks to the screen, and keeps its shape: 412 × 3 /
  // 4 = 309.
  expect(element('#divImg').getBoundingClientRect()).toMatchObject({ width: 412, height: 309 })
  expect(element('#div2').getBoundingClientRect().left).toBe(0)
  await label('Flower').dropTo(page.getByLabelText('Place 1'))
  // Place 1 already holds Flower, so this drop must change nothing.
  await label('Root').dropTo(page.getByLabelText('Place 1'))
  expect(answer()).toEqual({ top: '1' })
  expect(element('#seqOption_1')).toHaveClass('selected')
  await label('Root').click()
  await page.getByLabelText('Place 2').click()
  // Root has left slot 2 for a zone, so the slot is free. Putting Flower there takes "top" out of
  // the answer.
  await label('Flower').dropTo(page.getByLabelText('Slot 2'))
  expect(answer()).toEqual({ bottom: '2' })
  // In page order: the two places, then the two slots.
  expect(textsOf('.drop')).toEqual(['', 'Root', '', 'Flower'])
  expect(element('#div2 .itm').offsetHeight).toBeGreaterThanOrEqual(40)
})

test.each([
  [412, 'down', ['Upper epidermis', 'Stoma', 'Guard cell'], { x: 0, y: 50 }],
  [1024, 'down', ['Upper epidermis', 'Stoma', 'Guard cell'], { x: 0, y: 50 }],
  [412, 'across', ['1/4', '1/2', '3/4'], { x: 50, y: 0 }],
])('on a screen of %i pixels, zones that lie 50 pixels apart %s a picture do not overlap', async (width, _, labels, step) => {
  await page.viewport(width, 915)
  // One per cent is 9 pixels of the width and 6 of the height, so the zones start at 0, 50 and 100
  // pixels. Labels of 40 pixels in height need 44 with the gap, so the picture may shrink to 0.9.
  // The fractions need 56 across, so it must grow to 1.15.
  const zones = labels.map((_, index) => ({ ident: `${index}`, x: (index * step.x) / 9, y: (index * step.y) / 6 }))
  const choices = labels.map((text, index) => ({ key: `${index}`, text }))
  // One label starts in the middle zone, so a filled zone is measured between two empty ones.
  show(question(217, choices, { picture: { path: 'leaf.png', width: 900, height: 600, zones } }), { 1: '0' })
  const boxes = elements('.dropArea').map(zone => zone.getBoundingClientRect())
  // Compares each pair once. Edges that merely touch do not count as an overlap.
  const overlaps = boxes.flatMap((a, index) =>
    boxes.slice(index + 1).filter(b => a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom),
  )
  expect(overlaps).toEqual([])
  expect(document.documentElement.scrollWidth).toBe(width)
})

test('labels stand where the answer has them', () => {
  show(samples.labelsOnPicture, { bottom: '1' })
  // Flower was never dragged here: the first drawing alone puts it into the second place, while
  // Root goes to its own slot.
  expect(textsOf('.drop')).toEqual(['', 'Flower', '', 'Root'])
})

test.each([
  ['an essay', samples.written, 1, ['Feedback : Mention light.']],
  ['a case study', { ...samples.written, type: 208 }, 1, ['Mention light.']],
  ['an essay without a word limit', { ...samples.written, wordLimit: undefined }, 1, []],
  ['an essay with two rows and no feedback', question(203, [{}, {}], { wordLimit: '9' }), 2, []],
])('%s shows disabled boxes and its feedback', (_, asked, boxes, feedback) => {
  show(asked)
  expect(elements('textarea:disabled')).toHaveLength(boxes)
  // Line breaks and indents of the template would otherwise be part of the text.
  expect(textsOf('.feedback').map(text => text.replace(/\s+/g, ' '))).toEqual(feedback)
})

// Three ways to be unreadable: no kind for the type, or a kind whose read returns nothing for want
// of a picture or of enough lists.
test.each([
  ['an unknown type', question(99, [])],
  ['labels without a picture', { ...samples.labelsOnPicture, picture: undefined }],
  ['fewer lists than zones', { ...samples.listsOnPicture, choices: samples.listsOnPicture.choices.slice(1) }],
])('%s shows the text and a notice', (_, asked) => {
  show(asked)
  expect(textsOf('#questionText, #questionChoice')).toEqual(['Which?', 'This question cannot be answered in the app.'])
})
