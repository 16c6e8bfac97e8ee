/*
 * Checks in which order the layers of settings override each other, and how an unknown set of
 * switches is reported.
 */
import { expect, test } from 'vitest'
import { emptyMemory } from '../memory'
import { SETTINGS_COOKIE, servedSettings, switchesNamed } from './settings'

test("switches override the file, and a browser's own settings override the switches", async () => {
  const cookies = `a=b; ${SETTINGS_COOKIE}=${encodeURIComponent('{"isLiveClassRequired":false}')}; c=d`
  const settings = JSON.parse(await servedSettings('public/settings.json', emptyMemory(), switchesNamed('classroom'), cookies))
  // One value for each layer: the name is from the file, the theme from the switches, and the last
  // `false` from the cookie, against `true` in the switches.
  expect(settings).toMatchObject({ serverName: 'demo.school', isZORVThemeRequired: false, isLiveClassRequired: false })
})

test('a misspelt name of switches is an error', () => {
  expect(() => switchesNamed('clasroom')).toThrow('only: classroom')
})
