import type { Reply } from '../base/wire/reply'
import { native } from './bridge'

interface ApplicationSettings {
  refresh(args: []): Promise<Pick<Reply, 'exception' | 'statusCode'>>
}

declare module './services' {
  interface Services {
    ApplicationSettings: ApplicationSettings
  }
}

/**
 * Lets the device fetch and store the platform's settings, or joins the request that is under way. The device stores a
 * late reply too, when the page that asked is gone.
 */
export const refreshApplicationSettings = () => native('ApplicationSettings', 'refresh', [])
