/** Values of `StatusCode` in the platform's replies. E003 and E005 have further meanings that no screen distinguishes. */
export const WEB_SERVICE_RESPONSE_SUCCESS = 'S001'
export const WEB_SERVICE_RESPONSE_INVALID_XML = 'E001'
export const WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY = 'E002'
export const WEB_SERVICE_RESPONSE_INVALID_PASSWORD = 'E003'
export const WEB_SERVICE_RESPONSE_USERNAME_CANT_BE_EMPTY = 'E004'
export const WEB_SERVICE_RESPONSE_SCHOOLCODE_INCORRECT = 'E005'
export const WEB_SERVICE_RESPONSE_INVALID_COURSE_TYPE_OR_COURSE_TYPE_IS_EMPTY = 'E006'
/** Not used by the app. */
export const WEB_SERVICE_RESPONSE_USERID_EMPTY = 'E007'
