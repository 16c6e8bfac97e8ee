/*
 * Renders answers with `withFormulas` and checks what can then be seen, measured or reached in the
 * page. `show` does the drawing: it replaces the body, renders the answer and, for TeX in dollars
 * or round brackets, waits until MathML or an error stands there. The tests then look at the
 * `main` element that it returns.
 */
import { render } from 'lit-html'
// Imported up front: if Vite discovered the library during the run, it would reload the tests.
import 'temml'
import { expect, test } from 'vitest'
import { withFormulas } from './formulas'

/**
 * Each call makes a new `main`, because lit-html keeps its state on the container. An answer whose
 * only TeX is `\[…\]` is not waited for.
 */
async function show(answer: string): Promise<HTMLElement> {
  document.body.innerHTML = '<main></main>'
  const main = document.querySelector('main') as HTMLElement
  render(withFormulas(answer), main)
  // Formulas in TeX are drawn a moment later.
  if (/\$\$|\\\(/.test(answer)) await expect.poll(() => main.querySelector('math, .temml-error')).not.toBeNull()
  return main
}

// biome-ignore lint/performance/useDomNodeTextContent: `textContent` would include the formula's hidden source.
const textSeen = (main: HTMLElement) => main.innerText

// In the second case the HTML parser turns `&lt;` into `<` before the TeX is read from the text.
test.each([
  ['in TeX', 'so \\(x < \\frac{1}{2}\\) holds', 'mfrac'],
  ['in TeX, as stored markup', 'so <b>\\(x &lt; \\frac{1}{2}\\)</b> holds', 'mfrac'],
  ['on a line of its own', '$$x < \\frac12$$', 'math[display=block] mfrac'],
  [
    'in MathML, with its source',
    '<math><semantics><mrow><mi>x</mi><mo>&lt;</mo><mfrac><mn>1</mn><mn>2</mn></mfrac></mrow><annotation encoding="TeX">x &lt; \\frac12</annotation></semantics></math>',
    'math mfrac',
  ],
])('draws a formula %s', async (_, answer, formula) => {
  const main = await show(answer)
  // A missing formula gives undefined, which fails the comparison just as a flat one does.
  expect(main.querySelector(formula)?.getBoundingClientRect().height).toBeGreaterThan(10)
  expect(textSeen(main)).not.toContain('frac')
})

// In the third case the separators shrink to ";,". The second item gets ";", the third ",", and
// the fourth, for which none is left, repeats the last one. Missing attributes mean "(", ")" and
// ",", whereas empty ones mean no sign at all, hence "(ab".
test.each([
  ['<msup><mfenced><mrow><mi>a</mi><mo>+</mo><mi>b</mi></mrow></mfenced><mn>2</mn></msup>', '(a+b)2'],
  ['<mfenced open="|" close="|"><mn>5</mn></mfenced><mfenced open="["><mn>2</mn><mn>3</mn></mfenced>', '|5|[2,3)'],
  ['<mfenced separators="; ,"><mi>a</mi><mfenced><mi>b</mi></mfenced><mi>c</mi><mi>d</mi></mfenced>', '(a;(b),c,d)'],
  ['<mfenced separators="" close=""><mi>a</mi><mi>b</mi></mfenced>', '(ab'],
])('draws the brackets of %s', async (content, text) => {
  const main = await show(`<math>${content}</math>`)
  expect([main.textContent, main.querySelector('mfenced')]).toEqual([text, null])
})

test('draws formulas whose elements have a prefix', async () => {
  const main = await show(
    'a half: <m:math xmlns:m="http://www.w3.org/1998/Math/MathML"><m:mspace/><m:mfrac><m:mn>1</m:mn><m:mn>2</m:mn></m:mfrac></m:math>, at 9:30',
  )
  // `mspace` closes itself. Were it not read as MathML, it would swallow the fraction, which would
  // then be its child and not its neighbour.
  expect(main.querySelector('math > mspace + mfrac')?.getBoundingClientRect().height).toBeGreaterThan(14)
  expect(main.textContent).toBe('a half: 12, at 9:30')
})

// The second row shows that the picture is 60 wide at a height of 40. At a height of 400 it would
// thus be 600 wide, but `main` allows 300, so its height must shrink to 200.
test.each([
  ['height:400px; width:600px', 300],
  ['height:40px', 60],
])('a picture with the style "%s" keeps its proportions', async (style, width) => {
  const main = await show(`<img src="/src/testing/files/picture.png" style="${style}">`)
  main.style.width = '300px'
  const picture = main.querySelector('img') as HTMLImageElement
  // Until the file has arrived, the natural sizes are 0 and the expected height would be 0 / 0.
  await picture.decode()
  expect(picture.getBoundingClientRect()).toMatchObject({ width, height: (width * picture.naturalHeight) / picture.naturalWidth })
})

test('a formula with a mistake in it can still be read', async () => {
  // The closing `\)` ends the formula although a brace is still open, so the library gets
  // `\frac{1}{` and must show that source.
  expect(textSeen(await show('\\(\\frac{1}{\\)'))).toContain('\\frac{1}{')
})

test('keeps styles and pictures', async () => {
  const main = await show('<span style="color: rgb(255, 0, 0)">red</span><img src="cell.png" alt="A cell">')
  expect(getComputedStyle(main.querySelector('span') as Element).color).toBe('rgb(255, 0, 0)')
  expect(main.querySelector('img')?.getAttribute('src')).toBe('cell.png')
})

test.each([
  '<label for="next" id="next">tap</label>',
  'Marks obtained: <input value="10"><button form="f" formaction="#next">tap</button><textarea>tap</textarea>',
  '<select><option>tap</select><output for="next">tap</output><fieldset><legend>tap</fieldset>',
  '<b popovertarget="menu" command="show-popover" commandfor="menu" role="button" tabindex="1" aria-controls="menu">tap</b>',
  '<dialog open popover="manual">tap</dialog><b data-state="ready" slot="next" part="next">tap</b>',
  '<a href="#next">tap</a><a href="?resource=A1">tap</a><svg><a xlink:href="#next"><text>tap</text></a></svg>',
  `<a href="${location.protocol}?resource=A1">tap</a><a href="${location.origin}/#token=A1">tap</a>`,
  '<math href="https://elsewhere.example"><mtext href="https://elsewhere.example" xlink:href="https://elsewhere.example">tap</mtext></math>',
  '<a rel="opener">tap</a>',
  '<video crossorigin="use-credentials"></video>tap',
  '<img src="x" usemap="#next"><map name="next"><area href="#next" shape="default"></map>tap',
])('keeps the text of %s, which controls nothing and refers to nothing of the page', async answer => {
  const main = await show(answer)
  expect(textSeen(main)).toContain('tap')
  // Collects the attribute names of the elements inside the block, so a failure lists those that
  // should have gone.
  const attributes = [...main.querySelectorAll('.with-formulas *')].flatMap(element => element.getAttributeNames())
  expect(attributes.filter(name => !['src', 'target', 'value', 'part', 'shape'].includes(name))).toEqual([])
  // A form control is either enabled or disabled, so the two selectors together find it in both
  // states.
  expect(main.querySelector(':enabled, :disabled, label, dialog, fieldset')).toBeNull()
})

// `&#10;` becomes a line feed, which browsers drop from an address, leaving `javascript:`. In the
// last case the parser makes `<img …>` out of the entities, and TeX must draw it as text. `\label`
// and `\ref` leave an `id` and an `href`, which `drawTeX` removes.
test.each([
  '<script>parent.hacked = true</script>',
  '<img src="x" onerror="hacked = true">',
  '<svg onload="hacked = true"><script>hacked = true</script></svg>',
  '<a href="java&#10;script:hacked = true">open</a>',
  '<math><mtext><img src="x" onerror="hacked = true"></mtext></math>',
  '<iframe srcdoc="<script>parent.hacked = true</script>"></iframe>',
  '<form action="https://elsewhere.example"><input></form>',
  '<style>main { display: none }</style>',
  '<p id="mainpage" name="mainpage" class="header">text</p>',
  '\\(\\href{javascript:hacked=true}{x}\\)',
  '$$x \\tag{1}\\label{next} \\ref{next}$$',
  '\\(\\text{&lt;img src=x onerror="hacked = true"&gt;}\\)',
])('lets nothing pass that runs or reaches beyond the answer: %s', async answer => {
  const main = await show(answer)
  // An address with a script runs only when its link is followed.
  for (const link of main.querySelectorAll('a')) link.click()
  // The error of a picture arrives later, so its handler needs time to run.
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(window).not.toHaveProperty('hacked')
  expect(main.querySelectorAll('script, style, form, iframe, [id], [name], [onerror], [onload], [href]')).toHaveLength(0)
})

// The flag tells whether data may arrive without a tap. In the first case not even `autoplay` may
// start the loading.
test.each([
  ['<video autoplay src="https://elsewhere.example/film.mp4"></video>', false],
  ['<audio><source src="//elsewhere.example/sound.mp3"></audio>', false],
  ['<video src="/src/testing/files/film.webm"></video>', true],
  ['<audio src="data:audio/wav;base64,UklGRiYAAABXQVZFZm10IBAAAAABAAEAQB8AAIA+AAACABAAZGF0YQIAAAAAAA=="></audio>', true],
])('a film or sound of another host loads only once it is played: %s', async (answer, isLoaded) => {
  const media = (await show(answer)).querySelector('video, audio') as HTMLMediaElement
  // Idle without data means that loading is put off. A source that failed would give
  // `NETWORK_NO_SOURCE` instead.
  await expect.poll(() => [media.networkState, media.readyState > 0]).toEqual([media.NETWORK_IDLE, isLoaded])
})

test('a cell covers the cells beside it, but never so many that they block the browser', async () => {
  // HTML itself would accept 65000 rows, so the browser's own limit does not help here.
  const main = await show('<table><td colspan="3" rowspan="65000">Leaves</table>')
  expect(main.querySelector('td')).toMatchObject({ colSpan: 3, rowSpan: 1 })
})
