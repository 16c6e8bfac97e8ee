/*
 * Serves the web modules to which the app hands its user over, each chosen by the path of the
 * request. The query and the posted form are gathered into one visit, from which the module's
 * function takes its parameters, decrypts or opens them where needed, and looks up the teacher.
 * Most modules return an arrival for the shared page, while the question paper renders its own. A
 * `Refusal` thrown on the way becomes a page with status 400.
 */
import type { Memory } from '../memory'
import { Refusal } from '../Refusal'
import type { World } from '../world/world'
import { type Arrival, arrivalPage, refusalPage } from './arrivalPage'
import { questionPaperPage } from './questionPaperPage'
import { decrypted, reportsKeysOf } from './reportsKeys'
import { openIdentity } from './surveyIdentity'

interface Visit {
  world: World
  memory: Memory
  query: URLSearchParams
  /** What was posted. */
  form: URLSearchParams
}

/** The pages of the platform's web modules, by path. Most only show the visitor and the values that they received. */
const modules: Record<string, (visit: Visit) => string | Promise<string>> = {
  '/BriselVelmonta/MobileReports/Default.aspx': async visit => arrivalPage(await reports(visit)),
  '/BriselVelmonta/School/Home.aspx': questionPaper,
  '/BriselSurvey/Survey/Default.aspx': visit => arrivalPage(survey(visit)),
  '/TeacherWeb/': visit => arrivalPage(teacherWebApp(visit)),
}

/**
 * The path has to match exactly: "/TeacherWeb/" is a module, "/TeacherWeb" is not.
 */
export const isWebModule = (path: string) => Object.hasOwn(modules, path)

export async function openWebModule(request: Request, { world, memory }: Pick<Visit, 'world' | 'memory'>): Promise<Response> {
  const { pathname, searchParams: query } = new URL(request.url)
  try {
    // Other methods get an empty form, so a module finds its posted fields missing instead of
    // failing on the body.
    const form = new URLSearchParams(request.method === 'POST' ? await request.text() : '')
    const page = await modules[pathname]?.({ world, memory, query, form })
    if (!page) throw new Refusal('The school has no such module')
    return htmlResponse(200, page)
  } catch (error) {
    // Only refusals have a message meant for the visitor. Other errors go on to the caller.
    if (!(error instanceof Refusal)) throw error
    return htmlResponse(400, refusalPage(error.message))
  }
}

const htmlResponse = (status: number, html: string) =>
  new Response(html, { status, headers: { 'Content-Type': 'text/html; charset=utf-8' } })

// A ":" in a password is not escaped, so the neighbouring field names delimit it.
const SIGN_IN = /^isMobile=1:UN=(.*?):pwd=(.*):SCode=([^:]*):theme=brisel(|:from=ptreports|:cid=.*:pid=.*:from=mobileebook:sid=.*:aid=.*)$/

async function reports({ world, memory, form }: Visit): Promise<Arrival> {
  // A missing `p1` becomes "", which cannot be decrypted and therefore ends in a refusal as well.
  const signIn = SIGN_IN.exec(decrypted(form.get('p1') ?? '', await reportsKeysOf(memory)))
  if (!signIn) throw new Refusal('The reports were opened with something else than a sign-in')
  const [, userName = '', password = '', school = '', details = ''] = signIn
  // An unknown teacher is no refusal here: the page still lists the values, with dots in place of
  // a password that is not empty.
  return {
    module: 'Reports',
    teacher: world.teachers.find(each => each.loginName === userName && each.password === password),
    handedOver: [['UN', userName], ['pwd', password && '••••••'], ['SCode', school], ...pairsIn(details)],
  }
}

/**
 * Turns ":from=ptreports" into [["from", "ptreports"]]. The leading ":" yields an empty part,
 * which the filter drops, and cutting at the first "=" keeps later ones in the value.
 */
const pairsIn = (details: string) =>
  details
    .split(':')
    .filter(Boolean)
    .map((pair): [string, string] => [pair.slice(0, pair.indexOf('=')), pair.slice(pair.indexOf('=') + 1)])

/**
 * Both strings are encrypted for the same key pair. Unlike the other modules, this one refuses an
 * unknown teacher.
 */
async function questionPaper({ world, memory, form }: Visit): Promise<string> {
  const keys = await reportsKeysOf(memory)
  return questionPaperPage(world, decrypted(form.get('p1') ?? '', keys), decrypted(form.get('p2') ?? '', keys))
}

/**
 * The four captured fields can be neither empty nor contain a comma. All else has to match
 * literally, even "%20", which must not be decoded beforehand.
 */
const IDENTITY = /^([^,]+),([^,]+),([^,]+),3,,teacher,3,0,%20,,en,([^,]+),%20,,,,$/

function survey({ world, query }: Visit): Arrival {
  const identity = IDENTITY.exec(openIdentity(query.get('RIDs') ?? ''))
  if (!identity) throw new Refusal('The identity for the survey does not have the form that the survey reads')
  const [, userId = '', organisation = '', userName = '', school = ''] = identity
  // The teacher has to match both the id within the identity and the `ID` of the query. Without an
  // `ID` nobody matches, since `null` does not equal the `undefined` of a teacher without a
  // survey.
  return {
    module: 'Survey',
    teacher: world.teachers.find(({ id, survey }) => id === userId && survey?.scheduleUserId === query.get('ID')),
    handedOver: [
      ['Teacher', userName],
      ['Organisation', organisation],
      ['School', school],
      ['Survey', query.get('ID') ?? ''],
    ],
  }
}

function teacherWebApp({ world, query }: Visit): Arrival {
  return {
    module: 'Teacher web app',
    teacher: world.teachers.find(({ loginName }) => loginName === query.get('u')),
    handedOver: [...query],
  }
}
