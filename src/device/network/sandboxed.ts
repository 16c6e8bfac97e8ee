/** Everything that a web module needs, but not `allow-same-origin`: the page gets an origin that shares nothing. */
const SANDBOX = 'sandbox allow-scripts allow-forms allow-modals allow-popups allow-downloads'

/** Fetches a document that lies on the app's address without being part of the app, and takes the app's origin from it. */
export async function fetchSandboxed(request: Request): Promise<Response> {
  const reply = await fetch(request)
  // The browser follows it with a new request, which passes through the service worker again.
  if (reply.type === 'opaqueredirect') return reply
  const headers = new Headers(reply.headers)
  headers.append('Content-Security-Policy', SANDBOX)
  return new Response(reply.body, { status: reply.status, statusText: reply.statusText, headers })
}
