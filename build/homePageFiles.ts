import type { Plugin, Rolldown } from 'vite'

const HOME_PAGE = 'DashboardNew'

/** Lists the dashboard's scripts and style sheets in a template of `page.html`, for a spare frame to preload. */
export function homePageFiles(): Plugin {
  return {
    name: 'home-page-files',
    transformIndexHtml: {
      order: 'post',
      handler(_, { path, bundle, chunk: entry }) {
        if (path !== '/page.html' || !bundle || !entry) return
        const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
        const home = chunks.find(chunk => chunk.moduleIds.some(id => id.endsWith(`/${HOME_PAGE}/${HOME_PAGE}.ts`)))
        if (!home) throw new Error(`The home page ${HOME_PAGE} was not built.`)
        const loaded = filesOf(entry, chunks)
        const links = [...filesOf(home, chunks)].filter(file => !loaded.has(file)).map(preloadLink)
        return [
          { tag: 'template', attrs: { id: 'home-page-files', 'data-page-name': HOME_PAGE }, children: links.join(''), injectTo: 'head' },
        ]
      },
    },
  }
}

/** The files that load with a chunk: itself, its imports, and their style sheets in the order of the cascade. */
function filesOf(chunk: Rolldown.OutputChunk, chunks: readonly Rolldown.OutputChunk[], files = new Set<string>()): Set<string> {
  if (files.has(chunk.fileName)) return files
  files.add(chunk.fileName)
  for (const imported of chunk.imports.flatMap(name => chunks.filter(other => other.fileName === name))) filesOf(imported, chunks, files)
  for (const sheet of chunk.viteMetadata?.importedCss ?? []) files.add(sheet)
  return files
}

/** Neither kind of link has an effect on the page: the module does not run, and the style sheet matches no medium. */
const preloadLink = (file: string) =>
  `<link ${file.endsWith('.css') ? 'rel="stylesheet" media="not all"' : 'rel="modulepreload"'} crossorigin href="./${file}">`
