/*
 * Checks what `playable` promises to the player, one table of cases for each promise: rows
 * recorded and restored, the maximum, and leave to move on. The cases share sample questions and
 * write an answer as a plain object, which `answerOf` turns into the map that the methods take.
 * The last two tests check `readPicture` on its own.
 */
import { expect, test } from 'vitest'
import { question, sampleQuestions as samples } from '../../testing/questions'
import { readPicture } from '../pictures/zonedPicture'
import { playable } from './playable'

/**
 * `Object.entries` gives the keys as texts, so `{ 101: '' }` becomes '101' → ''. Keys that are not
 * whole numbers keep their written order, which lets the case with pairs put g_1 last.
 */
const answerOf = (entries: Record<string, string>) => new Map(Object.entries(entries))
const row = (choiceId: number, choiceIdent: string, responseText: string | null, marks: string) => ({
  choiceId,
  choiceIdent,
  responseText,
  marks,
})

// Each case holds a question, the entries of an answer and the rows expected for them. Blanks are
// joined with "//" and then encoded, so an empty second blank still leaves its separator: 'paris
// city//'. The Hindi case spells out its Base64, because `btoa` throws on characters beyond
// Latin-1.
test.each([
  ['a right option', samples.oneChoice, { 101: '' }, [row(101, '1', null, '2')]],
  ['a wrong option', samples.oneChoice, { 102: '' }, [row(102, '2', null, '-1')]],
  ['a wrong option without a penalty', samples.trueFalse, { 101: '' }, [row(101, 'F', null, '0')]],
  ['each ticked option', samples.manyChoices, { 101: '', 102: '' }, [row(101, '1', null, '0.1'), row(102, '2', null, '-0.5')]],
  [
    'blanks, whatever their case and outer spaces',
    samples.blanks,
    { 0: ' PARIS ', 1: 'us$' },
    [row(101, 'g_1//g_2', btoa(' PARIS //us$'), '2.5')],
  ],
  [
    'a blank whose key is markup',
    question(20, [{ key: 'a', text: 'CO<sub>2</sub> &amp; air', marks: '1' }], { text: 'StringDashline_5' }),
    { 0: 'CO2 & air' },
    [row(101, 'a', btoa('CO2 & air'), '1')],
  ],
  ['an empty blank as wrong', samples.blanks, { 0: 'paris city', 1: '' }, [row(101, 'g_1//g_2', btoa('paris city//'), '0.5')]],
  ['Hindi in a blank', samples.blanks, { 0: 'जल', 1: '' }, [row(101, 'g_1//g_2', '4KSc4KSyLy8=', '-0.5')]],
  ['a separator typed into the last blank', samples.blanks, { 0: '', 1: 'a//b' }, [row(101, 'g_1//g_2', btoa('//a//b'), '-0.5')]],
  ['pairs, under the item that changed last', samples.match, { g_3: 'A', g_1: 'A' }, [row(102, 'g_1//g_2//g_3', 'A////A', '0.75')]],
  ['the right order', samples.sequence, { 0: '3', 1: '1', 2: '2' }, [row(102, '3//1//2', "Seed//Flower//The 'fruit'", '2.50')]],
  ['a wrong order', samples.sequence, { 0: '2', 1: '1', 2: '3' }, [row(103, '2//1//3', "The 'fruit'//Flower//Seed", '-0.50')]],
  ['lists on a picture, without marks', samples.listsOnPicture, { 0: '', 1: 'root' }, [row(101, '0//1', '//root', '0')]],
])('records and restores %s', (_, asked, entries, rows) => {
  const played = playable(asked)
  expect(played.toRows(answerOf(entries))).toEqual(rows)
  // The way back must give the same entries. In 'A////A' the middle place is empty, so g_2 gets no
  // entry; in '//a//b' only the first separator splits, so the last blank gets 'a//b' whole.
  expect(played.recorded(rows)).toEqual(answerOf(entries))
})

// An entry with an empty text counts as no answer here, as does a sequence without entries. Labels
// yield no rows even when one has been placed.
test.each([
  ['emptied blanks', samples.blanks, { 0: '', 1: '' }],
  ['emptied pairs', samples.match, { g_1: '' }],
  ['emptied lists', samples.listsOnPicture, { 0: '' }],
  ['items that were never moved', samples.sequence, {}],
  ['labels', samples.labelsOnPicture, { top: '1' }],
])('records nothing for %s', (_, asked, entries) => {
  expect(playable(asked).toRows(answerOf(entries))).toEqual([])
})

