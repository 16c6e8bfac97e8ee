/*
 * Serves a virtual module whose one export is an array of names, read from the exported interfaces
 * of a folder when the module is loaded. `resolveId` claims the plain id, `load` answers to the
 * resolved one, and a name declared twice stops the load with an error.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { type Plugin, parseSync } from 'vite'

const ID = 'virtual:stored-keys'
const FOLDER = 'src/base/store/keys'

/** Lists the names that `StoredKeys` declares, by which the device tells the app's keys from those of the content that it shows. */
export function storedKeys(): Plugin {
  return {
    name: 'stored-keys',
    // The leading `\0` is Rollup's convention for virtual modules and keeps other plugins from
    // looking for a file.
    resolveId: id => (id === ID ? `\0${ID}` : undefined),
    load: id => (id === `\0${ID}` ? `export const storedKeys = ${JSON.stringify(declaredNames())}` : undefined),
  }
}

function declaredNames(): string[] {
  const names = readdirSync(FOLDER).flatMap(file => membersIn(file, readFileSync(`${FOLDER}/${file}`, 'utf8')))
  // Of `a, b, a`, the last has index 2 but is first found at 0, so `a` is reported.
  const repeated = names.filter((name, index) => names.indexOf(name) !== index)
  if (repeated.length) throw new Error(`Declare these stored keys only once: ${repeated.join(', ')}`)
  return names
}

function membersIn(file: string, text: string): string[] {
  const interfaces = parseSync(file, text).program.body.flatMap(statement =>
    statement.type === 'ExportNamedDeclaration' && statement.declaration?.type === 'TSInterfaceDeclaration' ? statement.declaration : [],
  )
  return interfaces.flatMap(({ body }) =>
    body.body.flatMap(member => (member.type === 'TSPropertySignature' && member.key.type === 'Identifier' ? member.key.name : [])),
  )
}
