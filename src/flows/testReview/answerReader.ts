import * as types from '../../base/codes/questionTypes'
import { StringToASCII } from '../../base/text/text'
import { markupAttributeOf } from '../../base/wire/xml'

/** What the form of an answer's rows depends on. */
export interface AnsweredQuestion {
  type: number
  /** Of its choices, or of its blanks. */
  keys: readonly string[]
}

/** Turns an `answer` element into rows of `AssessmentTrackSubmitted`. An answer of an unknown type keeps its values, for the total. */
export function answerColumns(answer: Element, question: AnsweredQuestion | undefined, writtenText: string) {
  const read = (name: string) => markupAttributeOf(answer, name)
  const isWritten = question !== undefined && types.isMarkedByTeacher(question.type)
  const common = {
    QuestionID: read('Qid'),
    Marks: String(Number(read('ObtainedMarks')) || 0),
    ChoiceID: read('Choice'),
    NoOfWordsInAnswer: (isWritten && read('NoOfWordsInAnswer')) || '0',
  }
  const responses = isWritten ? [response(StringToASCII(writtenText), read('Choice'))] : responsesOf(read, question)
  return responses.map(each => ({ ...common, ...each }))
}

const response = (ResponseText: string, ChoiceIdent: string) => ({ ResponseText, ChoiceIdent })

/** The platform separates the parts of an answer by "/", the tables by "//". */
const doubled = (parts: string) => parts.replaceAll('/', '//')

function responsesOf(read: (name: string) => string, question: AnsweredQuestion | undefined) {
  const text = read('ResponseText')
  switch (question?.type) {
    case types.MULTIPLE_CHOICE_QUESTION:
    case types.MULTIPLE_RESPONSE_QUESTION:
    case types.TRUE_FALSE_QUESTION:
      return read('Choice')
        .split('/')
        .map(key => response(text, key.trim()))
    case types.FILL_IN_THE_BLANKS_QUESTION:
      // With one blank, a slash belongs to the answer: "1/2".
      return [response(StringToASCII((question.keys.length === 1 ? text : doubled(text)).trim()), doubled(read('Choice')).trim())]
    case types.HORIZONTAL_SEQUENCING_QUESTION: {
      const items = arrangedItems(text, question.keys)
      return [response(items.map(item => item.text).join('//'), items.map(({ key }) => key).join('//'))]
    }
    case types.DRAG_AND_DROP_QUESTION: {
      const labels = read('ChoiceIdent').split('/')
      return [
        response(
          doubled(text),
          text
            .split('/')
            .map((_, index) => labels[index] ?? '')
            .join('//'),
        ),
      ]
    }
    default:
      return [response(text, read('ChoiceIdent'))]
  }
}

/** Reads "2:1/4/1:1/3", the keys and texts of a sequence. Texts hold slashes and colons too, so only a key begins the next item. */
function arrangedItems(answer: string, keys: readonly string[]) {
  const items: { key: string; text: string }[] = []
  for (const part of answer.split('/')) {
    const [before = '', ...rest] = part.split(':')
    const key = before.trim()
    const isNext = rest.length > 0 && keys.includes(key) && !items.some(item => item.key === key)
    const last = items.at(-1)
    if (isNext) items.push({ key, text: rest.join(':') })
    else if (last) last.text += `/${part}`
  }
  return items
}
