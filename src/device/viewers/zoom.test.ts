/*
 * Drives the zoom code with real DOM events and compares the zoom, scrollLeft and scrollTop that
 * the layout then reports. Each case builds a new area whose inner box grows with --zoom, so
 * scrollWidth / clientWidth gives the zoom that was applied. The abort signal ends each case's
 * listeners; without it the key listener on the document would outlive its area.
 */
import { expect, onTestFinished, test } from 'vitest'
import { makeZoomable } from './zoom'

/** Shows a zoomable area of 200 by 200 pixels in the window's corner. */
function showArea() {
  const [area, tools] = [document.createElement('div'), document.createElement('div')]
  area.style.cssText = 'position: fixed; top: 0; left: 0; width: 200px; height: 200px; overflow: hidden'
  area.innerHTML = '<div style="width: calc(100% * var(--zoom, 1)); height: calc(100% * var(--zoom, 1))"></div>'
  document.body.replaceChildren(area, tools)
  const closing = new AbortController()
  onTestFinished(() => closing.abort())
  makeZoomable({ area, tools, closed: closing.signal })
  return area
}

type Gesture = (area: HTMLElement) => unknown

const tap = (name: string) => () => document.querySelector<HTMLElement>(`[aria-label="${name}"]`)?.click()
const press = (key: string) => () => document.dispatchEvent(new KeyboardEvent('keydown', { key }))
const doubleTap: Gesture = area => area.dispatchEvent(new MouseEvent('dblclick', { clientX: 40, clientY: 80 }))
/**
 * With Ctrl, deltaY -1000 asks for a factor of e^10, far beyond the limit, so the result shows the
 * clamp.
 */
const wheel = (ctrlKey: boolean) => (area: HTMLElement) => area.dispatchEvent(new WheelEvent('wheel', { ctrlKey, deltaY: -1000 }))

const touch =
  (type: 'touchstart' | 'touchmove', ...places: number[]) =>
  (area: HTMLElement) => {
    // Both fingers share clientY 20, so their spread is just the difference of the x values.
    const touches = places.map((clientX, identifier) => new Touch({ identifier, target: area, clientX, clientY: 20 }))
    area.dispatchEvent(new TouchEvent(type, { touches }))
  }

// The pinch widens the spread from 20 to 60, so the zoom is 3. Its middle is (50, 20), which gives
// left 50 * 3 - 50 = 100 and top 20 * 3 - 20 = 40.
test.each<[string, Gesture[], zoom: number, left: number, top: number]>([
  ['the buttons zoom around the middle', [tap('Zoom in'), tap('Zoom in'), tap('Zoom out')], 1.5, 50, 50],
  ['a double tap keeps its point in place', [doubleTap], 2.5, 60, 120],
  ['a second double tap shows everything again', [doubleTap, doubleTap], 1, 0, 0],
  ['a pinch keeps the point between the fingers', [touch('touchstart', 40, 60), touch('touchmove', 20, 80)], 3, 100, 40],
  ['one finger does not zoom', [touch('touchstart', 40), touch('touchmove', 80)], 1, 0, 0],
  ['a touchpad pinch stops at the largest size', [wheel(true)], 5, 0, 0],
  ['the wheel alone does not zoom', [wheel(false)], 1, 0, 0],
  ['the keys never go below the whole picture', [press('+'), press('0'), press('-')], 1, 0, 0],
])('%s', (_, gestures, ...expected) => {
  const area = showArea()
  for (const gesture of gestures) gesture(area)
  expect([area.scrollWidth / area.clientWidth, area.scrollLeft, area.scrollTop]).toEqual(expected)
})
