/*
 * Turns a question into the flat list of choices that a package carries, and works out its marks.
 * The kind of question decides how choicesOf builds the list, and what counts as a separately
 * marked part. Positions become letters or zone names here, and the right answers refer to these,
 * so both sides must be derived from the same order.
 */
import type { Blanks, Match, Question, Sequence } from '../world/types/testQuestionTypes'

/** An option, an item or an answer key, as packages carry it. */
export interface Choice {
  /** `ChoiceOrder` */
  key: string
  /** How an answer names a list or a label on a picture. Only review packages have it. */
  ident?: string
  content: string
  marks: number | string
  negativeMarks?: number | string
  questionMarks?: number
  answerOrder?: number
  correctChoiceIdent?: string
  isCaseSensitive?: string
  responseLidIdent?: string
  feedback?: string
}

const typeCodes: Record<Question['kind'], number> = {
  essay: 10,
  oneChoice: 11,
  manyChoices: 12,
  blanks: 20,
  listsOnPicture: 21,
  trueFalse: 23,
  match: 61,
  sequence: 180,
  longAnswer: 203,
  veryShortAnswer: 205,
  sourceBased: 206,
  caseBased: 208,
  labelsOnPicture: 217,
}

export const typeCodeOf = ({ kind }: Question) => typeCodes[kind]

/** The marks for a wholly right answer. */
export const maximumOf = (question: Question) => question.marks * markedPartsOf(question)

/** How many parts of a question earn marks by themselves. */
export function markedPartsOf(question: Question): number {
  // A question's marks are given per part. With 2 marks and two right options, the maximum is 4; a
  // kind without parts counts as one.
  if (question.kind === 'manyChoices') return question.right.length
  if (question.kind === 'blanks') return question.accepted.length
  if (question.kind === 'match') return question.pairs.length
  return 'zones' in question ? question.zones.length : 1
}

export const zoneIdent = (index: number) => `Z${index + 1}`

/** The choices of a question, in the order in which packages list them. */
export function choicesOf(question: Question): Choice[] {
  const { marks, negativeMarks, guid } = question
  const option = (key: string, content: string, isRight: boolean) => ({ key, content, marks: isRight ? marks : 0, negativeMarks })
  switch (question.kind) {
    case 'oneChoice':
    case 'manyChoices':
      // The right answer may be one index or a list of them; wrapping and flattening lets both be
      // searched alike. Indexes start at 0, keys at 1.
      return question.options.map((text, index) => option(String(index + 1), text, [question.right].flat().includes(index)))
    case 'trueFalse':
      return [option('T', 'True', question.isTrue), option('F', 'False', !question.isTrue)]
    case 'blanks':
      return [keyOfBlanks(question)]
    case 'match':
      return itemsToMatch(question)
    case 'sequence':
      return itemsToOrder(question)
    case 'listsOnPicture':
      return question.zones.map(({ options, right }, index) => ({
        key: String(index + 1),
        content: JSON.stringify(options.map((text, position) => ({ ident: letterAt(position), text }))),
        correctChoiceIdent: letterAt(right),
        marks,
        negativeMarks,
      }))
    case 'labelsOnPicture':
      // The zone number is paired with its label before shuffling, so the link survives. With four
      // zones, the label of the second comes first: it gets key A and the right answer Z2.
      return shuffled([...question.zones.entries()]).map(([zone, { label }], index) => ({
        key: letterAt(index),
        content: label,
        correctChoiceIdent: zoneIdent(zone),
        responseLidIdent: guid,
        marks,
        negativeMarks,
      }))
    default:
      // Kinds without choices still get one entry with empty content, which carries the marks and
      // the feedback.
      return [{ key: '0', content: '', marks, feedback: question.feedback }]
  }
}

/**
 * Packs all blanks into one choice, with "//" between blanks and "||" between accepted spellings.
 * If the first blank accepts "cat" or "kitten" and the second "dog", the content is
 * "cat||kitten//dog"; at 1 mark each, marks is "1//1" and questionMarks is 2. The joined lists
 * must keep the same length and order.
 */
function keyOfBlanks(question: Blanks & Question): Choice {
  const { guid, accepted, marks, negativeMarks = 0, isCaseSensitive } = question
  const perBlank = (value: number | string) => accepted.map(() => value).join('//')
  return {
    key: accepted.map((_, index) => `${guid}_${index + 1}`).join('//'),
    content: accepted.map(alternatives => alternatives.join('||')).join('//'),
    marks: perBlank(marks),
    negativeMarks: perBlank(negativeMarks),
    questionMarks: maximumOf(question),
    isCaseSensitive: perBlank(isCaseSensitive ? 'Yes' : 'No'),
    feedback: '||//'.repeat(accepted.length),
  }
}

function itemsToMatch({ guid, pairs, marks, negativeMarks }: Match & Question): Choice[] {
  // The right-hand side is shuffled once and used for both lists. Of four pairs, the first lands
  // third, so its left item names C and its right item has key C and answerOrder 3. The lookup
  // compares the pair objects themselves, so pairs with equal texts stay distinct.
  const offered = shuffled(pairs)
  const leftItems = pairs.map((pair, index) => ({
    key: `${guid}_${index + 1}`,
    content: pair[0],
    answerOrder: -1,
    correctChoiceIdent: letterAt(offered.indexOf(pair)),
    marks,
    negativeMarks,
  }))
  const rightItems = offered.map(([, content], index) => ({ key: letterAt(index), content, answerOrder: index + 1, marks: 0 }))
  return [...leftItems, ...rightItems]
}

/**
 * Keys follow the shuffled order from 1, while correctChoiceIdent holds the original position from
 * 0. Of four items, the one that belongs first is listed third: key 3, ident 0.
 */
const itemsToOrder = ({ guid, items, marks, negativeMarks }: Sequence & Question): Choice[] =>
  shuffled([...items.entries()]).map(([position, content], index) => ({
    key: String(index + 1),
    content,
    correctChoiceIdent: String(position),
    responseLidIdent: guid,
    questionMarks: marks,
    marks: 0,
    negativeMarks,
  }))

/**
 * Gives capital letters for indexes 0 to 25 only; 26 would already give a bracket.
 */
export const letterAt = (index: number) => String.fromCharCode('A'.charCodeAt(0) + index)

/** A fixed order that differs from the given one: every second item first, then the others. */
const shuffled = <Item>(items: readonly Item[]) => [1, 0].flatMap(remainder => items.filter((_, index) => index % 2 === remainder))
