import { totalScoreOf } from '../assessments/assessmentFacts'
import { choicesOf, maximumOf } from '../questions/choices'
import { Refusal } from '../Refusal'
import { Xml, xml } from '../soap/xml'
import { activeTeacherNamed } from '../world/find'
import type { Question } from '../world/types/testQuestionTypes'
import type { Test } from '../world/types/testTypes'
import type { World } from '../world/world'

// Nothing escapes a ":" in a password, so the names around it mark its ends.
const SIGN_ON = /^isMo=1:UN=(.*?):pwd=(.*):aid=(\d+):cs=(.+):PP=1$/

/** Returns the page of a term test's question paper, given the two decrypted strings of the app. It prints itself. */
export function questionPaperPage(world: World, signOn: string, name: string): string {
  const [, loginName = '', password, assessmentId, course = ''] = SIGN_ON.exec(signOn) ?? []
  const teacher = activeTeacherNamed(world, loginName)
  if (!teacher || teacher.password !== password) throw new Refusal('The school does not know you by what the app has handed over')
  const assessment = world.assessments.find(({ id, kind }) => id === assessmentId && kind !== 'placement')
  if (!assessment || name !== `an=${assessment.test.title}`) throw new Refusal('The school has no such question paper')
  return `<!doctype html>${paper(world.organisation.name, course, assessment.test).text}`
}

const paper = (schoolName: string, course: string, test: Test) => xml`
  <html lang="en">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${test.title}</title>
      <style>
        body { max-width: 44rem; margin: auto; padding: 1.5rem; font: 1rem/1.6 Georgia, serif }
        header { border-bottom: 2px solid; text-align: center }
        h1 { margin: 0; font-size: 1.5rem }
        p { margin: 0.25rem 0 }
        .question { margin-top: 1.25rem; break-inside: avoid }
        .marks { float: right; margin-left: 1rem }
        .lists { display: flex; gap: 2rem }
        .lines { background: repeating-linear-gradient(transparent 0 calc(2rem - 1px), #999 0 2rem); print-color-adjust: exact }
        @media print { button { display: none } }
      </style>
    </head>
    <body onload="print()">
      <button onclick="print()">Print</button>
      <header>
        <p>${schoolName}</p>
        <h1>${test.title}</h1>
        <p>Class ${course} · Time: ${test.minutes} minutes · Maximum marks: ${totalScoreOf(test)}</p>
      </header>
      <p>Name: ______________________ Roll no.: ______</p>
      <ol>${test.questions.map(printedQuestion)}</ol>
    </body>
  </html>`

// The texts of questions are the school's own markup.
const printedQuestion = (question: Question) => xml`
  <li class="question">
    <span class="marks">[${maximumOf(question)}]</span>${new Xml(question.text.replaceAll('___', '__________'))}${answerArea(question)}
  </li>`

/** Lists what there is to choose from, in an order that gives no answer away, or leaves lines to write on. */
function answerArea(question: Question): Xml {
  if ('wordLimit' in question) return xml`<div class="lines" style="height: ${2 * Math.ceil(question.wordLimit / 20)}rem"></div>`
  if (question.kind === 'blanks') return xml``
  const items = choicesOf(question).map(({ content }) => xml`<li>${new Xml(content)}</li>`)
  if (question.kind !== 'match') return xml`<ol type="a">${items}</ol>`
  const { length } = question.pairs
  return xml`<div class="lists"><ol type="i">${items.slice(0, length)}</ol><ol type="a">${items.slice(length)}</ol></div>`
}
