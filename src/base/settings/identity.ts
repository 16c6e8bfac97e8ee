/** What the app says of itself, to teachers and to the platform. */
export const appVersion = 'Version: 7.13'

/**
 * Rises with every release and never falls: a later one knows by it what an installation still has to be brought up to.
 * The first release stands above the last upgrade step of the schema.
 */
export const appVersionCode = 63

export const APPLICATION_CODE = 'ZORV'

// How the push registration names the platform.
export const MOBILE_PLATFORM_ANDROID_CODE = '0'
export const MOBILE_PLATFORM_IOS_CODE = '1'
