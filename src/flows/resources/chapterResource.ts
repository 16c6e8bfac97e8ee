/*
 * Turns a chapter resource element into the column values of a row. Fixed values for the schedule
 * and stage columns are spread in first, then the element's attributes fill the rest. The path is
 * shortened once and goes into both path columns, so these start out equal.
 */
import { DIGITAL_ASSETS } from '../../base/codes/contentKinds'
import { folderNameforZORV } from '../../base/files/paths'
import { StringToASCII } from '../../base/text/text'
import { attributeOf } from '../../base/wire/xml'
import { webLinkIn } from './repository'

/** Reads a `lessonResource` element: a chapter's resource that belongs to no schedule or stage. */
export function chapterResourceColumns(element: Element) {
  const text = (name: string) => attributeOf(element, name)
  // A path with neither a web link nor the class folder is kept whole: indexOf gives -1, and
  // Math.max turns that into a cut at 0.
  const path = storedResourcePath(text('assetPath'))
  // Text that does not start with a number gives NaN, which becomes 0.
  const number = (name: string) => Number.parseInt(text(name), 10) || 0
  return {
    ...unscheduled,
    SubjectId: text('subjectId'),
    PlanClassId: text('planclasId'),
    LessonPlanAssetId: text('lessonPlannId'),
    resid: text('id'),
    resname: StringToASCII(text('assetName')),
    respath: path,
    schoolPath: path,
    assetId: text('assetId'),
    TopicId: text('topicId'),
    AssetCode: text('assetCode') || text('assetId'),
    ThemeId: number('themeId'),
    ConceptId: number('conceptId'),
    AssetTypeId: text('assetTypeId'),
    AssetTypeName: text('assetTypeName'),
    AssetSubTypeId: text('assetSubTypeId'),
    AssetSubTypeName: text('assetSubTypeName'),
    orderId: number('orderId'),
  }
}

/** Cuts off the server's folders in front of the class folder or web link, and encodes apostrophes. */
export const storedResourcePath = (path: string) =>
  StringToASCII(webLinkIn(path) ?? path.slice(Math.max(0, path.indexOf(folderNameforZORV))))

const unscheduled = {
  ExtractedDirPath: '',
  ScheduleDetailId: '',
  ResTypeId: '',
  StageId: '',
  StageName: '',
  SubmittedDate: '',
  TermAssessmentId: '',
  WeightedScore: '',
  IsShared: '1',
  resType: DIGITAL_ASSETS,
  scheduleUserId: '0',
  MarkAsCompleteBit: '0',
  IsDisplay: 1,
}
