/*
 * Composes the pictures of the user groups from the shared figures and the school house, each in
 * front of the same sun and hill.
 */
import { svg } from 'lit-html'
import { schoolHouse } from './morning'
import { boy, girl, man, manWithTurban, SUN, womanInKurta, womanInSari } from './people'

/**
 * Figures are 100 high, so 200 - size puts their lower edge on the bottom of the scene: size 124
 * gives a shift to 76 and a scale of 1.24.
 */
const place = (who: unknown, x: number, size: number) => svg`<g transform="translate(${x} ${200 - size}) scale(${size / 100})">${who}</g>`

const scene = (content: unknown) => svg`
  <svg class="picture" viewBox="0 0 320 200" aria-hidden="true">
    <circle cx="160" cy="110" r="88" fill=${SUN} opacity=".35" />
    <circle cx="160" cy="110" r="64" fill=${SUN} />
    <path d="M0 200c24-42 86-56 160-56s136 14 160 56z" fill="var(--accent-pale)" />
    ${content}
  </svg>`

/**
 * Later figures cover earlier ones, so the children come last and stand in front.
 */
export const everybody = scene([place(manWithTurban, 8, 128), place(womanInKurta, 150, 132), place(boy, 88, 92), place(girl, 236, 84)])
export const teachers = scene([place(manWithTurban, 34, 140), place(womanInSari, 146, 144)])
export const students = scene([place(boy, 44, 124), place(girl, 150, 124)])
/**
 * The house's ground line lands at 150 * 1.25 + 12 = 199.5, just on the lower edge.
 */
export const schools = scene(svg`<g transform="translate(-61 12) scale(1.25)">${schoolHouse}</g>`)
export const parents = scene([place(man, 34, 144), place(womanInKurta, 146, 138), place(girl, 114, 90)])
