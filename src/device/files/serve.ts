import { decodedName } from '../../base/files/devicePath'
import { isTrustedFile } from '../../base/files/trust'
import { contentTypeOf } from './contentTypes'
import { isMissing } from './storedFiles'
import { findInServiceWorker, openInApp } from './workerFiles'

/** Serves a device file at its URL below `files/`. Runs in the service worker. */
export async function serveFile(request: Request): Promise<Response> {
  const requested = pathIn(new URL(request.url).pathname)
  try {
    const { path, file } = await findInServiceWorker(requested)
    if (request.mode === 'navigate' && NEEDS_VIEWER.test(contentTypeOf(path)) && (await openInApp(path))) return staysOnPage(request)
    return answerWith(request, file, await headersFor(path, file))
  } catch (error) {
    if (isMissing(error)) return failure(404, 'There is no such file on this device.')
    console.warn(`${requested} cannot be read.`, error)
    return failure(503, 'This file cannot be read at the moment. Please close it and open it again.')
  }
}

/** Types that a frame cannot show, such as PDF and office files. */
const NEEDS_VIEWER = /^application\/(?!xhtml|json)/

/** Answers a link whose file opens elsewhere: the frame keeps its page, and a new tab closes. */
const staysOnPage = ({ destination }: Request) =>
  destination === 'document'
    ? new Response('<!doctype html><script>close()</script>', { headers: { 'Content-Type': 'text/html' } })
    : new Response(null, { status: 204 })

/** Returns a page, because a frame or tab may show it. */
function failure(status: number, message: string): Response {
  const style = 'margin: 25vh 2rem; font: 1.125rem system-ui; text-align: center'
  const page = `<!doctype html><meta name="viewport" content="width=device-width"><p style="${style}">${message}</p>`
  return new Response(page, { status, headers: { 'Content-Type': 'text/html' } })
}

/** Extracts the device path from a URL path. The app may be hosted in any folder. */
const pathIn = (address: string) =>
  address
    .replace(/^.*?\/files(?=\/storage\/)/, '')
    .split('/')
    .map(decodedName)
    .join('/')

/**
 * Blocks the scripts of a page. It keeps its origin, and with that the files beside it. From other hosts it gets only pictures:
 * for anything else, a host may let the browser ask the teacher for a password.
 */
const UNTRUSTED_POLICY = "sandbox allow-same-origin; default-src 'self' data: 'unsafe-inline'; img-src * data:"

async function headersFor(path: string, file: File): Promise<Record<string, string>> {
  const type = contentTypeOf(path)
  const isUntrusted = !isTrustedFile(path)
  return {
    // With `nosniff`, no page can load plain text as a script.
    'Content-Type': (isUntrusted ? type.replace('javascript', 'plain') : type) + (type === 'text/html' ? await charsetOf(file) : ''),
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
    // A new download may have replaced the file.
    'Cache-Control': 'no-cache',
    ...(isUntrusted && { 'Content-Security-Policy': UNTRUSTED_POLICY }),
  }
}

/** A page that names its encoding is read in it, and any other as UTF-8. Browsers look for the name in the first kilobyte. */
const charsetOf = async (page: File) => (/<meta[^>]+charset/i.test(await page.slice(0, 1024).text()) ? '' : '; charset=utf-8')

/** Builds the response, honouring the Range header that media players send. Slices are read lazily. */
function answerWith({ method, headers: asked }: Request, file: File, headers: Record<string, string>): Response {
  const { size } = file
  if (method === 'HEAD') return new Response(null, { headers: { ...headers, 'Content-Length': `${size}` } })
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(asked.get('Range') ?? '') ?? []
  if (!first && !last) return new Response(file, { headers: { ...headers, 'Content-Length': `${size}` } })
  const start = first ? Number(first) : Math.max(0, size - Number(last))
  const end = first && last ? Math.min(Number(last) + 1, size) : size
  if (start >= end) return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } })
  return new Response(file.slice(start, end), {
    status: 206,
    headers: { ...headers, 'Content-Length': `${end - start}`, 'Content-Range': `bytes ${start}-${end - 1}/${size}` },
  })
}
