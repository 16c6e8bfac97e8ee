// The steps that `Adduser` and `ManageAddUser` share.

import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../base/text/messages'
import { storeAssigned } from '../../flows/assigning/assignReply'
import { catalogueKinds, type WorkType } from '../../flows/catalogue/catalogueKinds'
import { storedSubject } from '../../flows/catalogue/subjectChoice'
import { CustomMessage } from '../../plugin/toast'
import { RefusedReply, zippedReplyOptions } from '../../webservice/zip'

export const DATA_NOT_AVAILABLE = 'Data not available please try later'

export const replyOptions = { ...zippedReplyOptions, exceptionMessage: NETWORK_IS_NOT_AVAILABLE }

/** Returns the students of a request by name, or undefined after a failure, which has then been shown. */
export async function studentsByName<Student extends { name: string }>(request: Promise<Student[]>): Promise<Student[] | undefined> {
  try {
    return (await request).toSorted((one, other) => one.name.toUpperCase().localeCompare(other.name.toUpperCase()))
  } catch (error) {
    if (error instanceof RefusedReply) CustomMessage(DATA_NOT_AVAILABLE)
    else if (!(error instanceof ShownFailure)) throw error
    return undefined
  }
}

export const announceAssigned = (count: number) => CustomMessage(`${count} Student(s) have been assigned `)

/** Stores the schedule that the school has confirmed for the stored asset. It exists there even if this fails, so this only says so. */
export async function storeConfirmedSchedule(content: Element, type: WorkType, assignedOn: string): Promise<void> {
  const asset = { assetId: store.get('AssetId'), topicId: store.get('topicid') }
  try {
    await storeAssigned(content, { ...storedSubject(), ...asset, assignedOn, kinds: [catalogueKinds[type].reportKind] })
  } catch (error) {
    if (!(error instanceof ShownFailure)) throw error
    CustomMessage('The work is assigned, but could not be saved on this device. Please sync.')
  }
}
