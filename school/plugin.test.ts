/*
 * Runs the same tests over HTTP against each server in the list. Requests go out through send; ask
 * wraps the parameters in an envelope and parses the reply as XML, and askTerms goes on to fetch
 * and unpack the zip that a reply names. The tests for one server share its running instance, so
 * they keep their state apart by cookie where it matters.
 */
import { BlobReader, TextWriter, ZipReader } from '@zip.js/zip.js'
import { type Document, parseXmlDocument } from 'slimdom'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { document, envelope, post } from './testing'
import { servers } from './testServers'

describe.each(servers)('in the %s server', (_, start) => {
  let server: Awaited<ReturnType<typeof start>>
  let address = ''

  // The server starts once for the whole group, and address stays empty until then. The helpers
  // therefore read it when they are called, not when they are defined.
  beforeAll(async () => {
    server = await start()
    address = server.address
  })
  afterAll(() => server.close())

  const send = (method: string, body: string, headers = {}) =>
    fetch(`${address}ZQpymmobileSecured/QuilnPymMobile.asmx`, post(method, body, headers))

  const ask = async (method: string, parameters = '', headers = {}) =>
    parseXmlDocument(await (await send(method, envelope(method, parameters), headers)).text())

  /** Asks for the terms that a new teacher has yet to accept. */
  async function askTerms(headers = {}) {
    const reply = await ask('GetData', document('<termsAndConditions><termsAndCondition userId="503"/></termsAndConditions>', 1), headers)
    const path = textOf(reply, 'ZipFile')
    // The reply separates folder and file with a backslash, which has to become a slash in the
    // URL. Only the first one is replaced.
    const download = `${address}ZQ_RootRepository/Ruvo/${path.replace('\\', '/')}`
    const [terms] = elementsOf(parseXmlDocument(await unzipped(await fetch(download))), 'termsAndCondition')
    return { path, download, terms }
  }

  test('answers with a text', async () => {
    const reply = await ask('GetServerDateTime')
    expect(Math.abs(Date.parse(textOf(reply, 'GetServerDateTimeResult')) - Date.now())).toBeLessThan(60_000)
  })

  test('answers with a status', async () => {
    // The same record is sent twice in one request, so the test also covers a list with repeated
    // entries.
    const usage = `<ApplicationUsageTimeHistory userId="501" organizationId="1" parentId="2" moduleId="3" startDateTime="2024/03/05 09:07:03" endDateTime="2024/03/05 09:09:00"/>`
    const reply = await ask('GetData', document(`<ApplicationUsageTimeHistorys>${usage}${usage}</ApplicationUsageTimeHistorys>`, 0))
    expect(textOf(reply, 'StatusCode')).toBe('S001')
  })

  test('answers inside the reply', async () => {
    const reply = await ask('GetData', document('<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>', 0))
    const questions = elementsOf(reply, 'SecurityQuestion').map(question => question.getAttribute('question'))
    expect(questions).toContain("What was your first teacher's name?")
    expect(questions).toContain('आपका पसंदीदा त्योहार कौन सा है?')
  })

  // The file list is tried in two places: as a parameter within the request element, and directly
  // after its closing tag. In the replacement text, $& puts the matched closing tag back before
  // the list is added.
  test.each([
    ['inside the wrapper', (path: string) => envelope('DeleteFiles', zipFile(path))],
    ['behind the wrapper', (path: string) => envelope('DeleteFiles').replace('</tem:GetDataRequest>', `$&${zipFile(path)}`)],
  ])('answers with a zip and deletes it when asked %s', async (_, deletion) => {
    // The helper has already downloaded and unpacked the zip, so the 404 at the end shows that the
    // deletion removed it, not that it never existed.
    const { path, download, terms } = await askTerms()
    expect(terms).toMatchObject({ textContent: expect.stringMatching(/^https:/) })
    expect(terms?.getAttribute('isAccepted')).toBe('0')

    await send('DeleteFiles', deletion(path))
    expect((await fetch(download)).status).toBe(404)
  })

  test('a one-time offline fault affects one request of its own visitor', async () => {
    const set = await fetch(`${address}control`, { method: 'POST', body: '[{"fault":"offline","once":true}]' })
    const Cookie = cookieOf(set)
    const visit = () => send('GetServerDateTime', envelope('GetServerDateTime'), { Cookie })
    // The order matters here. A request without the cookie succeeds while the fault is still
    // waiting, the visitor's first request then uses it up, and the second one succeeds again.
    expect((await send('GetServerDateTime', envelope('GetServerDateTime'))).status).toBe(200)
    await expect(visit()).rejects.toThrow()
    expect((await visit()).status).toBe(200)
  })

  test('every browser is a visitor of its own from its settings on', async () => {
    const openBrowser = async () => ({ Cookie: cookieOf(await fetch(new URL('../settings.json', address))) })
    const [one, other] = [await openBrowser(), await openBrowser()]
    const acceptance =
      '<termsAndConditionsAcceptances><termsAndConditionsAcceptance userId="503" isAccepted="1"/></termsAndConditionsAcceptances>'
    await ask('GetData', document(acceptance, 0), one)
    // Both browsers ask about the same user, 503, so only their cookies can account for the
    // different answers.
    expect((await askTerms(one)).terms?.getAttribute('isAccepted')).toBe('1')
    expect((await askTerms(other)).terms?.getAttribute('isAccepted')).toBe('0')
  })
})

/**
 * Keeps the name and value in front of the first semicolon, since the attributes after it do not
 * belong in a request's Cookie header.
 */
const cookieOf = ({ headers }: Response) => headers.get('Set-Cookie')?.split(';')[0] ?? ''

const zipFile = (path: string) => `<tem:ZipFile><tem:string>${path}</tem:string></tem:ZipFile>`

/**
 * The asterisk matches elements in whatever namespace the reply uses.
 */
const elementsOf = (reply: Document, name: string) => reply.getElementsByTagNameNS('*', name)

const textOf = (reply: Document, name: string) => elementsOf(reply, name)[0]?.textContent ?? ''

async function unzipped(download: Response): Promise<string> {
  // Only the first entry is read; an empty archive or a leading directory gives an empty text.
  const [entry] = await new ZipReader(new BlobReader(await download.blob())).getEntries()
  return entry && !entry.directory ? entry.getData(new TextWriter()) : ''
}
