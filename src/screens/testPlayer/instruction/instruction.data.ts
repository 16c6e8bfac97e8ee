import { sql } from '../../../base/sql/sql'
import { textFromBase64 } from '../../../base/text/base64'
import { xml } from '../../../base/wire/xml'
import { updateRecordToTable } from '../../../database/access'
import { requestLists } from '../../../flows/assessments/requestLists'

/** A start tag, whose quotes must stay, or a double quote in the text. */
const TAG_OR_QUOTE = /<[a-z](?:"[^"]*"|'[^']*'|[^"'<>])*>|"/gi

/** Fetches the instructions of a test as markup; empty if it has none or they are unreadable. */
export async function callGetAssessmentInstructionsAPI(assetId: string): Promise<string> {
  const list = await requestLists('GetAssessmentInstructions', xml`<Instructions><Instructions assessmentId="${assetId}"/></Instructions>`)
  const [first] = list('instructions')
  const markup = textFromBase64(first?.('instructionXML') ?? '') ?? ''
  return markup.replaceAll('&amp;nbsp;', '&nbsp;&nbsp;').replace(TAG_OR_QUOTE, match => (match === '"' ? "'" : match))
}

export const storeInstructions = (assetId: string, markup: string) =>
  updateRecordToTable('Tests_metadata', sql`TestInstruction = ${markup}`, sql`TestID = ${assetId}`)
