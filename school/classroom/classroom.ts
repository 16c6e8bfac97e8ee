import type { WebSocket } from 'ws'
import { type Faults, visitorOf, withFaults } from '../faults'
import { Refusal } from '../Refusal'
import { type Message, readMessage } from './messages'
import { reactionOf } from './students'

/** State of the live classroom, separate for each visitor. */
export interface Classroom {
  teachers: Set<TeacherDevice>
  /** Ids of the students who are online, by visitor. */
  students: Map<string, readonly string[]>
}

interface TeacherDevice {
  /** The request that opened the connection. */
  request: Request
  socket: WebSocket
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
}

export function openClassroom({ classroom: { teachers, students }, faults, log }: Surroundings) {
  const studentsFor = (request: Request) => students.get(visitorOf(request)) ?? []

  function tellTeachers(request: Request, message: Message): void {
    for (const teacher of teachers) if (visitorOf(teacher.request) === visitorOf(request)) say(teacher, message)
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
    if (action === 'Status') say(teacher, { action })
    else if (action === 'register') say(teacher, { action: 'RegistrationStatus', value: businessIdentifier ? 'Accepted' : 'Rejected' })
    else if (action === 'activeUsers') say(teacher, { action, value: studentsFor(teacher.request) })
    else for (const student of studentsFor(teacher.request)) setTimeout(react, WORKING_TIME, teacher, student, message)
  }

  function react(teacher: TeacherDevice, student: string, message: Message): void {
    const reaction = studentsFor(teacher.request).includes(student) && reactionOf(student, message)
    if (reaction) say(teacher, reaction)
  }

  /** Replaces the list of students who are online. */
  async function callStudents(request: Request): Promise<Response> {
    const wanted: unknown = await request.json().catch(() => undefined)
    if (!Array.isArray(wanted) || !wanted.every(id => typeof id === 'string'))
      return new Response('Send a list of ids of students, such as ["9001"]', { status: 400 })
    const before = studentsFor(request)
    students.set(visitorOf(request), wanted)
    for (const id of before) if (!wanted.includes(id)) tellTeachers(request, { action: 'disconnected', value: id })
    for (const id of wanted) if (!before.includes(id)) tellTeachers(request, { action: 'reconnected', value: id })
    return new Response(null, { status: 204 })
  }

  return {
    visit: (request: Request) => (request.method === 'POST' ? callStudents(request) : admit(request)),
    /** Applies newly set faults to the open connections. */
    async meetFaults(): Promise<void> {
      for (const { request, socket } of teachers) {
        const stays = new Response()
        if ((await withFaults(request, faults, CLASSROOM, async () => stays)) !== stays) socket.terminate()
      }
    },
  }
}

const say = ({ socket }: TeacherDevice, message: Message) => socket.send(JSON.stringify(message))
