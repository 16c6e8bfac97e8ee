import { DATE_TIME_FRMT_SQLITE } from '../time/dateFormats'
import { formatWebServiceDate } from '../time/dates'
import { attributeOf } from '../wire/xml'

/** The attribute of each switch of a test. */
export const testFlagAttributes = {
  AnsAllQuests: 'isAnswerAllQuestion',
  DispScore: 'showsCore',
  ShowReview: 'displayResponse',
  ShowReport: 'allowParticipantToViewProgressrePort',
  AllowSkipping: 'allowQuestionSkip',
  AllowHints: 'allowHints',
}

/** Reads the rules by which a test is played. */
export function testSettingColumns(test: Element) {
  const flag = (column: keyof typeof testFlagAttributes) => Number(attributeOf(test, testFlagAttributes[column]).toLowerCase() === 'true')
  return {
    AnsAllQuests: flag('AnsAllQuests'),
    DispScore: flag('DispScore'),
    ShowReview: flag('ShowReview'),
    ShowReport: flag('ShowReport'),
    AllowSkipping: flag('AllowSkipping'),
    AllowHints: flag('AllowHints'),
    NoOfAttempts: attributeOf(test, 'noOfAtTempts'),
    Duration: attributeOf(test, 'assessmentDuration'),
    EnforceTimingTestlevel: '1',
  }
}

/** Reads a `resource` element of a list of tests. `encode` gives a text its stored form. */
export function listedTestColumns(test: Element, encode = (text: string) => text) {
  const text = (name: string) => encode(attributeOf(test, name))
  return {
    ...testSettingColumns(test),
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
    start_date: storedDate(test, 'startDate'),
    end_date: storedDate(test, 'endDate'),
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
    WeightedScore: text('weightedScore') || '0',
  }
}

/** The local state of a test that has not been taken on this device. */
export const notTaken = {
  is_submitted: 0,
  is_submittedToWeb: '0',
  TRead: 0,
  SyncToCalendar: 0,
  ResponseFolderPath: '',
  SpentTime: '00:00:00',
}

/** Reads a date attribute in the format of the tables. An empty one stays empty. */
export function storedDate(element: Element, attribute: string): string {
  const date = attributeOf(element, attribute)
  return date && formatWebServiceDate(date, DATE_TIME_FRMT_SQLITE)
}
