/*
 * Writes a PowerPoint file as a zip of XML parts. Each part carries its path, content type,
 * content and links; slideDeck gathers the presentation, master, layout, theme and slides, then
 * derives the list of content types and a relationships file for each part from them. A part
 * refers to another by the position of the link in its list, so the order of links and the r ids
 * in the content must be changed together.
 */
import { Xml, xml } from '../soap/xml'
import { zipOf } from '../zips'

interface Slide {
  heading: string
  lines: readonly string[]
}

const SCHEMAS = 'http://schemas.openxmlformats.org'
const RELATIONSHIPS = `${SCHEMAS}/officeDocument/2006/relationships`
const NAMESPACES = xml`xmlns:a="${SCHEMAS}/drawingml/2006/main" xmlns:p="${SCHEMAS}/presentationml/2006/main" xmlns:r="${RELATIONSHIPS}"`

const MASTER = 'slideMasters/slideMaster1.xml'
const LAYOUT = 'slideLayouts/slideLayout1.xml'
const THEME = 'theme/theme1.xml'
const ACCENTS = [1, 2, 3, 4, 5, 6].map(number => `accent${number}`)

type Link = readonly [type: string, path: string]

/** A file below "ppt/". Its links get the ids r0, r1 … */
interface Part {
  /**
   * Serves as the name in the zip, the name in the content types and the target of links. The
   * relationships file sits in a _rels folder beside the part: slides/slide1.xml has
   * slides/_rels/slide1.xml.rels.
   */
  path: string
  /**
   * The middle of the content type: "theme" becomes
   * application/vnd.openxmlformats-officedocument.theme+xml.
   */
  type: string
  content: Xml
  links: readonly Link[]
}

/** Writes a .pptx file with the fewest parts that the format allows. */
export function slideDeck(slides: readonly Slide[]): Promise<Uint8Array> {
  const slideParts = slides.map(slidePart)
  const parts = [presentationPart(slideParts), masterPart(), layoutPart(), themePart(), ...slideParts]
  return zipOf({
    '[Content_Types].xml': contentTypes(parts).text,
    '_rels/.rels': relationships([['officeDocument', 'presentation.xml']]).text,
    ...Object.fromEntries(
      parts.flatMap(({ path, content, links }) => [
        [`ppt/${path}`, content.text],
        [`ppt/${path.replace(/[^/]+$/, '_rels/$&.rels')}`, relationships(links).text],
      ]),
    ),
  })
}

const contentTypes = (parts: readonly Part[]) => xml`<Types xmlns="${SCHEMAS}/package/2006/content-types">
  <Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
  ${parts.map(({ path, type }) => xml`<Override PartName="/ppt/${path}" ContentType="application/vnd.openxmlformats-officedocument.${type}+xml"/>`)}
</Types>`

/**
 * Targets start at the root of the zip, so the same path works from the top-level file and from
 * parts in any folder.
 */
const relationships = (links: readonly Link[]) => xml`<Relationships xmlns="${SCHEMAS}/package/2006/relationships">
  ${links.map(([type, path], index) => xml`<Relationship Id="r${index}" Type="${RELATIONSHIPS}/${type}" Target="/ppt/${path}"/>`)}
</Relationships>`

/**
 * The master comes first in the links and the theme last, so slide n, counted from 0, has the id
 * r(n + 1). With three slides, r0 is the master, r1 to r3 are the slides and r4 is the theme.
 * Slide ids start at 256, the lowest that the format accepts.
 */
const presentationPart = (slides: readonly Part[]): Part => ({
  path: 'presentation.xml',
  type: 'presentationml.presentation.main',
  links: [['slideMaster', MASTER], ...slides.map(({ path }): Link => ['slide', path]), ['theme', THEME]],
  content: xml`<p:presentation ${NAMESPACES}>
    <p:sldMasterIdLst><p:sldMasterId id="2147483648" r:id="r0"/></p:sldMasterIdLst>
    <p:sldIdLst>${slides.map((_, index) => xml`<p:sldId id="${256 + index}" r:id="r${index + 1}"/>`)}</p:sldIdLst>
    <p:sldSz cx="9144000" cy="5143500"/><p:notesSz cx="6858000" cy="9144000"/>
  </p:presentation>`,
})

/**
 * Master and layout link to each other, each as its own r0. The layout's id continues after the
 * master's 2147483648, since the two kinds of id must not collide.
 */
