import type { ProxiedReply } from './webServerProxy'

/** Makes the served app a new version, which differs only in its number. */
export function publishNextVersion(reply: ProxiedReply): void {
  if (reply.path === '/serviceWorker.js') reply.body = Buffer.from(`${reply.body}`.replaceAll('"version":"', '$&next-'))
}
