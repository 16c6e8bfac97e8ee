/** The version shown to teachers and sent to the platform. */
export const appVersion = 'Version: 7.13'

/**
 * Increases with every release; decides which migrations an installation still needs. Never lower than the `below` of the
 * last migration.
 */
export const appVersionCode = 76

export const APP_PACKAGE_NAME = 'com.quiln.briselvelmonta.teacher'

export const APPLICATION_CODE = 'ZORV'

// Platform codes for the push registration.
export const MOBILE_PLATFORM_ANDROID_CODE = '0'
export const MOBILE_PLATFORM_IOS_CODE = '1'
