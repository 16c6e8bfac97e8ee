const LOG_TYPE_DEBUG = 1
const LOG_TYPE_INFO = 2
const LOG_TYPE_ERROR = 3

/** Where accepted lines would be written. There is no sink: nothing is printed, and the table `Log` stays empty. */
function write(_logType: number, _line: string): void {}

/** Takes diagnostic lines at three levels, each with a flag that switches it off. Never pass it a request, a reply or a credential. */
export const log = {
  logDebugMessage: true,
  logInfoMessage: true,
  logErrorMessage: true,
  debug(line: string): void {
    if (log.logDebugMessage) write(LOG_TYPE_DEBUG, line)
  },
  info(line: string): void {
    if (log.logInfoMessage) write(LOG_TYPE_INFO, line)
  },
  error(line: string): void {
    if (log.logErrorMessage) write(LOG_TYPE_ERROR, line)
  },
}
