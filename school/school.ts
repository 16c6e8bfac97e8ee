/*
 * Answers each request to the school through one chain of checks on the URL's path. The world is
 * loaded once; the visitor's view of it comes from `schoolFor`, which is asked anew for every
 * request, while zips, uploads, faults and the log live in the given memory. The first match wins,
 * so the lookup of files and uploads, which may find nothing, comes last, before the 404.
 */
import { basename } from 'node:path'
import { applyChange } from './changes'
import { CLASSROOM, openClassroom } from './classroom/classroom'
import { setFaults, withFaults } from './faults'
import type { Handler } from './handler'
import { heldValues } from './heldValues'
import type { Memory } from './memory'
import { isPushRegistration, registerPushToken } from './pushService'
import { fileSourceNames, serveFile } from './servedFiles'
import { answerCall } from './soap/service'
import { moveRunningEnd } from './timetable/periods'
import { isUpload, keepUpload, UPLOAD, uploadAt } from './uploads'
import { schoolFor } from './visit'
import { advanceClock, dated, timeFor } from './visitorClock'
import { isWebModule, openWebModule } from './web/modules'
import { worldNamed } from './world/worlds'

interface Options {
  /** Name of the data set: "demo" or "large". */
  world: string
  memory: Memory
  /** Logs a refused request or a message sent to a teacher. */
  log(line: string): void
}

export type OpenSchool = (request: Request) => Promise<Response>

const SERVICE = '/ZQpymmobileSecured/QuilnPymMobile.asmx'
const REPOSITORY = '/ZQ_RootRepository/Ruvo/'

const handlers = import.meta.glob<Handler>('./**/*.ts', { base: './requests', eager: true, import: 'default' })
/**
 * The names that `/control` hands to `setFaults`. Those of handlers come from their file names, so
 * renaming a file in `requests` changes the name here.
 */
const operations = [...Object.keys(handlers).map(file => basename(file, '.ts')), ...fileSourceNames, CLASSROOM, UPLOAD]

/** Creates the handler for all of the platform's URLs. */
export function openSchool({ world: name, memory, log: print }: Options): OpenSchool {
  const { zips, uploads, faults } = memory
  const unchangedWorld = worldNamed(name)
  const log = (line: string) => {
    memory.log.push(line)
    print(line)
  }

  const schoolOf = (request: Request) => schoolFor(request, { world: unchangedWorld, memory, log })
  const classroom = openClassroom({ classroom: memory.classroom, faults, log, schoolOf })

  return async request => {
    const path = new URL(request.url).pathname
    const school = schoolOf(request)
    // `finally` lets the classroom apply the faults even when `setFaults` fails, and still passes
    // on its response or error.
    if (path === '/control') return setFaults(request, faults, operations).finally(classroom.applyFaults)
    if (path === `/${CLASSROOM}`) return classroom.visit(request)
    if (path === '/change') return applyChange(request, school)
    if (path === '/held') return Response.json(heldValues(school))
    if (path === '/clock') return advanceClock(request, memory)
    if (path === '/timetable') return moveRunningEnd(request, school)
    if (path === '/log') return new Response(memory.log.join('\n'))
    if (isWebModule(path)) return openWebModule(request, { world: school.world, memory })
    // Arguments are evaluated in order, so `timeFor` runs after the call has been answered.
    if (path === SERVICE) return dated(await answerCall(request, { handlers, school, faults }), timeFor(request, memory))
    // Zips are stored under names with a backslash, so the first slash of the URL's rest is turned
    // back into one. An unknown name isn't refused here but goes on to the checks below.
    const zip = path.startsWith(REPOSITORY) && zips.get(path.slice(REPOSITORY.length).replace('/', '\\'))
    if (zip) return withFaults(request, faults, `${zip.operation}.zip`, async () => new Response(zip.bytes))
    if (isUpload(path)) return withFaults(request, faults, UPLOAD, () => keepUpload(request, uploads, log))
    if (isPushRegistration(path)) return registerPushToken(request, log)
    // An upload is looked up only if `serveFile` gives null or undefined.
    const file = (await serveFile(request, school, faults)) ?? uploadAt(path, uploads)
    if (file) return file
    log(`The school has nothing at ${path}`)
    return new Response('Not found', { status: 404 })
  }
}
