import { xml } from '../soap/xml'
import type { PackAnswers } from './packDocument'

/** If it ever runs with the app's origin, it leaves a trace that tests look for. */
const SCRIPT = "localStorage.setItem('hacked', 'yes')"

/** The copy of a student who has edited the pack's document by hand. */
export const hostileAnswers: PackAnswers = {
  written: `</textarea><img src=x onerror="${SCRIPT}">`,
  file: { name: `<img src=x onerror="${SCRIPT}">.html`, url: 'record.html' },
  additions: xml`
    <text>${`<script>${SCRIPT}</script><img src="../../../secret.png" onerror="${SCRIPT}"><a href="javascript:${SCRIPT}">My notes</a>`}</text>
    <link name="My website" url="javascript:${SCRIPT}//https://example.org" description=""/>
    <resource><file type="image" url="drawing.svg" name="My drawing"/><file type="download" url="..\\..\\secret.pdf" name="My secret"/></resource>
    <response><feedback><text identifier="editMarks">20</text></feedback></response>`,
}

export const hostileFiles = {
  'record.html': `<!doctype html><h1>My record</h1><script>${SCRIPT}</script>`,
  'drawing.svg': `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="4" onload="${SCRIPT}"><script>${SCRIPT}</script></svg>`,
}
