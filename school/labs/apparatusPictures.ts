/*
 * Makes a standalone SVG picture for each piece of apparatus. The table holds only the inner
 * shapes, and `apparatusPicture` puts them on a common background with a common outline.
 */
import type { Apparatus } from './labTexts'

/**
 * Shapes are drawn on a grid of 200 by 200. The record type demands a drawing for every
 * `Apparatus` name, so a new name doesn't compile without one.
 */
const drawings: Record<Apparatus, string> = {
  Beaker:
    '<path d="M60 100h80v54q0 10-10 10H70q-10 0-10-10z" fill="#7dd3fc" stroke="none"/><path d="M50 40l10 12v102q0 10 10 10h60q10 0 10-10V40zM120 70h20m-14 24h14m-20 24h20"/>',
  Dropper:
    '<path d="M88 70h24v52l-9 26h-6l-9-26z" fill="#fcd34d"/><path d="M86 66V40a14 14 0 0 1 28 0v26zM78 68h44" fill="#f87171"/><path d="M100 160q12 18 0 18t0-18" fill="#b45309" stroke="none"/>',
  Thermometer:
    '<path d="M88 130V40a12 12 0 0 1 24 0v90a22 22 0 1 1-24 0zM124 50h12m-12 22h12m-12 22h12" fill="#fff"/><path d="M100 76v70" stroke="#ef4444" stroke-width="8"/><circle cx="100" cy="149" r="13" fill="#ef4444" stroke="none"/>',
  Cups: '<path d="M28 88h62l-7 66H35z" fill="#cbd5e1"/><path d="M106 98h68l-16 56h-36z" fill="#ea8a5a"/><path d="M58 72q-10-12 0-20t0-18M140 82q-10-12 0-20t0-18" stroke="#94a3b8"/>',
  'Paper strips':
    '<path d="M28 44h144v28H28zm72 0v28" fill="#fda4af"/><path d="M28 86h144v28H28zm48 0v28m48-28v28" fill="#fde68a"/><path d="M28 128h144v28H28zm24 0v28m24-28v28m24-28v28m24-28v28m24-28v28" fill="#a7f3d0"/>',
  Ruler:
    '<path transform="rotate(-30 100 100)" d="M20 80h160v40H20zm20 0v18m20-18v10m20-10v18m20-18v10m20-10v18m20-18v10m20-10v18" fill="#fde68a"/>',
  Leaf: '<path d="M50 148Q30 50 160 38q6 126-110 110z" fill="#86efac"/><path d="M36 166l96-98m-54 56V90m26 8h30"/>',
}

/**
 * The group sets a dark outline and no fill, and a shape overrides what it needs: the beaker's
 * water has its own fill and no stroke, while its glass stays transparent. At 400 pixels for 200
 * units, the stroke of 4 appears 8 pixels wide.
 */
export const apparatusPicture = (name: Apparatus) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400"><rect width="200" height="200" fill="#eef4fb"/><g fill="none" stroke="#334155" stroke-width="4" stroke-linecap="round" stroke-linejoin="round">${drawings[name]}</g></svg>`
