import { WEB_SERVICE_RESPONSE_INVALID_PASSWORD, WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY } from './replyStatus'

/** What a status says about an account that the platform accepted before. Any other failure is an outage and signs nobody out. */
export const signInRefusals: Partial<Record<string, 'syncLoginAuthFailed' | 'syncLoginPasswordChanged'>> = {
  [WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY]: 'syncLoginAuthFailed',
  [WEB_SERVICE_RESPONSE_INVALID_PASSWORD]: 'syncLoginPasswordChanged',
}
