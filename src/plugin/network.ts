import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface NetworkStatusPlugin {
  /** On Android the name of the connection, or "No WIFI"; on iOS whether there is one. */
  NetworkStatusPlugin(args: []): Promise<string | boolean>
}

declare module './services' {
  interface Services {
    NetworkStatusPlugin: NetworkStatusPlugin
  }
}

/** Whether the status that Android reports stands for a connection, of whatever kind. */
export const checkWifiName = (wifiName: string) => wifiName !== 'No WIFI'

/** Whether the device has a network connection. */
export async function networkCheck(): Promise<boolean> {
  try {
    const status = await native('NetworkStatusPlugin', 'NetworkStatusPlugin', [])
    return isIos() ? status === true : checkWifiName(String(status))
  } catch {
    return false
  }
}
