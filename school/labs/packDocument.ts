/*
 * Builds the XML of a lab activity pack as one string: metadata first, then a learning-activity
 * for each tab with an item for each page. tabsOf lays out the tabs as plain objects, putting the
 * lab's texts into small builders, and tabElement turns those objects into elements and numbers
 * them by position. The presence of answers steers the whole result: it decides the outer wrapping
 * here, and tabsOf hands it on to the tables as a flag that shows or blanks their cells.
 */
import { type Xml, xml } from '../soap/xml'
import type { LabText } from './labTexts'
import { dataTable, observationTable, sensorTables } from './packTables'

interface PackContent {
  assetId: string
  title: string
  className: string
  subjectName: string
  text: LabText
  /** Only in a student's copy. */
  answers?: PackAnswers
}

/**
 * The values in the tables are not among these: a student's copy takes them from the lab's own
 * readings and observations.
 */
export interface PackAnswers {
  written: string
  /** The uploaded file. */
  file?: { name: string; url: string }
  /** Elements that the student has put on the first page. */
  additions?: Xml
}

/** Writes a pack file, or with answers a student's copy, which has no manifest. */
export function packDocument(content: PackContent): string {
  const { assetId, title, className, subjectName, answers } = content
  const body = xml`
    <metadata identifier="1">
      <title>${title}</title><class>${className}</class><subject>${subjectName}</subject><ancillarysubjects>Art and Craft</ancillarysubjects>
      <modeofexecution>Group</modeofexecution><skillset>Observing, measuring</skillset><duration>00:40:00</duration>
    </metadata>
    ${tabsOf(content).map(tabElement)}`
  // Both kinds share the same body. A pack puts it inside the manifest, under the same identifier
  // as the root, while a student's copy has it directly below the root.
  const inside = answers
    ? body
    : xml`<title>${title}</title><activitymanifest identifier="${assetId}~1" order="1">${body}</activitymanifest>`
  return xml`<?xml version="1.0" encoding="UTF-8"?><tarnfield.activitypack identifier="${assetId}~1">${inside}</tarnfield.activitypack>`
    .text
}

interface Page {
  title: string
  body: Xml | Xml[]
  /**
   * Written as the iscase attribute, as the text true or false.
   */
  isListed?: boolean
  type?: string
  visibility?: string
}

interface Tab {
  name: string
  pages: Page[]
  /**
   * Falls back to All, whereas a page falls back to student.
   */
  visibility?: string
}

function tabElement({ name, pages, visibility = 'All' }: Tab, tabIndex: number) {
  // The first tab gets 1000 and its pages 1001, 1002 and so on; the third page of the fourth tab
  // is 4003. A tab or page inserted before others therefore renumbers those after it.
  const id = (tabIndex + 1) * 1000
  const item = ({ title, body, isListed = false, type = 'Normal', visibility = 'student' }: Page, index: number) =>
    xml`<item identifier="${id + index + 1}" title="${title}" type="${type}" iscase="${String(isListed)}" visibility="${visibility}">${body}</item>`
  return xml`<learning-activity identifier="${id}" name="${name}" visibility="${visibility}">${pages.map(item)}</learning-activity>`
}

/**
 * The p element goes in as a plain string, not as Xml like the nested elements elsewhere.
 */
const paragraph = (markup: string) => xml`<text>${`<p>${markup}</p>`}</text>`

const question = (markup: string, answer: Xml) =>
  xml`<response><question>${paragraph(markup)}<hint>${paragraph('Look at your notes.')}</hint><feedback type="Multiline Text and Resource">${answer}</feedback></question></response>`