const masterPart = (): Part => ({
  path: MASTER,
  type: 'presentationml.slideMaster',
  links: [
    ['slideLayout', LAYOUT],
    ['theme', THEME],
  ],
  content: xml`<p:sldMaster ${NAMESPACES}>${shapes([])}
    <p:clrMap bg1="lt1" tx1="dk1" bg2="lt2" tx2="dk2" hlink="hlink" folHlink="folHlink"${ACCENTS.map(name => xml` ${name}="${name}"`)}/>
    <p:sldLayoutIdLst><p:sldLayoutId id="2147483649" r:id="r0"/></p:sldLayoutIdLst>
  </p:sldMaster>`,
})

const layoutPart = (): Part => ({
  path: LAYOUT,
  type: 'presentationml.slideLayout',
  links: [['slideMaster', MASTER]],
  content: xml`<p:sldLayout ${NAMESPACES}>${shapes([])}</p:sldLayout>`,
})

function themePart(): Part {
  // Names that begin with "lt" become white and the others dark blue, so lt1 gives FFFFFF and
  // accent3 gives 1E3A8A.
  const colour = (name: string) => xml`<a:${name}><a:srgbClr val="${name.startsWith('lt') ? 'FFFFFF' : '1E3A8A'}"/></a:${name}>`
  const font = xml`<a:latin typeface="Arial"/><a:ea typeface=""/><a:cs typeface=""/>`
  const fill = xml`<a:solidFill><a:schemeClr val="phClr"/></a:solidFill>`
  // The format wants at least three entries in each style list. Wrapping the repeated text in a
  // new Xml keeps it as markup.
  const thrice = ({ text }: Xml) => new Xml(text.repeat(3))
  const content = xml`<a:theme ${NAMESPACES} name="School"><a:themeElements>
    <a:clrScheme name="School">${['dk1', 'lt1', 'dk2', 'lt2', ...ACCENTS, 'hlink', 'folHlink'].map(colour)}</a:clrScheme>
    <a:fontScheme name="School"><a:majorFont>${font}</a:majorFont><a:minorFont>${font}</a:minorFont></a:fontScheme>
    <a:fmtScheme name="School">
      <a:fillStyleLst>${thrice(fill)}</a:fillStyleLst>
      <a:lnStyleLst>${thrice(xml`<a:ln>${fill}</a:ln>`)}</a:lnStyleLst>
      <a:effectStyleLst>${thrice(xml`<a:effectStyle><a:effectLst/></a:effectStyle>`)}</a:effectStyleLst>
      <a:bgFillStyleLst>${thrice(fill)}</a:bgFillStyleLst>
    </a:fmtScheme>
  </a:themeElements></a:theme>`
  return { path: THEME, type: 'theme', links: [], content }
}

const slidePart = (slide: Slide, index: number): Part => ({
  path: `slides/slide${index + 1}.xml`,
  type: 'presentationml.slide',
  links: [['slideLayout', LAYOUT]],
  content: xml`<p:sld ${NAMESPACES}>${shapes([textBox(slide)])}</p:sld>`,
})

/**
 * The frame that slides, master and layout share; the latter two pass no content. The root group
 * has id 1, so shapes within it need other ids.
 */
const shapes = (content: readonly Xml[]) => xml`<p:cSld><p:spTree>
  <p:nvGrpSpPr><p:cNvPr id="1" name=""/><p:cNvGrpSpPr/><p:nvPr/></p:nvGrpSpPr><p:grpSpPr/>${content}
</p:spTree></p:cSld>`

/**
 * Measured in EMU, 914400 to the inch. The box is centred across the slide: 572000 + 8000000 +
 * 572000 = 9144000, the slide's width.
 */
const textBox = ({ heading, lines }: Slide) => xml`<p:sp>
  <p:nvSpPr><p:cNvPr id="2" name="Text"/><p:cNvSpPr txBox="1"/><p:nvPr/></p:nvSpPr>
  <p:spPr><a:xfrm><a:off x="572000" y="500000"/><a:ext cx="8000000" cy="4100000"/></a:xfrm><a:prstGeom prst="rect"/></p:spPr>
  <p:txBody><a:bodyPr wrap="square"/>${paragraph(heading, 36)}${lines.map(line => paragraph(line, 22))}</p:txBody>
</p:sp>`

/**
 * Font sizes are in hundredths of a point, so 36 points are written as 3600. An empty text still
 * takes up a line.
 */
const paragraph = (text: string, points: number) => xml`<a:p><a:r><a:rPr sz="${points * 100}"/><a:t>${text}</a:t></a:r></a:p>`
