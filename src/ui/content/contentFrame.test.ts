import { expect, test } from 'vitest'
import { resizeIframe } from './contentFrame'

test('a frame can take the height of its content', async () => {
  const frame = Object.assign(document.createElement('iframe'), { srcdoc: '<body style="margin: 0; height: 900px">' })
  document.body.append(frame)
  await new Promise(loaded => frame.addEventListener('load', loaded))
  resizeIframe(frame)
  expect(frame.clientHeight).toBe(900)
})
