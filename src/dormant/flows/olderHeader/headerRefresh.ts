// Decides which of the older header's three buttons a refresh concerns. The count steps themselves query nothing.

import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { DATE_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDeviceDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import {
  APPHDR_HEADER_ALERT,
  APPHDR_HEADER_NOTIF,
  APPHDR_HEADER_TASKS,
  APPHDR_OPERATION_MODE_DISPLAYALL,
  APPHDR_OPERATION_MODE_DISPLAYSPECIFIED,
  APPHDR_OPERATION_MODE_WSTODISPLAYAll,
  APPHDR_UPDATION_MODE_NOTIF,
} from '../../base/codes/headerCodes'

export class HeaderRefresh {
  /** Both modes are 0 before the first refresh. */
  operationMode = 0
  updationMode = 0
  readonly #onCountStep: (header: number) => void

  /** `onCountStep` is where a page would supply a button's count. */
  constructor(onCountStep: (header: number) => void) {
    this.#onCountStep = onCountStep
  }

  wsToDisplayAll(): Promise<void> {
    this.operationMode = APPHDR_OPERATION_MODE_WSTODISPLAYAll
    return this.getUpdates()
  }

  /** Runs the count steps once today's open tests could be read, whether there are any or not. */
  async getUpdates(): Promise<void> {
    const today = formatDeviceDate(Date.now(), DATE_FRMT_SQLITE)
    await selectRecords(sql`
      select Id, UserID from Tests_metadata where UserID = ${store.get('UserID')} and is_submitted <> 1 and start_date like ${`${today}%`}`)
    this.runCountStep(APPHDR_HEADER_NOTIF)
  }

  assignPopupsToAllHeaders(): void {
    this.operationMode = APPHDR_OPERATION_MODE_DISPLAYALL
    this.updationMode = APPHDR_UPDATION_MODE_NOTIF
    this.runCountStep(APPHDR_HEADER_NOTIF)
  }

  displaySpecifiedHeaders(header: number): void {
    this.operationMode = APPHDR_OPERATION_MODE_DISPLAYSPECIFIED
    this.updationMode = header
    this.runCountStep(header)
  }

  /** Runs a button's count step. That of the notifications is followed by the other two, in every mode. */
  runCountStep(first: number): void {
    for (const header of [APPHDR_HEADER_NOTIF, APPHDR_HEADER_ALERT, APPHDR_HEADER_TASKS]) {
      if (first === header || first === APPHDR_HEADER_NOTIF) this.#onCountStep(header)
    }
  }
}
