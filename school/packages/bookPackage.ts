/*
 * Builds the files of a picture book: a SCORM manifest, one HTML document with all pages, its
 * style and script, two fonts and an SVG for each page. The story comes from storyOf; bookDocument
 * lays out its pages through sheet, which adds the question and the film link where a page has
 * them. File names are the only tie between the parts, so a name changed in the returned object
 * must also change in the markup that refers to it.
 */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { xml } from '../soap/xml'
import type { PlacedResource } from '../world/resourceFiles'
import { resourceKinds } from '../world/resourceKinds'
import readerStyle from './book/bookReader.css?raw'
import readerScript from './book/bookReader.js?raw'
import { type Story, type StoryPage, storyOf } from './book/stories'

/**
 * Finds the font through Node's module resolution, so it works wherever the package is installed.
 * For "kannada" the file is noto-sans-kannada-kannada-wght-normal.woff2. If it is missing, the
 * error makes the whole book fail.
 */
const fontFile = (script: string) =>
  readFile(
    createRequire(import.meta.url).resolve(
      `@fontsource-variable/noto-sans-${script}/files/noto-sans-${script}-${script}-wght-normal.woff2`,
    ),
  )

/** A SCORM 1.2 picture book. It also works without a run-time, but then forgets where it was left. */
export default async function bookPackage(placed: PlacedResource) {
  // Both the document and the pictures use this one story, so the index in an img address and the
  // index in a file name mean the same page.
  const story = storyOf(placed)
  return {
    'imsmanifest.xml': manifest(placed).text,
    'book.html': `<!doctype html>${bookDocument(placed, story).text}`,
    'reader.css': readerStyle,
    'reader.js': readerScript,
    'devanagari.woff2': await fontFile('devanagari'),
    'kannada.woff2': await fontFile('kannada'),
    ...Object.fromEntries(story.pages.map(({ picture }, index) => [`pictures/${index}.svg`, picture])),
  }
}

/**
 * The progress bar starts at 1 and ends at the number of pages, so a book of seven pages opens at
 * 1 of 7. The ids and the empty output are there for reader.js to fill and control.
 */
const bookDocument = (placed: PlacedResource, { language, pages }: Story) => xml`
  <html lang="${language}">
    <head>
      <meta charset="utf-8"/>
      <meta name="viewport" content="width=device-width, initial-scale=1"/>
      <title>${placed.resource.title}</title>
      <link rel="stylesheet" href="reader.css"/>
      <script src="reader.js" defer="defer"></script>
    </head>
    <body>
      <main tabindex="0">${pages.map((page, index) => sheet(page, index, placed))}</main>
      <nav lang="en">
        <progress aria-label="Read so far" max="${pages.length}" value="1"></progress>
        <button id="previous" aria-label="Previous page">‹</button>
        <output></output>
        <button id="open-note">My note</button>
        <button id="next" aria-label="Next page">›</button>
      </nav>
      <dialog id="note" lang="en">
        <form method="dialog"><label>Note for this book<textarea rows="5"></textarea></label><button>Done</button></form>
      </dialog>
      <dialog id="film" lang="en">
        <form method="dialog">
          <video controls="controls" playsinline="playsinline"></video>
          <p hidden="hidden">This film is not on the device yet. You will find it in the chapter's resources.</p>
          <button>Back to the book</button>
        </form>
      </dialog>
    </body>
  </html>`

/**
 * An empty list stands for "nothing here" in the template. Index 0 is falsy, which is how the
 * cover gets the h1.
 */
const sheet = ({ heading, text, question, showsFilm }: StoryPage, index: number, placed: PlacedResource) => xml`
  <section>
    <img alt="" src="pictures/${index}.svg"/>
    <div>
      ${index ? xml`<h2>${heading}</h2>` : xml`<h1>${heading}</h1>`}
      <p>${text}</p>
      ${question ? xml`<details><summary>${question[0]}</summary>${question[1]}</details>` : []}
      ${showsFilm ? filmLink(placed) : []}
    </div>
  </section>`

/** The film is a package of its own, in the folder next to the book's. */
function filmLink({ chapter }: PlacedResource) {
  // Takes the chapter's first video. A book without a chapter, or a chapter without a video, gets
  // no link even if the page asks for one.
  const film = chapter?.resources.find(({ kind }) => kind === 'video')
  return film ? xml`<a class="film" href="../${film.id}/${resourceKinds.video.file}">Watch: ${film.title}</a>` : []
}

/**
 * The identifiers refer to each other: default names the organization, and identifierref names the
 * resource, whose href must match the key book.html in the package.
 */
const manifest = ({ resource }: PlacedResource) => xml`
  <manifest identifier="book-${resource.id}" xmlns="http://www.imsproject.org/xsd/imscp_rootv1p1p2" xmlns:adlcp="http://www.adlnet.org/xsd/adlcp_rootv1p2">
    <metadata><schema>ADL SCORM</schema><schemaversion>1.2</schemaversion></metadata>
    <organizations default="contents">
      <organization identifier="contents">
        <title>${resource.title}</title>
        <item identifier="item" identifierref="book"><title>${resource.title}</title></item>
      </organization>
    </organizations>
    <resources><resource identifier="book" type="webcontent" adlcp:scormtype="sco" href="book.html"/></resources>
  </manifest>`
