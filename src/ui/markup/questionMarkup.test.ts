/*
 * Draws questions and answers into a fresh `main` and checks the elements, the texts and the calls
 * of `media.open`. The functions that rewrite paths come first and are tested directly on strings
 * and parsed nodes. The tests share one `media`, whose recorded calls are cleared before each of
 * them.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { fileAddress } from '../../base/files/devicePath'
import { element, elements, freshMain, textsOf } from '../../testing/testPage'
import { withFormulas } from './formulas'
import { prependExtractedDirectoryPathEdited, prependExtractedDirectoryPathEdited1, withHtmlNames } from './mediaPaths'
import { answerMarkup, questionMarkup } from './questionMarkup'

const media = { addressOf: (path: string) => fileAddress(`/app/${path}`), open: vi.fn() }
/**
 * The id is the reason why the first media button below is called `imgquestion7`.
 */
const show = (markup: string) => render(questionMarkup(markup, media, { id: 'question7' }), freshMain())

beforeEach(() => media.open.mockClear())

// A ">" inside quotes does not end a tag. Quotes stay as they are, a bare value gets double ones,
// and the spaces around "=" go. An empty path counts as relative and becomes the folder alone.
test.each([
  [`<img src="a.png"><IMG alt='>' SRC = 'a.png'>`, `<img src="f/a.png"><IMG alt='>' SRC='f/a.png'>`],
  ['<video><source src=m/a.mp4></video><img src="">', '<video><source src="f/m/a.mp4"></video><img src="f/">'],
  [
    '<math xmlns="http://www.w3.org/1998/Math/MathML"/><matimage uri="a.png"/>',
    '<math xmlns="http://www.w3.org/1998/Math/MathML"/><matimage uri="f/a.png"/>',
  ],
])('puts the folder before the relative paths of %s', (markup, expected) => {
  expect(prependExtractedDirectoryPathEdited(markup, 'f/')).toBe(expected)
})

// Only whole attribute names inside a tag count: `data-src` is another name, and the `src` within
// `alt` is part of a value.
test.each([
  '<img src="https://a.example/a.png"><img src="data:image/png;base64,AA"><img src="//a.example/a.png">',
  `Type src="a.png" into /var, if 1 < 2 <img data-src="a.png" alt="src='a.png'">`,
])('puts no folder into %s', markup => {
  expect(prependExtractedDirectoryPathEdited(markup, 'f/')).toBe(markup)
})

test('puts the folder before the relative sources of parsed nodes, at any depth', () => {
  const markup = (folder: string) =>
    `Look<img src="${folder}a.png"><p><b><img src="${folder}b.png"></b><img src="https://a.example/c.png"></p>`
  const { body } = new DOMParser().parseFromString(markup(''), 'text/html')
  // The same list comes back, since the nodes are changed in place.
  expect(prependExtractedDirectoryPathEdited1(body.childNodes, 'f/')).toBe(body.childNodes)
  expect(body.innerHTML).toBe(markup('f/'))
})

test('gives pictures and paths their HTML names', () => {
  expect(withHtmlNames(`<matimage uri='a.png'></matimage><mataudio uri="b.mp3"/>`)).toBe(`<img src='a.png'></img><mataudio src="b.mp3"/>`)
})

test.each([
  ['<img src="m/a b.png">', fileAddress('/app/m/a b.png'), 'm/a b.png'],
  ['<matimage uri="m/a.png"></matimage>', fileAddress('/app/m/a.png'), 'm/a.png'],
  ['<img src="file:///x/a.png">', fileAddress('/x/a.png'), '/x/a.png'],
  ['<img src="https://localhost:1/a.png">', 'https://localhost:1/a.png', 'https://localhost:1/a.png'],
])('shows %s by its address and opens it by its path, also with the keyboard', async (markup, address, path) => {
  show(markup)
  expect(element('img').getAttribute('src')).toBe(address)
  // This works only because `openAtTap` gives the picture a `tabIndex`.
  element('img').focus()
  await userEvent.keyboard('{Enter}')
  // Comparing the whole list also proves that one key press opens the file once.
  expect(media.open.mock.calls).toEqual([[path]])
})

// The first path is relative and goes through `addressOf`. The second has a scheme, so
// `pictureAddress` leaves it alone, but it must end up just as empty.
test.each(['../a.png', 'file:../a.png'])('the path %s costs only its picture', path => {
  show(`Look: <img src="${path}">`)
  expect([textsOf('main'), element('img').getAttribute('src')]).toEqual([['Look:'], ''])
})

// The extension starts at the last dot and is put in lower case, while the path stays as written.
// "No support" disappears because `</video` occurs in the markup. In the fourth case it does not,
// so the text that the parser moved into the open `video` is kept.
test.each([
  ['<embed src="v1.0/a.MP4">', 'Click to Play', 'v1.0/a.MP4', '.mp4'],
  ['<audio src="a.mp3"/>', 'Click to Play', 'a.mp3', '.mp3'],
  ['<video controls><source src="a.ogg">No support</video>', 'Click to Play', 'a.ogg', '.ogg'],
  ['<video><source src="a.mov"/>', 'Click to Play', 'a.mov', '.mov'],
  ['<matvideo uri="https://a.example/a.mp4"/>', 'Click to Play', 'https://a.example/a.mp4', '.mp4'],
  [`<mataudio uri='a.wav'></mataudio>`, 'Click to Listen', 'a.wav', '.wav'],
])('replaces %s in its place', async (markup, label, path, extension) => {
  show(`Before ${markup} after`)
  expect(textsOf('main')).toEqual([`Before ${label} after`])
  expect(element('#imgquestion7')).toHaveAttribute('FileExtension', extension)
  await page.getByRole('button', { name: label }).click()
  expect(media.open.mock.calls).toEqual([[path]])
})

