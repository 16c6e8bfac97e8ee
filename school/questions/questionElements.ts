/*
 * Writes a test's questions and choices as XML and gathers the media files that this XML names.
 * Each question and its choices are built first, then their media addresses get the question's
 * folder number, and finally the finished text is searched for those addresses. Because the file
 * list is read from the text itself, the search has to come last.
 */
import { Xml, xml } from '../soap/xml'
import type { Question } from '../world/types/testQuestionTypes'
import type { Test } from '../world/types/testTypes'
import type { ZipContent } from '../zips'
import { type Choice, choicesOf, typeCodeOf, zoneIdent } from './choices'

/**
 * The files are loaded as data URLs when the module loads, keyed by their relative path.
 */
const media = import.meta.glob<string>('./media/*', { eager: true, query: '?inline', import: 'default' })

/** The `Questions` and `QuestionChoices` elements of a test's package, and the files that they name. */
export function packedQuestions(
  { id, questions, scheduleUserId = '0' }: Pick<Test, 'id' | 'questions'> & { scheduleUserId?: string },
  choicesFor = choicesOf,
): { elements: Xml; files: ZipContent } {
  const owner = xml`AssetID="${id}" ScheduleUserID="${scheduleUserId}"`
  // The folder number is the question's order, counted from 1. The choices below must use the same
  // number, or their pictures would point to another question's folder.
  const questionElements = questions.map((question, index) => inOwnFolder(questionElement(id, owner, question, index + 1), index + 1))
  const choiceElements = questions.flatMap((question, index) =>
    choicesFor(question).map(choice => inOwnFolder(choiceElement(owner, question, choice), index + 1)),
  )
  const elements = xml`<Questions>${questionElements}</Questions><QuestionChoices>${choiceElements}</QuestionChoices>`
  return { elements, files: filesNamedIn(elements) }
}

/** The platform keeps the files of each question in a numbered folder. */
const inOwnFolder = ({ text }: Xml, folder: number) => new Xml(text.replaceAll('MediaResources/', `MediaResources/${folder}/`))

/**
 * The pattern requires the folder number, so it finds addresses only after inOwnFolder has run. An
 * address that occurs twice gives one entry.
 */
const filesNamedIn = ({ text }: Xml): ZipContent =>
  Object.fromEntries(
    [...text.matchAll(/MediaResources\/\d+\/[\w.%-]+/g)].map(([address]) => {
      // The package's path is the decoded address, but the source file is found by the last word
      // alone: "MediaResources/2/cat%20on%20mat.png" is packed as "MediaResources/2/cat on
      // mat.png" and read from "./media/mat.png".
      const path = decodeURIComponent(address)
      // A name may have other words before that of the file.
      return [path, bytesOf(`./media/${/[\w.-]+$/.exec(path)?.[0]}`)]
    }),
  )

function bytesOf(file: string): Uint8Array {
  // The data follows the comma of the data URL. An unknown name and an empty file both end in the
  // error below.
  const base64 = media[file]?.split(',')[1]
  if (!base64) throw new Error(`A question names the missing file ${file}`)
  return Buffer.from(base64, 'base64')
}

const questionElement = (testId: string, owner: Xml, question: Question, order: number) => xml`
  <Question Qid="${question.id}" QuestionGUID="${question.guid}" QuestionType="${typeCodeOf(question)}" QuestionOrder="${order}"
    MaxChoiceAllowed="${question.kind === 'manyChoices' ? question.right.length : 1}" ${owner}
    AssessmentID="${testId}" Hints="${question.hints?.join('//') ?? ''}" ProcessingLevel="QuestionLevel"
    ${attributesOfKind(question)}>${contentOf(question)}</Question>`

function attributesOfKind(question: Question): Xml {
  if ('wordLimit' in question) return xml`MaximumMarks="${question.marks}" NoOfWordsAllowed="${question.wordLimit}"`
  if (!('picture' in question)) return xml``
  const { path, width, height } = question.picture
  // These idents come from the same function as the right answers in choicesOf, and the zones keep
  // their order, so a label's answer finds its zone.
  const responseLabels = question.zones.map(({ x, y }, index) => ({ x, y, ident: zoneIdent(index) }))
  return xml`dragDropOptionText="${JSON.stringify({ imageData: path, imWidth: width, imHigth: height, responseLabels })}"`
}

/** The question's markup in CDATA sections, with the markers of blanks and of the word limit between and after them. */
function contentOf(question: Question): Xml {
  if ('wordLimit' in question) return xml`${cdata(question.text)}StringBox_${question.wordLimit}`
  if (question.kind !== 'blanks') return cdata(question.text)
  const [first = '', ...rest] = question.text.split('___')
  // A marker carries the length of the blank's first accepted answer. "A ___ sat" with "cat"
  // becomes the text "A ", the marker StringDashline_3 and the text " sat".
  const marker = (index: number) => `StringDashline_${question.accepted[index]?.[0]?.length ?? 0}`
  return xml`${cdata(first)}${rest.map((text, index) => xml`${marker(index)}${cdata(text)}`)}`
}

const choiceElement = (owner: Xml, { id }: Question, choice: Choice) => xml`
  <QuestionChoice QuestionId="${id}" ChoiceOrder="${choice.key}" Marks="${choice.marks}" NegativeMarks="${choice.negativeMarks ?? 0}"
    isCaseSensitive="${choice.isCaseSensitive ?? ''}" answerOrder="${choice.answerOrder ?? 0}"
    correctChoiceIdent="${choice.correctChoiceIdent ?? ' '}" QuestionMarks="${choice.questionMarks ?? 0}"
    responseLidIdent="${choice.responseLidIdent ?? ''}" feedback="${choice.feedback ?? ''}"
    choiceIdent="${choice.ident ?? ''}" ${owner}>${cdata(choice.content)}</QuestionChoice>`

/**
 * The sequence "]]>" would end the section early, so it is split: the brackets close one section
 * and the ">" opens the next. A parser joins both parts to the original text.
 */
export const cdata = (text: string) => new Xml(`<![CDATA[${text.replaceAll(']]>', ']]]]><![CDATA[>')}]]>`)
