import type { WebSocket } from 'ws'
import { type Faults, isRegistrationRefused, withFaults } from '../faults'
import type { School } from '../handler'
import { Refusal } from '../Refusal'
import { visitorOf } from '../visitors'
import { type Message, readMessage } from './messages'
import { isOnline, onlineDevices, type StudentDevice, sectionOfChannel, setOnline } from './studentDevices'
import { reactionsOf } from './students'

/** The open connections of all visitors. */
export interface Classroom {
  teachers: Set<TeacherDevice>
}

interface TeacherDevice {
  /** The request that opened the connection. */
  request: Request
  socket: WebSocket
  /** The section for which it is registered. */
  sectionId?: string
}

/** Accepts a WebSocket upgrade: the server passes the socket to `enter`. */
export interface Admission extends Response {
  enter(socket: WebSocket): void
}

/** How long a simulated student takes to respond, in milliseconds. */
const WORKING_TIME = 500

/** The classroom's operation name in a fault. */
export const CLASSROOM = 'classroom'

interface Surroundings {
  classroom: Classroom
  faults: Faults
  log(line: string): void
  schoolOf(request: Request): School
}

export function openClassroom({ classroom: { teachers }, faults, log, schoolOf }: Surroundings) {
  /** Sends to the devices that are registered for the student's section now, so that it reaches a teacher who has reconnected. */
  function tellTeachers(request: Request, { sectionId }: StudentDevice, message: Message): void {
    for (const teacher of teachers)
      if (teacher.sectionId === sectionId && visitorOf(teacher.request) === visitorOf(request)) say(teacher, message)
  }

  /** Accepts the connection unless a fault is active for it. */
  async function admit(request: Request): Promise<Response> {
    // A device that reconnects keeps its id.
    const clientId = new URL(request.url).searchParams.get('clientId') || crypto.randomUUID()
    const enter = (socket: WebSocket) => welcome({ request, socket }, clientId)
    return withFaults(request, faults, CLASSROOM, async (): Promise<Admission> => Object.assign(new Response(), { enter }))
  }

  function welcome(teacher: TeacherDevice, clientId: string): void {
    teachers.add(teacher)
    teacher.socket.on('close', () => teachers.delete(teacher))
    teacher.socket.on('error', ({ message }) => log(`The classroom lost a device: ${message}`))
    teacher.socket.on('message', data => hear(teacher, String(data)))
    say(teacher, { action: 'connected', clientId, time: new Date().toISOString() })
  }

  function hear(teacher: TeacherDevice, text: string): void {
    try {
      answer(teacher, readMessage(text))
    } catch (refusal) {
      if (!(refusal instanceof Refusal)) throw refusal
      log(`The classroom refuses a message: ${refusal.message}`)
    }
  }

  function answer(teacher: TeacherDevice, message: Message): void {
    const { action, businessIdentifier } = message
    const { request } = teacher
    const school = schoolOf(request)
    const sectionId = sectionOfChannel(school.world, businessIdentifier)
    const students = onlineDevices(school, sectionId)
    if (action === 'Status') say(teacher, { action })
    else if (action === 'register') register(teacher, isRegistrationRefused(request, faults) ? undefined : sectionId)
    else if (action === 'activeUsers') say(teacher, { action, value: students.map(({ id }) => id) })
    else setTimeout(react, WORKING_TIME, request, students, message)
  }

  function register(teacher: TeacherDevice, sectionId: string | undefined): void {
    teacher.sectionId = sectionId
    say(teacher, { action: 'RegistrationStatus', value: sectionId ? 'Accepted' : 'Rejected' })
  }

  function react(request: Request, students: readonly StudentDevice[], message: Message): void {
    const school = schoolOf(request)
    for (const student of students.filter(student => isOnline(school, student)))
      for (const reaction of reactionsOf(student, message, school)) tellTeachers(request, student, reaction)
  }

  /** Replaces the list of students who are online. */
  async function callStudents(request: Request): Promise<Response> {
    const wanted: unknown = await request.json().catch(() => undefined)
    if (!Array.isArray(wanted) || !wanted.every(id => typeof id === 'string'))
      return new Response('Send a list of ids of students, such as ["1790101"]', { status: 400 })
    for (const student of setOnline(schoolOf(request), wanted))
      tellTeachers(request, student, { action: wanted.includes(student.id) ? 'reconnected' : 'disconnected', value: student.id })
    return new Response(null, { status: 204 })
  }

  return {
    visit: (request: Request) => (request.method === 'POST' ? callStudents(request) : admit(request)),
    /** Applies newly set faults to the open connections. */
    async applyFaults(): Promise<void> {
      for (const { request, socket } of teachers) {
        const stays = new Response()
        if ((await withFaults(request, faults, CLASSROOM, async () => stays)) !== stays) socket.terminate()
      }
    },
  }
}

const say = ({ socket }: TeacherDevice, message: Message) => socket.send(JSON.stringify(message))
