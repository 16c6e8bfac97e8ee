/*
 * Renders the HTML pages that answer the visitor of a web module: a greeting with the values
 * received, or a refusal with its reason. Both hand their content as `Xml` to one shared frame,
 * which returns the finished page as a string.
 */
import { type Xml, xml } from '../soap/xml'
import type { Teacher } from '../world/types/teacherTypes'

/** The visitor of a web module and the values that were passed. */
export interface Arrival {
  module: string
  /** Undefined if the values identify no teacher. */
  teacher: Teacher | undefined
  /**
   * Pairs instead of an object, so that they keep their order on the page and a name can occur
   * twice, as it may in a query string.
   */
  handedOver: readonly [name: string, value: string][]
}

export const arrivalPage = ({ module, teacher, handedOver }: Arrival) =>
  page(
    module,
    xml`
      <h1>${module}</h1>
      <p>${teacher ? `Welcome, ${teacher.firstName} ${teacher.lastName}` : 'Please sign in: the school does not know you by what the app has handed over.'}</p>
      <h2>Handed over by the app</h2>
      <dl>${handedOver.map(([name, value]) => xml`<div><dt>${name}</dt><dd>${value}</dd></div>`)}</dl>
      <p>Close this window to return to the app.</p>`,
  )

/**
 * The message comes without its full stop, which is added here.
 */
export const refusalPage = (message: string) => page('Not possible', xml`<h1>This did not work</h1><p>${message}.</p>`)

/**
 * The doctype is joined to the template's `text` outside of `xml`, so callers get a plain string
 * and no longer `Xml`.
 */
const page = (title: string, content: Xml) =>
  `<!doctype html>${
    xml`<html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>${title}</title>
        <style>
          body { max-width: 36rem; margin: auto; padding: 1.5rem; color: #1b2238; font: 1rem/1.6 system-ui, sans-serif }
          h2 { margin: 2rem 0 0.5rem; font-size: 1rem }
          dl { margin: 0 0 2rem; border-radius: 1rem; background: #f5f6fa }
          dl div { display: flex; gap: 1rem; padding: 0.5rem 1rem }
          dt { flex: 0 0 7rem; color: #5a6380 }
          dd { margin: 0; overflow-wrap: anywhere }
        </style>
      </head>
      <body>${content}</body>
    </html>`.text
  }`