// These rows are not what `toRows` would write, and reading them must not throw. Option 102 wins
// although its row comes first, so the order of the rows does not decide. Text that cannot be
// decoded or does not fit the question yields an empty answer.
test.each([
  ['the later of two options', samples.oneChoice, [row(102, '2', null, '0'), row(101, '1', null, '2')], { 102: '' }, true],
  ['nothing from blanks that are not Base64', samples.blanks, [row(101, '', '%%', '0')], {}, false],
  ['nothing from too few lists', samples.listsOnPicture, [row(101, '0', 'flower', '0')], {}, false],
  ['no pair with an unknown item', samples.match, [row(102, 'g_1//gone', 'Z//A', '0')], {}, false],
])('restores %s', (_, asked, rows, entries, isAttempted) => {
  const played = playable(asked)
  expect(played.recorded(rows)).toEqual(answerOf(entries))
  // Goes through `recorded` again, so that a row that restores nothing also leaves the question
  // unattempted.
  expect(played.isAttempted(played.recorded(rows))).toBe(isAttempted)
})

// A penalty does not pull the maximum below 0, and ticks beyond the number of options add nothing:
// the best two of four give 0.3, and nine allowed ticks give 0.4. Lists, labels and essays have a
// maximum although they are not scored.
test.each([
  ['one choice', samples.oneChoice, 2, true],
  ['one choice with penalties only', question(11, [{ marks: '-1' }]), 0, true],
  ['the best two of four', samples.manyChoices, 0.3, true],
  ['more ticks than options', { ...samples.manyChoices, maxChoices: 9 }, 0.4, true],
  ['blanks', samples.blanks, 2.5, true],
  ['pairs', samples.match, 3, true],
  ['a sequence', samples.sequence, 2.5, true],
  ['lists', samples.listsOnPicture, 3, false],
  ['labels', samples.labelsOnPicture, 2, false],
  ['an essay', samples.written, 5, false],
  ['an unknown type', question(99, [{ marks: '1' }]), 0, false],
])('the maximum of %s', (_, asked, maximum, isScored) => {
  expect(playable(asked)).toMatchObject({ maximum, isScored })
})

// The last column lists the moves that stay open. The two moves can differ: a match without pairs
// lets Next through but not a link, and a sequence put back in its first order does the reverse. A
// question that offers nothing to answer, such as a text without blanks or a sequence of one,
// holds nobody back.
test.each([
  ['no option', samples.oneChoice, {}, []],
  ['an option', samples.trueFalse, { 101: '' }, ['next', 'link']],
  ['no tick', samples.manyChoices, {}, []],
  ['empty blanks', samples.blanks, { 0: '' }, []],
  ['a space in a blank', samples.blanks, { 1: ' ' }, ['next', 'link']],
  ['no pair', samples.match, {}, ['next']],
  ['items moved away and back', samples.sequence, { 0: '1', 1: '2', 2: '3' }, ['link']],
  ['another order', samples.sequence, { 0: '2', 1: '1', 2: '3' }, ['next', 'link']],
  ['ten items that were never moved', question(180, Array(10).fill({})), {}, ['link']],
  ['no list chosen', samples.listsOnPicture, {}, []],
  ['one list chosen', samples.listsOnPicture, { 1: 'root' }, ['next', 'link']],
  ['no label', samples.labelsOnPicture, {}, ['next', 'link']],
  ['an essay', samples.written, {}, ['next', 'link']],
  ['an unknown type', question(99, [{}]), {}, ['next', 'link']],
  ['a question without options', question(11, []), {}, ['next', 'link']],
  ['a question that allows no tick', { ...samples.manyChoices, maxChoices: 0 }, {}, ['next', 'link']],
  ['a text without blanks', question(20, [{}]), {}, ['next', 'link']],
  ['a sequence of one', question(180, [{}]), {}, ['next', 'link']],
])('without skipping, the ways forward after %s', (_, asked, entries, allowed) => {
  // `filter` keeps the order of this list, so the expected moves must name 'next' before 'link'.
  expect((['next', 'link'] as const).filter(move => playable(asked).mayLeave(answerOf(entries), move))).toEqual(allowed)
})

test('reads a picture whose numbers are texts', () => {
  // `imHigth` is the spelling under which the height is stored. The ident is a number here and
  // must come out as a text.
  const json = '{"imageData":"a.png","imWidth":"800","imHigth":600,"responseLabels":[{"x":"12.5","y":3,"ident":4}]}'
  expect(readPicture(json)).toEqual({ path: 'a.png', width: 800, height: 600, zones: [{ ident: '4', x: 12.5, y: 3 }] })
})

// The text 'null' parses without an error, so catching parse errors alone would not cover it. The
// last two cases each lack a part that a picture needs.
test.each([null, '{', 'null', '{"imageData":"a.png"}', '{"responseLabels":[]}'])('%s is no picture', json => {
  expect(readPicture(json)).toBeUndefined()
})
