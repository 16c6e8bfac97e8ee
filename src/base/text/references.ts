/** The character references of HTML 4, in the order of their characters; each range begins at the given code. */
const ranges: readonly [start: number, names: string][] = [
  [
    0xa0,
    `nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn sup2 sup3 acute micro para middot
    cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave Aacute Acirc Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml
    Igrave Iacute Icirc Iuml ETH Ntilde Ograve Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN szlig
    agrave aacute acirc atilde auml aring aelig ccedil egrave eacute ecirc euml igrave iacute icirc iuml eth ntilde ograve oacute
    ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute thorn yuml`,
  ],
  [0x391, 'Alpha Beta Gamma Delta Epsilon Zeta Eta Theta Iota Kappa Lambda Mu Nu Xi Omicron Pi Rho'],
  [0x3a3, 'Sigma Tau Upsilon Phi Chi Psi Omega'],
  [
    0x3b1,
    'alpha beta gamma delta epsilon zeta eta theta iota kappa lambda mu nu xi omicron pi rho sigmaf sigma tau upsilon phi chi psi omega',
  ],
  [0x2190, 'larr uarr rarr darr harr'],
  [0x21d0, 'lArr uArr rArr dArr hArr'],
]

const others =
  "quot\" amp& apos' lt< gt> lsquo' rsquo' ldquo“ rdquo” sbquo‚ bdquo„ lsaquo‹ rsaquo› ndash– mdash— hellip… bull• prime′ Prime″ dagger† Dagger‡ " +
  'permil‰ euro€ trade™ OEligŒ oeligœ ScaronŠ scaronš YumlŸ fnofƒ circˆ tilde˜ frasl⁄ oline‾ imageℑ realℜ weierp℘ alefsymℵ forall∀ part∂ exist∃ ' +
  'empty∅ nabla∇ isin∈ notin∉ ni∋ prod∏ sum∑ minus− lowast∗ radic√ prop∝ infin∞ ang∠ and∧ or∨ cap∩ cup∪ int∫ there4∴ sim∼ cong≅ asymp≈ ne≠ ' +
  'equiv≡ le≤ ge≥ sub⊂ sup⊃ nsub⊄ sube⊆ supe⊇ oplus⊕ otimes⊗ perp⊥ sdot⋅ loz◊ spades♠ clubs♣ hearts♥ diams♦'

const characters = new Map([
  ...ranges.flatMap(([start, names]) => names.split(/\s+/).map((name, index) => [name, String.fromCodePoint(start + index)] as const)),
  ...others.split(' ').map(entry => [entry.slice(0, -1), entry.slice(-1)] as const),
  // Invisible ones that would keep a name from wrapping, or from being found.
  ['nbsp', ' '],
  ['ensp', ' '],
  ['emsp', ' '],
  ['thinsp', ' '],
  ['shy', ''],
  ['zwj', '\u200d'],
  ['zwnj', '\u200c'],
])

const windows1252 = new TextDecoder('windows-1252')

/** The character of a numeric reference. Old office documents mean those of windows-1252 by 128 to 159, such as “ and –. */
export const characterOfCode = (code: number) =>
  code >= 0x80 && code <= 0x9f ? windows1252.decode(Uint8Array.of(code)) : String.fromCodePoint(code)

/** The character of a reference such as "amp", "#39" or "#x27", or nothing if there is none of this name. */
export function referredCharacter(name: string): string | undefined {
  if (!name.startsWith('#')) return characters.get(name) ?? characters.get(name.toLowerCase())
  const code = /^#x/i.test(name) ? Number.parseInt(name.slice(2), 16) : Number(name.slice(1))
  if (code > 0x10ffff) return undefined
  // Half a character comes as a reference of its own; the other half follows.
  return code === 0xa0 ? ' ' : characterOfCode(code)
}
