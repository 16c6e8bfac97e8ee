import { existsSync, readdirSync } from 'node:fs'
import type { Plugin } from 'vite'

const ID = 'virtual:pages'

/** The pages that only show another page under a second name, and therefore import it. */
const twins = ['profile1', 'Resources']

/** Lists the app's pages: every folder of an area that holds a module of the folder's own name. No page may load another's code. */
export function pages(): Plugin {
  let areas: string[] = []
  return {
    name: 'pages',
    configResolved({ mode }) {
      areas = readdirSync('src/screens').map(area => `src/screens/${area}`)
      // The build for the benchmark has pages of its own.
      if (mode === 'benchmark') areas.push('bench/screens')
    },
    resolveId: id => (id === ID ? `\0${ID}` : undefined),
    load: id => (id === `\0${ID}` ? listOf(areas) : undefined),
    moduleParsed({ id, importedIds, dynamicallyImportedIds }) {
      const page = pageOf(id)
      const foreign = [...importedIds, ...dynamicallyImportedIds].find(file => pageOf(file) && pageOf(file) !== page)
      if (foreign && page && !twins.includes(page)) this.error(`${id} imports ${foreign}. What pages share belongs in flows/ or ui/.`)
    },
  }
}

/** The page in whose folder a file lies. */
const pageOf = (file: string) => /\/src\/screens\/[^/]+\/([^/]+)\//.exec(file)?.[1]

function listOf(areas: readonly string[]): string {
  const folders = areas.flatMap(area => readdirSync(area).map(name => ({ name, file: `${area}/${name}/${name}.ts` })))
  const entries = folders.filter(({ file }) => existsSync(file)).map(({ name, file }) => `${name}: () => import('/${file}')`)
  return `export const pages = { ${entries.join(', ')} }`
}
