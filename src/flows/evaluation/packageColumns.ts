import { FIXED_RETRIEVE_DATE } from '../../base/codes/scheduleRules'
import { attributeOf } from '../../base/wire/xml'

/** Reads an element into columns, given the attribute of each. A missing attribute gives an empty text. */
export const columnsFrom = <Column extends string>(element: Element, attributes: Record<Column, string>) =>
  Object.fromEntries(Object.entries<string>(attributes).map(([column, attribute]) => [column, attributeOf(element, attribute)])) as Record<
    Column,
    string
  >

/** The metadata columns that assignments and lab activities fill alike. */
export const sharedMetadataColumns = (meta: Element) => ({
  ...columnsFrom(meta, {
    SubjectId: 'subjectid',
    TopicId: 'topicid',
    ScheduledUserId: 'scheduleuserid',
    assettypeid: 'assettypeid',
    assettypename: 'assettypename',
    assetsubtypeid: 'assetsubtypeid',
    AssetSubTypeName: 'AssetSubTypeName',
    scheduledetailid: 'scheduledetailid',
    assetpath: 'assetpath',
    folderpath: 'folderpath',
    subthemeid: 'subthemeid',
    classid: 'classid',
  }),
  TTDRetrieveDate: FIXED_RETRIEVE_DATE,
})
