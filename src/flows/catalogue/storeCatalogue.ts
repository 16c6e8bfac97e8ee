import { rowsInsertion } from '../../base/sql/insertion'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsInAnyCase } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { assetTable, inSubject, type SectionSubject, type WorkType } from './catalogueKinds'

/** Replaces a subject's assets of one kind by those of a `GetAssets` reply, in one transaction. Chapters are never deleted. */
export const parseAndInsertIntoDB = (content: Element, subject: SectionSubject, type: WorkType | 'Assessment') =>
  ExecArrOfQrys(type === 'Assessment' ? assessmentStatements(content, subject) : assetStatements(content, subject, type))

function assetStatements(content: Element, subject: SectionSubject, type: WorkType): Sql[] {
  const { table, id, title } = assetTable(type)
  const owner = ownerColumns(subject)
  const topics = elementsInAnyCase(content, 'Topic')
  const assets = topics.flatMap(topic =>
    elementsInAnyCase(topic, type).map(asset => ({
      ...owner,
      [id]: attributeOf(asset, 'AssetId'),
      [title]: attributeOf(asset, 'name'),
      TopicID: attributeOf(topic, 'Id'),
      createdBy: attributeOf(asset, 'CreatedBy'),
    })),
  )
  return [
    sql`delete from ${name(table)} where ${inSubject(subject)}`,
    ...rowsInsertion(table, assets),
    ...topics.flatMap(topic => topicStatements(topic, subject)),
  ]
}

/** `Topic` has no unique key, so a stored chapter is renamed and only a new one is inserted. */
function topicStatements(topic: Element, subject: SectionSubject): Sql[] {
  const [id, title] = [attributeOf(topic, 'Id'), attributeOf(topic, 'Name')]
  const isThisTopic = sql`${inSubject(subject)} and TopicID = ${id}`
  return [
    sql`update Topic set TopicTitle = ${title} where ${isThisTopic}`,
    sql`insert into Topic (TopicID, TopicTitle, UserID, ClassSectionID, subjectid)
      select ${id}, ${title}, ${store.get('UserID')}, ${subject.classSectionId}, ${subject.subjectId}
      where not exists (select 1 from Topic where ${isThisTopic})`,
  ]
}

/** Assessments have no chapters, and their elements are named like the one that holds them. */
function assessmentStatements(content: Element, subject: SectionSubject): Sql[] {
  const assessments = elementsInAnyCase(content, 'Assessments')
    .flatMap(list => elementsInAnyCase(list, 'Assessments'))
    .map(asset => ({
      ...ownerColumns(subject),
      AssessmentAssetID: attributeOf(asset, 'AssetId'),
      AssessmentAssetName: attributeOf(asset, 'name'),
    }))
  return [sql`delete from AssessmentAsset where ${inSubject(subject)}`, ...rowsInsertion('AssessmentAsset', assessments)]
}

const ownerColumns = ({ classSectionId, subjectId }: SectionSubject) => ({
  UserID: store.get('UserID'),
  ClassSectionID: classSectionId,
  subjectid: subjectId,
})
