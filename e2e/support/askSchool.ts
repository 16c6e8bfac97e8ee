/*
 * Posts a SOAP envelope to the school's web service and follows the reply to its result. The calls
 * go through `page.request`, which shares the cookies of the page's browser context.
 */
import type { Page } from '@playwright/test'
import { BlobReader, TextWriter, ZipReader } from '@zip.js/zip.js'
import { parseXmlDocument } from 'slimdom'
import { envelope, post } from '../../school/testing'

const REPOSITORY = '/school/ZQ_RootRepository/Ruvo/'
const SERVICE = '/school/ZQpymmobileSecured/QuilnPymMobile.asmx'

/** Sends a request as this browser's visitor. Returns the document in the reply's zip, or the reply itself if it has none. */
export async function askSchool(page: Page, operation: string) {
  const parameters = `<tem:XmlInputText><![CDATA[<XmlData>${operation}</XmlData>]]></tem:XmlInputText>`
  const { headers, body } = post('GetData', envelope('GetData', parameters))
  const reply = await (await page.request.post(SERVICE, { headers, data: body })).text()
  const zipFile = /<ZipFile>(.+?)<\/ZipFile>/.exec(reply)?.[1]
  // Without a zip name the payload is the CDATA section, matched across line breaks; a reply
  // without CDATA is parsed whole.
  if (!zipFile) return parseXmlDocument(/<!\[CDATA\[(.*)\]\]>/s.exec(reply)?.[1] ?? reply)
  // The name can have a backslash as separator: `a\b.zip` is fetched as `a/b.zip` below the
  // repository.
  const zip = await (await page.request.get(REPOSITORY + zipFile.replace('\\', '/'))).body()
  const [file] = await new ZipReader(new BlobReader(new Blob([new Uint8Array(zip)]))).getEntries()
  return parseXmlDocument(file && !file.directory ? await file.getData(new TextWriter()) : '')
}
