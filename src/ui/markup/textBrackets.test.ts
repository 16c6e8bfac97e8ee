/*
 * Draws the same texts through three ways of showing outside markup and compares what a reader
 * would see. The first table holds plain text whose brackets must survive, the second real tags
 * that must vanish, the third markup that tries to run a script. The 25 texts run once per way, so
 * a change to the bracket rules shows its effect on answers, questions and notifications alike.
 */
import { render } from 'lit-html'
import { describe, expect, test } from 'vitest'
import { freshMain } from '../../testing/testPage'
import { withFormulas } from './formulas'
import { plainMarkup } from './markup'
import { questionMarkup } from './questionMarkup'

/**
 * Leaves addresses as they are and opens nothing, because only text and handlers are checked here.
 */
const media = { addressOf: (path: string) => path, open: () => undefined }

describe.each([
  ['an answer', withFormulas],
  ['a question', (markup: string) => questionMarkup(markup, media)],
  ['a notification', plainMarkup],
])('%s', (_, draw) => {
  const show = (markup: string) => {
    const main = freshMain()
    render(draw(markup), main)
    return main
  }

  // A bracket taken for a tag would swallow text and break the equality. In "A<B>C", the name B
  // has no end tag behind it, so its bracket is escaped.
  test.each([
    'Since a<b and c is positive, ac<bc.',
    'a<b and b>c',
    'a<b, so x<y, and c>d',
    'If a<b and c=2, then d>c.',
    'while i<n and word == "x" or j>2',
    'x<a',
    'i<p',
    'A<B>C',
    'List<int> and Map<String, int>',
    '<a@b.in>',
    'p<0.05, 3</4, x<!y, x<?y',
    "f'(x)<g'(x) and h>0",
  ])('shows %s whole', text => {
    expect(show(text).textContent).toBe(text)
  })

  // The first "<b>" stands at 0, before its end tag at 7, and counts as a tag. The one at 16 has
  // no end tag behind it and stays text.
  test.each([
    ['<b>bold</b> if a<b>c', 'bold if a<b>c'],
    ['<table><tr><td nowrap>one<td nowrap align=left>two</table>', 'onetwo'],
    ['<p>one<br>two<hr/><LI>three', 'onetwothree'],
    ['<span style="color: red" title="a<b">red<font color=red>der', 'redder'],
    ['<!-- a<b --><?xml:namespace prefix = o /><o:p></o:p>typed<![if !vml]> in Word<![endif]>', 'typed in Word'],
    ['<div>Why is a<b?', 'Why is a<b?'],
    ['<b>Smile</b> &#55357;&#56832;&#xD83D;&#xDE00;, half of one &#55357;, &#xB;&#128512; &#60;', 'Smile 😀😀, half of one , 😀 <'],
  ])('takes the tags of %s for markup', (markup, text) => {
    expect(show(markup).textContent).toBe(text)
  })

  test.each([
    'a<b and <img src=x onerror=hacked=1>c',
    '<b and <b><img src="x" onerror="hacked=1">',
    '<a <img src=x onerror=hacked=1 x="">',
    '<x a="<img src=x onerror=hacked=1>',
    '<svg><style><a id="</style><img src=x onerror=hacked=1>"></svg>',
    '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=hacked=1&gt;">',
  ])('lets nothing pass that runs: %s', async markup => {
    const main = show(markup)
    // A picture reports its failed load only later. Without this pause, the check for `hacked`
    // could pass before a handler had its chance to run.
    await new Promise(resolve => setTimeout(resolve, 20))
    expect(main.querySelector('[onerror], style')).toBeNull()
    expect(window).not.toHaveProperty('hacked')
  })
})
