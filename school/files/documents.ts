import style from '../documents/style.css?raw'

/** The school's static documents, such as the terms. */
const documents = import.meta.glob<string>('./**/*.html', { base: '../documents', query: '?raw', import: 'default', eager: true })

const HELP = '/ZQpymmobileSecured/MyWebHelp/vantrel/Default.htm'

/** Returns the document at a path such as /terms.html. */
export default function documentAt(path: string): Response | undefined {
  const text = documents[path === HELP ? './help.html' : `.${path}`]
  return text ? new Response(page(text), { headers: { 'Content-Type': 'text/html; charset=utf-8' } }) : undefined
}

const page = (text: string) =>
  `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><style>${style}</style>${text}`
