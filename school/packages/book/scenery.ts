// The pictures of the books are put together from these SVG parts, on a sheet of 400 × 300. The ground is at y = 250.

const skies = {
  morning: ['#ffd9a0', '#fff3d6'],
  day: ['#8fd3f4', '#e6f7fd'],
  rain: ['#7d93b2', '#cfdbe8'],
  evening: ['#6d5a9e', '#ffb88a'],
}

/**
 * The parts are painted over the sky and hills in the order given, so what stands in front must
 * come last. The round line caps set here are inherited by the parts, which need them: eyes are
 * strokes only 0.1 long that the caps turn into dots.
 */
export function scene(sky: keyof typeof skies, ...parts: string[]): string {
  const [top, bottom] = skies[sky]
  // The lower colour is reached at 0.7 of the height, y = 210, and fills the sky from there on.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300" stroke-linecap="round" stroke-linejoin="round">
    <linearGradient id="sky" x2="0" y2=".7"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>
    <path d="M0 0h400v300H0z" fill="url(#sky)"/>
    <path d="M0 190q60-70 140-25t130-15 130 25v125H0z" fill="#a9d6a5"/>
    <path d="M0 215q110-35 210-5t190-10v100H0z" fill="#7cbf7e"/>
    ${parts.join('')}</svg>`
}

/** Turns a drawing around the origin into a function that places it. */
const part =
  (drawing: string) =>
  (x: number, y = 250, scale = 1) =>
    `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`

const INK = '#33291f'

/**
 * Road and river span the whole sheet at a fixed height, so they are finished strings, not
 * functions that place a drawing.
 */
export const road =
  '<path d="M0 238h400v42H0z" fill="#5b6070"/><path d="M8 262h400" stroke="#fff3d6" stroke-width="3" stroke-dasharray="18 16"/>'
export const river =
  '<path d="M0 250q100-25 200 0t200-5v55H0z" fill="#4aa8d8"/><path d="M50 272h40m90 10h50m70-12h40" stroke="#d4f0fc" stroke-width="3"/>'

/**
 * Drawn around its centre, like the cloud and the kite, so y must be given: the default of 250
 * would put it on the ground.
 */
export const sun = part('<circle r="36" fill="#ffc93c" opacity=".3"/><circle r="24" fill="#ffc93c"/>')
export const cloud = part('<path d="M-38 14a14 14 0 0 1 4-28 22 22 0 0 1 41-9 17 17 0 0 1 26 11 13 13 0 0 1 3 26z" fill="#fff"/>')
/**
 * About 40 wide, so at the same x and y it fits inside the sun's inner circle of radius 24.
 */
export const smile = part(
  `<path d="M-10-6v1m18-1v1M-7 3q6 6 12 0" fill="none" stroke="${INK}" stroke-width="2.5"/><path d="M-18 1h1m32 0h1" stroke="#ffb3b3" stroke-width="6"/>`,
)
/**
 * Two rows of drops that reach from the origin to 44 below it, so y is the top of the shower.
 */
export const rain = part(
  '<path d="M-24 0l-4 12m22-8-4 12m22-16-4 12m22-8-4 12m-46 12-4 12m22-8-4 12m22-16-4 12" stroke="#2f7fc1" stroke-width="2.5"/>',
)
/**
 * The origin is at the foot of the trunk, so the default y stands the tree on the ground. At scale
 * 1 the crown then reaches up to y = 156.
 */
export const tree = part(
  '<path d="M0 0v-45" stroke="#7a5135" stroke-width="9"/><g fill="#2f8a57"><circle cy="-68" r="26"/><circle cx="-20" cy="-50" r="19"/><circle cx="21" cy="-51" r="19"/></g><path d="M-16-52v2m20-24v2m18 24v2" stroke="#ffb52e" stroke-width="7"/>',
)
export const house = part(
  '<path d="M-28 0v-40h56V0z" fill="#fff1dc"/><path d="M-37-38l15-24h44l15 24z" fill="#c8552b"/><path d="M-18 0v-20a7 7 0 0 1 14 0V0zM7-27h13v13H7z" fill="#2a6f8f"/>',
)
export const milestone = part('<path d="M-9 0v-16h18V0z" fill="#fff"/><path d="M-9-16a9 9 0 0 1 18 0z" fill="#ffc93c"/>')

/**
 * Here x is the left edge of a window 22 wide, and the head sits in its middle at x + 11.
 */
const passenger = (x: number) =>
  `<rect x="${x}" y="-62" width="22" height="22" rx="4" fill="#d4f0fc"/><circle cx="${x + 11}" cy="-47" r="6" fill="#a9683e"/><path d="M${x + 5}-48a6 6 0 0 1 12 0z" fill="${INK}"/>`
/**
 * The centre is 8 above the origin and the radius 12, so a tyre reaches 4 below the y of the bus.
 */
const wheel = (x: number) => `<circle cx="${x}" cy="-8" r="12" fill="${INK}"/><circle cx="${x}" cy="-8" r="5" fill="#e8e2d6"/>`

/**
 * Faces right, with the lamp at 68. The wheels follow the body so that they cover its lower edge.
 * The windows are joined explicitly, because an array put straight into the template would leave
 * commas between them.
 */
export const bus = part(`
  <path d="M-45-72v-12h26v12z" fill="#2a6f8f"/><path d="M-14-72a14 11 0 0 1 28 0z" fill="#d9a441"/>
  <rect x="-72" y="-72" width="144" height="62" rx="12" fill="#e2482f"/><path d="M-72-34H72v9H-72z" fill="#ffc93c"/>
  ${[-62, -35, -8, 19, 45].map(passenger).join('')}${wheel(-42)}${wheel(42)}<circle cx="68" cy="-20" r="4" fill="#fff3d6"/>`)

/**
 * The right arm is raised, with the hand at 18,-46: child(100) holds it at 118,204, where a kite's
 * thread has to end to look held. The dress comes after the legs and hides their tops.
 */
export const child = part(`
  <path d="M-4 0v-14m8 14v-14M-6-36l-9 12m21-12 12-10" stroke="#a9683e" stroke-width="4"/><path d="M-13-12l7-28H6l7 28z" fill="#d63a7a"/>
  <circle cy="-50" r="10" fill="#a9683e"/><path d="M-10-49a10 11 0 0 1 20-3q-10 1-14-3zM-10-50l-4 14" fill="${INK}" stroke="${INK}" stroke-width="3"/>
  <path d="M0-49h.1M6-49h.1M1-45q2 2 4 0" fill="none" stroke="${INK}" stroke-width="1.6"/>`)

/**
 * The second shape crosses itself at the origin and so colours two opposite quarters of the first.
 * The tail ends 80 below.
 */
export const kite = part(`
  <path d="M0 30q-14 14 0 24t-8 26" fill="none" stroke="#fff" stroke-width="2"/><path d="M0-28 24 0 0 30-24 0z" fill="#e2482f"/>
  <path d="M0-28 24 0H-24L0 30z" fill="#ffc93c"/><path d="M0 28l8 11H-8z" fill="#2a6f8f"/>`)

/** A line through the points, for a kite's string. */
export const thread = (points: string) => `<path d="M${points}" fill="none" stroke="${INK}" stroke-width=".8"/>`

/**
 * Faces left, unlike the bus and the birds. A negative scale does not simply mirror it, since it
 * applies to both directions and turns the cow upside down as well.
 */
export const cow = part(`
  <path d="M-24 0v-22m12 22v-22m26 22v-22m10 22v-22" stroke="#f3ede2" stroke-width="7"/><path d="M32-42q10 6 7 24" fill="none" stroke="#f3ede2" stroke-width="3"/>
  <rect x="-32" y="-50" width="66" height="34" rx="15" fill="#fff"/><path d="M0-50a11 13 0 0 0 22 0zM-16-16a9 11 0 0 1 18 0z" fill="#8a5a3b"/>
  <path d="M-42-62q-6-6-2-13m16 13q6-6 2-13" fill="none" stroke="#d9a441" stroke-width="3.5"/><path d="M-54-57h38" stroke="#8a5a3b" stroke-width="6"/>
  <ellipse cx="-35" cy="-50" rx="12" ry="15" fill="#fff"/><ellipse cx="-35" cy="-40" rx="10" ry="7" fill="#ffb3b3"/>
  <path d="M-40-53h.1M-30-53h.1" stroke="${INK}" stroke-width="3"/>`)

/**
 * The extra parts come first, so body and head cover their inner ends, such as the tops of the
 * hen's legs and the base of its comb.
 */
const bird = (colour: string, extra = '') =>
  part(`${extra}<path d="M-20-26q16 8 26 2l8 2C18-2-18 2-20-26z" fill="${colour}"/><circle cx="10" cy="-29" r="8" fill="${colour}"/>
    <path d="M17-32l8 4-8 3z" fill="#f28c1e"/><path d="M12-31h.1" stroke="${INK}" stroke-width="2.5"/>`)

/**
 * Has no legs, and its body ends about 6 above the origin, so duck(200, 256) touches y = 250.
 */
export const duck = bird('#ffe066')
export const hen = bird(
  '#b5622f',
  '<path d="M-3 0v-8m6 8v-8" stroke="#f28c1e" stroke-width="2"/><path d="M7-38h6" stroke="#e2482f" stroke-width="6"/>',
)

/** The bus's distance-time graph: driving, standing, driving faster. */
export const graph = `
  <rect x="60" y="24" width="280" height="170" rx="12" fill="#fffaf0"/><path d="M96 42v122h226" fill="none" stroke="${INK}" stroke-width="2"/>
  <path d="M96 164l105-55h35l70-55" fill="none" stroke="#e2482f" stroke-width="4"/>
  <g font-family="sans-serif" font-size="11" fill="${INK}" text-anchor="middle">
    <text x="79" y="58">12</text><text x="79" y="113">6</text><text x="79" y="167">km</text>
    <text x="201" y="181">30</text><text x="236" y="181">40</text><text x="306" y="181">60 min</text></g>`
