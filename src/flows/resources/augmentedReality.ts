import type { Row } from '../../base/schema/schema'
import { APP_PACKAGE_NAME } from '../../base/settings/identity'
import { isIos } from '../../base/settings/settings'
import { type SqlValue, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { openARFile } from '../../plugin/viewers'
import { webLinkIn } from './repository'

interface Classified {
  subTypeCode: string
}

/** Flash cards are filed under augmented reality too, but are ordinary files. */
export const isAugmentedReality = ({ subTypeCode }: Classified) => subTypeCode.startsWith('ARC') && subTypeCode !== 'ARC001-FlashCard'

interface Scene extends Classified {
  workBookType: string
  path: string
}

/** Whether nothing shows a resource: iOS has no viewer for augmented reality, and a 3D model opens on the web only. */
export const hasNoViewer = (scene: Scene) =>
  isAugmentedReality(scene) && (isIos() || (scene.workBookType === '3D' && !webLinkIn(scene.path)))

/** Hands a resource to the augmented-reality viewer. Shows an alert and rejects if it cannot be played. */
export const openAugmentedReality = async (assetId: string) => constructedVRJson(await constructVRJson(store.get('UserID'), assetId))

/** Opens the viewer with a description. */
const constructedVRJson = (description: object) => openARFile(description)

/** Describes an asset and the class in which it is used, for the viewer. The description is empty if a part is unknown. */
async function constructVRJson(userId: string, assetId: string): Promise<Record<string, SqlValue>> {
  const row = await selectContext(userId, assetId)
  if (!row) return {}
  const subTypeCode = ASCIIToString(row.AssetSubTypeCode)
  return {
    AssetName: ASCIIToString(row.resname),
    AssetId: assetId,
    AssetTypeId: row.AssetTypeId,
    AssetTypeName: ASCIIToString(row.AssetTypeName),
    AssetSubTypeId: row.AssetSubTypeId,
    AssetSubTypeName: ASCIIToString(row.AssetSubTypeName),
    UserId: userId,
    OrganizationId: row.OrganizationId,
    OrganizationName: row.SchoolName,
    ScheduledUserId: row.scheduleUserId,
    ClassId: row.ClassId,
    ClassName: ASCIIToString(row.ClassName),
    SectionId: row.SectionId,
    SectionName: ASCIIToString(row.SectionName),
    SubjectId: row.subjectid,
    SubjectName: ASCIIToString(row.subjectname),
    SessionId: '0',
    PlatformType: '3',
    SubCategory: ASCIIToString(row.TopicTitle),
    AppPackageName: APP_PACKAGE_NAME,
    Category: subTypeCode.split('-')[1] ?? subTypeCode,
  }
}

type Context = Pick<Row<'UserDetails'>, 'OrganizationId' | 'SchoolName'> &
  Pick<Row<'ClassSection'>, 'ClassId' | 'ClassName' | 'SectionId' | 'SectionName'> &
  Pick<Row<'Subject'>, 'subjectid' | 'subjectname'> &
  Pick<Row<'Topic'>, 'TopicTitle'> &
  Pick<Row<'LessonResources'>, 'scheduleUserId' | 'resname' | `AssetType${'Id' | 'Name'}` | `AssetSubType${'Id' | 'Name' | 'Code'}`>

async function selectContext(userId: string, assetId: string): Promise<Context | undefined> {
  const [row] = await selectRecords<Context>(sql`
    select u.OrganizationId, u.SchoolName, c.ClassId, c.ClassName, c.SectionId, c.SectionName, s.subjectid, s.subjectname, t.TopicTitle,
      r.scheduleUserId, r.resname, r.AssetTypeId, r.AssetTypeName, r.AssetSubTypeId, r.AssetSubTypeName, r.AssetSubTypeCode
    from UserDetails u
      join LessonResources r on r.UserId = ${userId} and r.assetId = ${assetId}
      join Subject s on s.UserID = ${userId} and s.planclasid = r.PlanClassId
      join ClassSection c on c.UserID = ${userId} and c.ClassSectionID = ${store.get('ClassSectionId')}
      join Topic t on t.UserID = ${userId} and t.TopicID = ${store.get('ChapterDropDown')}
    where u.UserID = ${userId} limit 1`)
  return row
}
