// User-facing texts that several screens share. Leading and trailing spaces are intentional.

// Menu
export const SLIDEMENU_HEADING_TEXT = 'Menu'
export const SLIDE_MENU_HOME = 'Home'
export const SLIDE_MENU_SYNC = 'Sync'
export const SLIDE_MENU_REPORT = 'Reports'
/**
 * Reads "Exit" although the name says logout; `CONFIRM_APP_EXIT` uses the same word, so change the
 * two wordings together.
 */
export const SLIDE_MENU_LOGOUT = 'Exit'
export const CONFIRM_APP_EXIT = 'Do you want to Exit?'

// Sign-in
export const LOGIN_ALERT = 'Signing In, Please wait !!'
export const LOGIN_USER_NAME_DEFAULT_TEXT = 'Login Name'
export const LOGIN_BUTTON_TEXT = 'Sign In'
export const ERROR_USERNAME_EMPTY = 'Enter Login Name'
export const ERROR_PASSWORD_EMPTY = 'Enter Password'
/**
 * Shares its wording with the next three constants, so the text on screen doesn't tell a wrong
 * login name from a wrong password or a refused request. Giving one of them its own wording would
 * reveal which it was.
 */
export const ERROR_LOGIN_FAILED = 'Sign In credentials failed'
export const ERROR_LOGIN_FAILED_INVALIDSOAPREQ = 'Sign In credentials failed'
export const ERROR_LOGIN_FAILED_INVALIDUSERNAME = 'Sign In credentials failed'
export const ERROR_LOGIN_FAILED_INVALIDPASSWORD = 'Sign In credentials failed'
/**
 * Unlike the credential failures above, this one names its cause.
 */
export const ERROR_LOGIN_FAILED_INVALIDSCHOOLCODE = 'Invalid School Code'
export const ERROR_ERP_LOGIN_FAILED = 'Invalid request. Please re-launch the application.'

// Network and replies
export const ERROR_NETWORK_NOT_AVAILABLE = 'No network connection please try again later'
/** The older pages' wording of the same. */
export const NETWORK_IS_NOT_AVAILABLE = 'Network is not available please try again later'
/** The same as a sentence, for a step that finds the network gone. */
export const NETWORK_LOST = `${ERROR_NETWORK_NOT_AVAILABLE}.`
export const NOT_CONNECTED = 'You are not connected to live class'
export const ERROR_NETWORK_WEAK = 'Network is weak please try again later'
export const SERVER_ERROR = 'Server error, please try again later.'
export const SOMETHING_WENT_WRONG = 'Something went wrong please try later'
export const ERROR_XHR_REQUEST_FAILED = 'Failed to call web service method.'
export const ERROR_WEB_SERVICE_RESPONSE_EMPTY = 'Web service response is empty.'
export const ERROR_PARSING_XML_FAILED = 'Failed to parse the XML.'
export const DASHBOARD_FAILED_TO_LOAD_XML = 'Invalid Xml'
export const DASHBOARD_FAILED_TO_DOWNLOAD_COURSES = 'Failed to download file from server'
export const WARN_FILE_EXISTS = 'This file is already on your device'
export const NO_FREE_SPACE = 'There is not enough free space on this device.'

// Database
export const ERROR_TABLE_CREATION_FAILED = 'Failed to create tables.'
/**
 * The failure sentences of this group end with a full stop and no space. That matters in
 * `databaseFailureLogLine`, which adds no separator: with code 13 and "disk full" this one gives
 * "Failed to create tables.ERROR CODE: 13  ERROR MESSAGE: disk full".
 */
export const ERROR_RECORD_INSERTION_FAILED = 'Failed to insert the record(s) to the table.'
export const ERROR_RECORD_UPDATION_FAILED = 'Failed to update the record(s) to the table.'
export const ERROR_RECORD_SELECTION_FAILED = 'Failed to select the record(s) to the table.'
export const ERROR_RECORD_DELETION_FAILED = 'Failed to delete the record(s) to the table.'

// Synchronisation
export const APP_SYNC_REACHED_MESSAGE = 'App is not synced recently. Click ok to sync.'
/**
 * The space at the end belongs to the value, so a comparison with a trimmed copy fails.
 */
export const APP_SYNC_REACHED_MESSAGE_WITHOUT_NETWORK = 'App is not synced recently. Please Connect to network. '
export const APP_SYNC_FALIED = 'Sync Failed, Please try again'

// Opening content
export const QUESTIONS_EMPTY = 'No question to display.'
export const CONTENT_IS_LOADING = 'Please wait, while content is loading....'
export const FEATURE_NOT_AVAILABLE = 'Feature not available'
/**
 * The folder's name is written into the sentence and not inserted from a constant, so a renamed
 * folder means editing this text too.
 */
