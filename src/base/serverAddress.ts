import { readSettings } from './settings'

/** Where every request of the services goes. */
export function soapEndpoint(): string {
  const { serverName, serviceFolder } = readSettings()
  return `https://${serverName}/${serviceFolder}/QuilnPymMobile.asmx`
}

/**
 * Where the app reaches an address of the platform. Browsers refuse to read from a host that does not invite them, so
 * a deployment may lead the platform's host through a path of the app's own address.
 */
export function reachableAddress(address: string): string {
  const { serverName, serverPath } = readSettings()
  const host = `https://${serverName}/`
  const isMapped = serverPath !== '' && address.toLowerCase().startsWith(host.toLowerCase())
  return new URL(isMapped ? serverPath + address.slice(host.length) : address, document.baseURI).href
}
