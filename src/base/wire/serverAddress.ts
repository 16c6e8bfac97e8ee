import { readSettings } from '../settings/settings'

/** The URL of the platform's SOAP services. */
export function soapEndpoint(): string {
  const { serverName, serviceFolder } = readSettings()
  return `https://${serverName}/${serviceFolder}/QuilnPymMobile.asmx`
}

/** The base URL of reply zips. */
export function repositoryAddress(): string {
  const { serverName, repositoryFolder, repositorySubFolder } = readSettings()
  return `https://${serverName}/${repositoryFolder}/${repositorySubFolder}/`
}

/** The base URL of the packages that the school keeps. */
export function prePackagedAddress(): string {
  const { serverName, repositoryFolder, prePackagedFolder } = readSettings()
  return `https://${serverName}/${repositoryFolder}/${prePackagedFolder}/`
}

/**
 * Maps a platform URL to the `serverPath` proxy on the app's origin, if one is set. The proxy spares the platform from
 * allowing cross-origin requests.
 */
export function reachableAddress(address: string): string {
  const { serverName, serverPath } = readSettings()
  const host = `https://${serverName}/`
  const isMapped = serverPath !== '' && address.toLowerCase().startsWith(host.toLowerCase())
  return new URL(isMapped ? serverPath + address.slice(host.length) : address, document.baseURI).href
}

/** Where a window opens a web page: on its own host, apart from the app's origin. Throws for anything but http and https. */
export function webPageAddress(address: string, isUntrusted = false): string {
  const { protocol, href } = new URL(address)
  if (!/^https?:$/.test(protocol)) throw new Error(`The app does not open "${protocol}" addresses.`)
  return readSettings().opensPagesBelowServerPath && !isUntrusted ? reachableAddress(href) : href
}

/** Returns the WebSocket URL of the live classroom. */
export const socketAddress = (host: string) =>
  reachableAddress(readSettings().classroomSocket || `https://${host}/classroom`).replace(/^http/, 'ws')

/** Whether a text is a bare host name or IP address: no port, no path. */
export function isServerName(text: string): boolean {
  const parts = text.split('.')
  return /^[\d.]+$/.test(text) ? parts.length === 4 && parts.every(isByte) : isHostName(text)
}

/** Whether the text has the form of a host name. IPv4 addresses pass too. */
export const isHostName = (text: string) => text.split('.').every(isLabel)

const isByte = (part: string) => part === String(Number(part)) && Number(part) <= 255
const isLabel = (part: string) => /^[a-z\d]([a-z\d-]*[a-z\d])?$/i.test(part)
