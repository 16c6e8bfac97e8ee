import { htmlEncode, restoreApostrophes, withoutSeparators } from '../../base/text/text'
import { elementsOf, markupAttributeOf, readXml, UnreadableXml } from '../../base/wire/xml'
import { unescapeAnswer, unescapeLesson, unescapeMarkup } from '../../ui/markup/escapedMarkup'
import { escapeTextBrackets } from '../../ui/markup/textBrackets'

/** What a lesson plan's metadata document says. Texts are markup that has not been sanitised. */
export interface LessonMetadata {
  /** A number, whose unit depends on the class type. Empty if the document has none. */
  duration: string
  stages: StageRecord[]
  /** Undefined if the plan names no concepts at all. */
  concepts: string[] | undefined
  keyConcept: string
  learningObjective: string
}

export interface StageRecord {
  /** In upper case, such as "E0011". */
  code: string
  description: string
  questions: string
  commonErrors: string
  teachWithExcellence: string
  /** The authoring tool's placeholder for a stage that was left out. */
  isBlank: boolean
}

/**
 * Reads a stored metadata document. The elements are found first and then decoded one by one, so that faulty markup in one
 * stage cannot swallow the others. `withMedia` rewrites the media paths of each text.
 */
export function readLessonMetadata(stored: string | null, withMedia = (markup: string) => markup): LessonMetadata {
  const root = parseDocument(stored ?? '')
  const first = (name: string) => elementsOf(root, name)[0]
  const finish = (markup: string) =>
    withMedia(unescapeLesson(restoreApostrophes(markup)).replaceAll('~%!~', '*').replace(NO_BREAK_SPACE, ' '))
  const content = (element: Element | undefined) => (element ? finish(markupIn(element)) : '')

  function stageRecord(element: Element): StageRecord {
    const attribute = (name: string) => finish(markupAttributeOf(element, name))
    const [duration, questions, description] = [attribute('duration'), attribute('questionsasked'), content(element)]
    return {
      code: element.localName.toUpperCase(),
      description,
      questions,
      commonErrors: attribute('CommonErrors'),
      teachWithExcellence: attribute('TeachwithExcellence'),
      isBlank: duration !== '' && [duration, attribute('classsetting'), questions, description].every(text => !text.trim()),
    }
  }

  const conceptLists = elementsOf(root, 'concepts')
  const hasConcepts = conceptLists.length > 0 && conceptLists[0]?.innerHTML !== ' '
  return {
    duration: first('noofhours')?.textContent.trim() ?? '',
    stages: elementsOf(root, 'resourcecategory').flatMap(category => [...category.children].map(stageRecord)),
    concepts: hasConcepts ? conceptLists.flatMap(list => elementsOf(list, 'concept').map(content)) : undefined,
    keyConcept: content(first('keyconcept')),
    learningObjective: content(first('learningobjective')),
  }
}

const NO_BREAK_SPACE = /&(amp;)?nbsp;|\u00a0/g

/** Storing encodes every apostrophe, also those that quote attributes. A text that is no XML is read as HTML. */
function parseDocument(stored: string): Document {
  const text = withoutSeparators(stored)
  return (
    xmlOrNothing(text) ??
    xmlOrNothing(restoreApostrophes(text)) ??
    new DOMParser().parseFromString(escapeTextBrackets(unescapeMarkup(restoreApostrophes(text))), 'text/html')
  )
}

function xmlOrNothing(text: string): Document | undefined {
  try {
    return readXml(text)
  } catch (error) {
    if (error instanceof UnreadableXml) return undefined
    throw error
  }
}

/** Returns the content of an element that holds markup, either as elements or escaped. Beside elements, an escaped tag is a text about it. */
function markupIn({ childNodes, childElementCount }: Element): string {
  function markupOf(node: Node): string {
    if (node instanceof Element) return node.outerHTML
    if (!(node instanceof Text)) return ''
    return childElementCount === 0 || node instanceof CDATASection ? node.data : unescapeAnswer(htmlEncode(node.data))
  }
  return [...childNodes].map(markupOf).join('')
}
