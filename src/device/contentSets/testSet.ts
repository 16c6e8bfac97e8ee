/*
 * Turns the XML list of a test reply into one table description for the synchronisation's
 * statements. The scope names the stored rows that the reply speaks for, and the key tells which
 * row a sent test belongs to.
 */
import { listedTestColumns, notTaken } from '../../base/packages/testColumns'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, elementsOf, readXml } from '../../base/wire/xml'
import type { TableRows } from '../sync/tableStatements'
import type { ContentSet } from './contentSet'

/** Reads the `resource` elements of a reply as the rows that replace the set's tests. Downloaded tests stay downloaded. */
export const testTables = (document: string, set: ContentSet): TableRows[] => [
  {
    name: 'Tests_metadata',
    key: ['TestID', 'UserID', 'CreatedBy'],
    scope: set.planId ? scopeOf(set) : undefined,
    rows: elementsOf(readXml(document), 'resource').map(element => testRow(element, set)),
  },
]

/**
 * An empty concept adds no column, so the scope then covers the whole subject instead of only
 * tests without a concept.
 */
const scopeOf = ({ userId, createdBy, planId, conceptId }: ContentSet) => ({
  UserID: userId,
  CreatedBy: createdBy,
  planclasid: planId,
  ...(conceptId && { ConceptId: conceptId }),
})

/**
 * Later properties win over earlier ones, so the user and creator come from the set even if the
 * listed columns carry their own.
 */
const testRow = (element: Element, { userId, createdBy }: ContentSet) => ({
  ...listedTestColumns(element, StringToASCII),
  ...notTaken,
  IsPreLoadedAsset: 0,
  UserID: userId,
  CreatedBy: createdBy,
  SharedByName: StringToASCII(attributeOf(element, 'sharedByName')),
  SharedByOrgName: StringToASCII(attributeOf(element, 'sharedByOrgName')),
})