function tabsOf({ text, answers }: PackContent): Tab[] {
  // Whether the object exists counts, not what it holds: answers with an empty text still fill the
  // tables.
  const isFilled = answers !== undefined
  // Without an upload both are empty, and the file element of the conclusion is still written. Its
  // type is cut from the url at the last dot, so lab.final.pdf gives .pdf.
  const { name = '', url = '' } = answers?.file ?? {}
  const sensorPages = sensorTables(isFilled).map(([title, device], index) => ({
    title,
    isListed: index === 0,
    body: question('Connect the sensor, wait until its reading is steady, and record it.', device),
  }))
  // The order here sets the identifiers, since tabElement counts positions.
  return [
    introduction(text, answers?.additions),
    materials(text),
    {
      name: 'Procedure',
      pages: [
        ...text.steps.map(([title, step], index) => ({ title, isListed: index === 0, body: paragraph(step) })),
        { title: 'Clear up', isListed: true, body: paragraph('Put everything back, and leave your table clean and dry.') },
        { title: 'Good to know', type: 'Highlight', body: paragraph(text.tip) },
        { title: 'Expected results', visibility: 'teacher', body: paragraph(text.answers[0] ?? '') },
        { title: 'Earlier draft', type: 'Draft', body: paragraph('To be rewritten.') },
      ],
    },
    {
      name: 'Observations',
      pages: [
        { title: 'Measurements', isListed: true, body: question('Enter what you measured.', dataTable(text.readings, isFilled)) },
        { title: 'What you saw', isListed: true, body: question('Describe it.', observationTable(text.observations, isFilled)) },
        ...(text.hasSensors ? sensorPages : []),
      ],
    },
    {
      name: 'Conclusion',
      pages: [
        {
          title: 'Explain your result',
          body: [
            question(text.question, xml`<text identifier="701">${answers?.written ?? ' '}</text>`),
            question(
              'Upload your lab record.',
              xml`<file identifier="702" name="${name}" type="${url.replace(/^.*\./, '.')}" url="${url}"/>`,
            ),
          ],
        },
      ],
    },
    furtherReading,
    { name: 'Record Book', pages: [{ title: 'Record', body: paragraph('Kept by the school.') }] },
    { name: 'For the teacher', visibility: 'teacher', pages: [{ title: 'Preparation', body: paragraph('Form groups of four.') }] },
  ]
}

function introduction({ aim, background, picture, film, apparatus: [first] }: LabText, additions = xml``): Tab {
  // Without a picture the first piece of apparatus serves as the cover, at width 240 instead of
  // 400, so such a lab needs at least one. An apparatus called beaker gives beaker.svg.
  const cover = picture ?? `${first}.svg`
  return {
    name: 'Introduction',
    pages: [
      {
        title: 'What will we find out?',
        body: [
          paragraph(aim),
          xml`<resource><file type="image" url="${cover}" name="" width="${picture ? 400 : 240}" height=""/></resource>`,
          additions,
        ],
      },
      {
        title: 'What we know already',
        body: [paragraph(background), film ? xml`<resource><file type="video" url="${film}" name="Watch the film"/></resource>` : xml``],
      },
    ],
  }
}

function materials({ apparatus }: LabText): Tab {
  // The same elements go into both lists below, and each name doubles as the name of its SVG file.
  const files = apparatus.map(name => xml`<file name="${name}" type="image" url="${name}.svg"/>`)
  return {
    name: 'Materials',
    pages: [
      {
        title: 'What you need',
        isListed: true,
        body: [paragraph('Collect these for your group.'), xml`<list type="Normal">${files}</list>`],
      },
      {
        title: 'A closer look',
        isListed: true,
        body: [paragraph('Tap a picture to enlarge it.'), xml`<list type="Gallery">${files}</list>`],
      },
    ],
  }
}

const furtherReading: Tab = {
  name: 'Explore',
  pages: [
    {
      title: 'Keep wondering',
      body: xml`
        <resource>
          <file type="download" url="record.pdf" name="An empty lab record to print"/>
          <file type=".MP3" url="poem.mp3" name="A poem to end the lesson"/>
        </resource>
        <link name="Activities to try at home" url="https://example.org/activities" description="${'Opens <b>outside</b> the app.'}"/>`,
    },
  ],
}
