/** Everything that a web module needs, but not `allow-same-origin`: the page gets an origin that shares nothing. */
const SANDBOX = 'sandbox allow-scripts allow-forms allow-modals allow-popups allow-downloads'

/** Fetches a document that lies on the app's address without being part of the app, and takes the app's origin from it. */
export async function fetchSandboxed(request: Request): Promise<Response> {
  const reply = await fetch(request)
  // The browser follows it with a new request, which passes through the service worker again.
  if (reply.type === 'opaqueredirect') return reply
  return withHeader(reply, 'Content-Security-Policy', SANDBOX)
}

/**
 * Keeps a window's opener from reading the app's storage through it. An upload in another site's frame escapes the
 * service worker and so has the app's origin; the browser gives it separate storage, but not the windows that it opens.
 */
export function isolateFromOpener(reply: Response): Response {
  if (reply.type === 'opaqueredirect') return reply
  // Browsers refuse an opener policy on a sandboxed document, so that one loses its origin instead.
  return reply.headers.get('Content-Security-Policy')?.includes('sandbox')
    ? withHeader(reply, 'Content-Security-Policy', SANDBOX)
    : withHeader(reply, 'Cross-Origin-Opener-Policy', 'same-origin-allow-popups')
}

/**
 * Keeps other hosts of the same domain from laying the signed-in app under a page of theirs. Not for pages without the app's
 * origin, which could then frame none of their own. The page also gets `unload`, in which many books save: browsers send it only
 * to pages that ask for it, below others that do.
 */
export const withAppPolicies = (reply: Response) =>
  withHeader(withHeader(reply, 'Content-Security-Policy', "frame-ancestors 'self'"), 'Permissions-Policy', 'unload=(self)')

function withHeader(reply: Response, name: string, value: string): Response {
  const headers = new Headers(reply.headers)
  headers.append(name, value)
  return new Response(reply.body, { status: reply.status, statusText: reply.statusText, headers })
}