test('each sound and film has an id of its own', () => {
  show('<video src="a.mp4"></video><audio></audio><audio src="b.mp3"></audio>')
  // The `audio` without a source gets no `FileLocation` and is not counted, so the second button
  // has the number 2 and not 3.
  expect(elements('button').map(({ id }) => id)).toEqual(['imgquestion7', 'imgquestion7_2'])
})

test('blanks are disabled boxes unless the caller draws them', () => {
  show('<p>StringDashline_60.</p><b>(StringDashline_x)StringDashline_3</b>')
  expect(elements('input:disabled').map(({ id }) => id)).toEqual(['FIB1', 'FIB2', 'FIB3'])
  // The markers are gone, while the characters around them stay.
  expect([textsOf('main'), element('#FIB1').offsetWidth >= 210]).toEqual([['.()'], true])
})

test('a unit or an ending stays behind its blank', () => {
  show('It is StringDashline_3cm high and has StringDashline_4s.')
  // The number of a marker ends at the first letter, so "cm" and "s" remain text.
  expect(textsOf('main')).toEqual(['It is cm high and has s.'])
})

test('a blank in a cell of a table has room for its answer', () => {
  show('<table><tr><td>Height</td><td>StringDashline_1</td></tr></table>')
  expect(element('#FIB1').offsetWidth).toBeGreaterThan(60)
})

test('only a table that is too wide scrolls, and says so', async () => {
  // Returns an assertion that still has to be awaited. The width is set after the drawing, so the
  // hint follows a moment later and must be polled for.
  const scrolls = (cells: number) => {
    show(`Compare: <table><tr>${'<td>Chlorophyll</td>'.repeat(cells)}</tr></table>`)
    element('main').style.width = '300px'
    return expect.poll(() => [elements('.scroll-hint').length, element('.scrolling-table').tabIndex])
  }
  // One hint, and a table that the keyboard can reach. Without overflow both go again, and
  // `tabIndex` reads -1.
  await scrolls(5).toEqual([1, 0])
  expect(element('.question-markup').scrollWidth).toBeLessThanOrEqual(300)
  await scrolls(1).toEqual([0, -1])
})

test("a student's answer brings no control, whatever it says", () => {
  const answer =
    'Marks obtained: StringDashline_6 <input value="5"><b FileLocation="a.mp4">Next</b> <span FileLocation="a.mp4">student</span>'
  // `withKnownElements` removes the `FileLocation` that the answer brings, so no button is made of
  // it. The marker stays text because blanks are not cut out of answers.
  render(answerMarkup(answer, media), freshMain())
  expect([textsOf('main'), elements('main :is(input, button)')]).toEqual([['Marks obtained: StringDashline_6 Next student'], []])
})

// Without blocks, line feeds and spaces are the student's own and stay. Where `div` elements make
// the lines, a line feed in the markup is mere white space.
test.each([
  ['First half of it.\n\n  Then <b>a third</b>.', 'First half of it.\n\n  Then a third.'],
  ['<div>First half\nof it.</div>\n\n<div>Then a third.</div>', 'First half of it.\nThen a third.'],
])('keeps the lines of the answer %j as the student meant them', (answer, lines) => {
  render(answerMarkup(answer, media), freshMain())
  // biome-ignore lint/performance/useDomNodeTextContent: `textContent` does not show where lines break.
  expect(element('main').innerText).toBe(lines)
})

// `ATTRIBUTE` may start only at the beginning of a name. If it could start at each of the 100,000
// letters and read on to the end, it would take about 5 billion steps.
test.each([`<a ${'x'.repeat(100_000)}>`, `</${'x'.repeat(100_000)}`])('draws %.9s… without delay, however long it is', markup => {
  const start = performance.now()
  show(markup)
  expect(performance.now() - start).toBeLessThan(2000)
})

// The third path contains a double quote. `rewritePaths` keeps the single quotes around it, so
// `onclick` stays part of the value. A marker inside `title` must not turn into markup either.
test.each([
  '<script>hacked = true</script><img src="x" onerror="hacked = true">',
  '<audio src="x" onerror="hacked = true"><img src=x onerror="hacked = true">',
  `<matvideo uri='x" onclick="hacked = true'/>`,
  '<embed src="javascript:hacked = true"><matimage uri="javascript:hacked = true"/>',
  '<b title="StringDashline_1 onclick=hacked=true">x</b>',
])('lets nothing pass that runs: %s', markup => {
  show(markup)
  // `FileLocation` counts as well, since a tap hands it to `media.open`.
  expect(elements('main :is(script, embed, audio, [onerror], [onclick], [src^=javascript], [FileLocation^=javascript])')).toEqual([])
  expect(window).not.toHaveProperty('hacked')
})

test("a student's answer keeps pictures of the device and the file that they name", () => {
  // `withFormulas` does not go through `withKnownElements`, which would drop the `FileLocation`
  // given here.
  render(withFormulas('<img src="file:///x/a.png" FileLocation="x/a.mp3" FileExtension=".mp3">'), freshMain())
  expect(element('img[FileLocation="x/a.mp3"][FileExtension=".mp3"]')).toHaveAttribute('src', fileAddress('/x/a.png'))
})
