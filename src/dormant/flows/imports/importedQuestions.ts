import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { choiceFields, packageFolder, questionFields, textAndWordLimit } from '../../../flows/tests/packageReader'
import { prependExtractedDirectoryPathEdited, withHtmlNames } from '../../../ui/markup/mediaPaths'

/** Returns the readers for a package's questions and choices. Their HTML is stored unescaped, with relative paths led into its folder. */
export function questionReaders(content: Element) {
  const folder = packageFolder(content).replace(/^\//, '')
  const localMarkup = (markup: string) => withHtmlNames(prependExtractedDirectoryPathEdited(markup, folder))
  const testIds = new Map(elementsOf(content, 'Question').map(question => [attributeOf(question, 'Qid'), attributeOf(question, 'AssetID')]))
  return {
    question: (question: Element) => ({
      ...questionFields(question),
      AssetID: attributeOf(question, 'AssetID'),
      ScheduleID: attributeOf(question, 'ScheduleUserID'),
    }),
    wholeText: (question: Element) => localMarkup(question.textContent),
    textWithoutWordLimit: (question: Element) => localMarkup(textAndWordLimit(question).text),
    choice: (choice: Element) => ({
      ...choiceFields(choice),
      // The test's id lets a later import or a clean-up find the row.
      assestId: attributeOf(choice, 'AssetID') || (testIds.get(attributeOf(choice, 'QuestionId')) ?? ''),
      ScheduleID: attributeOf(choice, 'ScheduleUserID'),
      ChoiceText: localMarkup(choice.textContent),
    }),
  }
}