export const PRELOADED_CONTENT_FOLDER_NOT_FOUND = "Create a folder 'BriselVelmonta' in device and download."
/**
 * This text and the next are questions that need an answer from the teacher;
 * `PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK` only informs, since nothing can be downloaded then.
 */
export const PRELOADED_SUPPORTING_FILES_DOWNLOAD_CONFIRMATION = 'Content supporting files do not exist, Do you want to download?'
export const PRELOADED_CONTENT_DOWNLOAD_CONFIRMATION = 'Content does not exist, Do you want to download?'
export const PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK = 'Content does not exist, Please connect to network'
export const ENCRYPTED_CONTENT_PLAY_FAILED = 'Failed to play content, please try again later'
export const COURSEBROWSING_FILE_NOT_EXIST = 'The file you want to open does not exists'

// Not used by the app.
export const SLIDE_MENU_PREFRENCE = 'Preferences'
export const SLIDE_MENU_TIMETABLE = 'Schedule'
export const SLIDE_MENU_WENDMARK = 'Wend Mark'
export const SLIDE_MENU_CALENDAR = 'View Calendar'
export const SLIDE_MENU_ALLCOURSE = 'Courses'
export const SLIDE_MENU_SETTING = 'Setting'
export const SLIDE_MENU_MYPROFILE = 'My Profile'
export const SLIDE_MENU_COURSECATALOG = 'Course Catalog'
/**
 * Starts with a space, unlike the other menu labels.
 */
export const SLIDE_MENU_CUMULATIVE_REPORT = ' Cumulative Report'
export const SLIDE_HELP_HELP = 'Help'
export const PREFERENCE_BACKBUTTON_TEXT = 'Back'
export const TOOLTIP_VIEWALL_TEXT = 'View All'
export const LOGIN_SCHOOLCODE_DEFAULT_TEXT = 'School Code'
export const LOGIN_REMEMBER_ME_TEXT = 'Keep me logged in'
export const ERROR_USERID_EMPTY = 'UserId is empty'
export const DATA_UNAVAILABLE = 'Data Not available'
export const ERROR_XHR_OBJECT_CREATION_FAILED = 'Failed to create XHR Object.'
export const ERROR_XML_DOM_OBJECT_CREATION_FAILED = 'Failed to create XML DOM object.'
export const COURSEBROWSING_FILE_NOT_SUPP_IOS = 'File not supported to iOS Device'
export const COURSEBROWSING_INSTALL_THINKFREE_DOC = 'Please install Think Free office to open any doc file'
export const COURSEBROWSING_INSTALL_MP_VIDEO = 'Please install Media Player to open any Video'
export const COURSEBROWSING_INSTALL_MP_AUDIO = 'Please install Media Player to open any Audio'

// Composed texts
export const ERROR_ERR = 'Error: '
/**
 * The labels carry their own colon and closing space, and the helpers below add neither. Trimming
 * this one would turn "Error: timeout" into "Error:timeout".
 */
export const ERROR_CODE_LABEL = 'ERROR CODE: '
export const ERROR_MESSAGE_LABEL = 'ERROR MESSAGE: '

/**
 * An empty reason leaves the bare label.
 */
export const downloadFailureText = (reason: string) => `${ERROR_ERR}${reason}`

/**
 * Puts the message on a second line. HTML collapses "\n" into a space unless the element's style
 * keeps line breaks. Both parts are inserted unchanged, and an empty message still leaves its
 * label.
 */
export const failureText = (failure: string, message: string) => `${failure}\n${ERROR_MESSAGE_LABEL}${message}`

/**
 * Takes the code as number or text, since the template converts it; a code of 0 is shown as "0",
 * not dropped. The result has three lines: failure, code, message.
 */
export const databaseFailureText = (failure: string, code: string | number, message: string) =>
  `${failure}\n${ERROR_CODE_LABEL}${code}\n${ERROR_MESSAGE_LABEL}${message}`

// Single-line variants for the log.
export const failureLogLine = (failure: string, message: string) => `${failure}  ${ERROR_MESSAGE_LABEL}${message}`

/**
 * Joins the code directly to the failure, whereas `failureLogLine` puts two spaces there; two
 * spaces come only before the message label. The test expects exactly this spacing.
 */
export const databaseFailureLogLine = (failure: string, code: string | number, message: string) =>
  `${failure}${ERROR_CODE_LABEL}${code}  ${ERROR_MESSAGE_LABEL}${message}`
