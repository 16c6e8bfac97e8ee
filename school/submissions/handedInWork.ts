// What students hand in for an assignment. It follows from their place in the schedule.
import { randomBytes } from 'node:crypto'
import { mediaFile } from '../packages/mediaFile'
import { pdfDocument } from '../packages/pdfDocument'
import type { Attempt, Entry, Schedule } from '../world/types/scheduleTypes'
import { zipOf } from '../zips'
import type { PackedFile } from './packedFiles'

interface Work {
  answer: string
  files: PackedFile[]
}

const HOSTILE_ENTRY = '820307'

/** The school has lost this student's work: the package has no task. */
export const EMPTY_ENTRY = '820303'

export async function workOf({ item, entries, scanSize }: Schedule, entry: Entry, { text, rejection }: Attempt): Promise<Work> {
  if (entry.id === HOSTILE_ENTRY) return hostileWork
  const paragraphs = [rejection ? 'My results, without the steps.' : 'My working, step by step.']
  const pdf = {
    name: 'My working.pdf',
    data: pdfDocument({ heading: item.title, subheading: entry.student.name, colour: '#1f7a4d', paragraphs, answerLines: 8 }),
  }
  if (rejection) return { answer: 'I did it in my head.', files: [pdf] }

  const picture = await mediaFile('leaf.png')
  // Decoders ignore what follows the end of a picture.
  const photo = { name: 'Photo.png', data: Buffer.concat([picture, randomBytes(scanSize ?? 0)]) }
  const further = [
    async () => [pdf],
    async () => [{ name: "Today's notes.docx", data: await wordFile(text) }],
    async () => [{ name: 'मेरी आवाज़.mp3', data: await mediaFile('poem.mp3') }, pdf],
    async () => [pdf, { name: 'Where I looked it up', path: 'https://example.org/fractions?about=%22one%20half%22' }],
  ]
  return { answer: text, files: [photo, ...((await further[entries.indexOf(entry) % further.length]?.()) ?? [])] }
}

function wordFile(text: string): Promise<Uint8Array> {
  const schemas = 'http://schemas.openxmlformats.org'
  return zipOf({
    '[Content_Types].xml': `<Types xmlns="${schemas}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${schemas}/package/2006/relationships"><Relationship Id="r1" Type="${schemas}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `<document xmlns="${schemas}/wordprocessingml/2006/main"><body><p><r><t>${text}</t></r></p></body></document>`,
  })
}

const ATTACK = "localStorage.setItem('wasAttacked', 'yes')"

const hostileWork: Work = {
  answer: `</textarea><img src="x" onerror="${ATTACK}"><script>${ATTACK}</script>`,
  files: [
    { name: `<img src=x onerror="${ATTACK}">.png`, path: '..\\..\\secret.png' },
    { name: 'drawing.svg', data: `<svg xmlns="http://www.w3.org/2000/svg" onload="${ATTACK}"><circle cx="50" cy="50" r="40"/></svg>` },
    { name: 'page.html', data: `<script>${ATTACK}</script><a href="linked.html">Read on</a>` },
    { name: 'linked.html', data: `<script>${ATTACK}</script><p>The second page</p>`, isListed: false },
    { name: 'answer.xml', data: `<script xmlns="http://www.w3.org/1999/xhtml">${ATTACK}</script>` },
    { name: 'My link', path: `javascript:${ATTACK}//https://example.org` },
  ],
}
