import { basename } from 'node:path'
import { type Faults, setFaults, withFaults } from './faults'
import type { Handler } from './handler'
import { answerCall } from './soap/service'
import { worldNamed } from './world/worlds'
import type { Zips } from './zips'

/** What outlives a change of the school's code. */
export interface Memory {
  zips: Zips
  faults: Faults
}

interface Options {
  /** Name of the world that it shows. */
  world: string
  memory: Memory
  /** Takes one line about something that the school refuses. */
  log(line: string): void
}

export type OpenSchool = (request: Request) => Promise<Response>

const SERVICE = '/ZQpymmobileSecured/QuilnPymMobile.asmx'
const REPOSITORY = '/ZQ_RootRepository/Ruvo/'

const handlers = import.meta.glob<Handler>('./**/*.ts', { base: './requests', eager: true, import: 'default' })
const operations = Object.keys(handlers).map(file => basename(file, '.ts'))

/** A school that answers at the addresses of the platform. */
export function openSchool({ world, memory: { zips, faults }, log }: Options): OpenSchool {
  const school = { world: worldNamed(world), zips }

  return async request => {
    const path = new URL(request.url).pathname
    if (path === '/control') return setFaults(request, faults, operations)
    if (path === SERVICE) return answerCall(request, { handlers, school, faults, log })
    const zip = path.startsWith(REPOSITORY) && zips.get(path.slice(REPOSITORY.length).replace('/', '\\'))
    if (zip) return withFaults(request, faults, `${zip.operation}.zip`, async () => new Response(zip.bytes))
    log(`The school has nothing at ${path}`)
    return new Response('Not found', { status: 404 })
  }
}
