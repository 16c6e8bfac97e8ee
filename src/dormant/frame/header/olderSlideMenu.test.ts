/*
 * Clicks through a small page with a menu, a link and the menu's button, and checks after each
 * click whether the menu is visible and how far the page is pushed aside.
 */
import { expect, test } from 'vitest'
import { initSlideMenu } from './olderSlideMenu'

test('its button toggles the menu, and other links only close it', () => {
  document.body.innerHTML = '<nav id="menu"><a id="link"></a></nav><main id="mainpage"><a id="button" data-slidemenu="#menu"></a></main>'
  initSlideMenu()
  // The first click finds the menu already closed, so it shows that a link does not open it.
  const states = ['link', 'button', 'button', 'button', 'link'].map(id => {
    document.getElementById(id)?.click()
    return [document.getElementById('menu')?.checkVisibility(), document.getElementById('mainpage')?.style.marginLeft]
  })
  const closed = [false, '0px']
  const open = [true, '240px']
  expect(states).toEqual([closed, open, closed, open, closed])
})
