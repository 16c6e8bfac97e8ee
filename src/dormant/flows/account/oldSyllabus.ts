import { store } from '../../../base/store/store'
import { xml } from '../../../base/wire/xml'
import { deleteOldSyllabusRecordsFromDataBase } from '../../../database/cleanUp'
import { deleteOldSyllabusFiles } from '../../../plugin/appVersion'
import { requestJson } from '../../../webservice/requestJson'

interface SyllabusChanges {
  serverTime: string
  changes: { planClassId: string; className: string }[]
}

/**
 * Deletes the subjects whose syllabus has changed since the last check, and the content folders of their classes. The time
 * is stored last, so a failed clean-up is repeated.
 */
export async function checkAndDeleteOldSyllabus(): Promise<void> {
  const since = store.get('SyllabusChangesInfoLastSyncTime')
  const {
    statusCode,
    serverTime = since,
    changes = [],
  } = await requestJson<SyllabusChanges>(
    'GetSyllabusChangeInfo',
    xml`<GetSyllabusChangesInfo userId="${store.get('UserID')}" webUserId="${store.get('WebUserID')}" SyllabusChangesInfoLastSyncTime="${since}"/>`,
  )
  if (statusCode !== 'S001') return
  // Deleting rows forces a new first synchronisation, even if none match.
  if (changes.length) await deleteOldSyllabusRecordsFromDataBase(changes.map(({ planClassId }) => planClassId))
  await deleteOldSyllabusFiles([...new Set(changes.map(({ className }) => className))])
  store.set('SyllabusChangesInfoLastSyncTime', serverTime)
}
