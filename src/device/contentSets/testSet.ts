import { StringToASCII } from '../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatWebServiceDate } from '../../base/time/dates'
import { attributeOf, elementsOf, readXml } from '../../base/wire/xml'
import type { TableRows } from '../sync/tableStatements'
import type { ContentSet } from './contentSet'

/** Reads the `resource` elements of a reply as the rows that replace the set's tests. Downloaded tests stay downloaded. */
export const testTables = (document: string, set: ContentSet): TableRows[] => [
  {
    name: 'Tests_metadata',
    key: ['TestID', 'UserID', 'CreatedBy'],
    scope: { UserID: set.userId, CreatedBy: set.createdBy, planclasid: set.planId, ...(set.conceptId && { ConceptId: set.conceptId }) },
    rows: elementsOf(readXml(document), 'resource').map(element => testRow(element, set)),
  },
]

function testRow(element: Element, { userId, createdBy }: ContentSet) {
  const text = (name: string) => StringToASCII(attributeOf(element, name))
  const flag = (name: string) => Number(text(name).toLowerCase() === 'true')
  const date = (name: string) => text(name) && formatWebServiceDate(text(name), DATE_TIME_FRMT_SQLITE)
  return {
    ...notTaken,
    UserID: userId,
    CreatedBy: createdBy,
    SharedByName: text('sharedByName'),
    SharedByOrgName: text('sharedByOrgName'),
    TestID: text('assetID'),
    TestName: text('resName'),
    TestDescription: text('assetDescription'),
    SubjectId: text('planclassId'),
    planclasid: text('planclassId'),
    classid: text('classId'),
    TopicId: text('topicId'),
    subthemeid: text('subthemeId'),
    ThemeId: text('themeId') || 0,
    ConceptId: text('conceptId') || 0,
    start_date: date('startDate'),
    end_date: date('endDate'),
    ScheduledUserId: text('scheduleUserID'),
    scheduledetailid: text('scheduleDetailId'),
    assettypeid: text('assetTypeId'),
    assettypename: text('assetTypeName'),
    assetsubtypeid: text('assetSubTypeID'),
    AssetSubTypeName: text('assetSubTypeName'),
    AssetCode: text('assetCode') || '0',
    assetpath: text('assetPath'),
    folderpath: text('folderpath'),
    IsEncrypted: text('isEncrypted') || 0,
    AnsAllQuests: flag('isAnswerAllQuestion'),
    DispScore: flag('showsCore'),
    ShowReview: flag('displayResponse'),
    ShowReport: flag('allowParticipantToViewProgressrePort'),
    AllowSkipping: flag('allowQuestionSkip'),
    AllowHints: flag('allowHints'),
    NoOfAttempts: text('noOfAtTempts'),
    Duration: text('assessmentDuration'),
    WeightedScore: text('weightedScore') || '0',
  }
}

const notTaken = {
  is_submitted: 0,
  is_submittedToWeb: '0',
  TRead: 0,
  SyncToCalendar: 0,
  ResponseFolderPath: '',
  EnforceTimingTestlevel: '1',
  SpentTime: '00:00:00',
  IsPreLoadedAsset: 0,
}
