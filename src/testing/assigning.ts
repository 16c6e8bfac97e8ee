import { formatDate } from '../base/time/dates'
import { readXml, textOf } from '../base/wire/xml'
import { requests } from './screen'

/** The attributes of every element of this name in the request documents sent so far. */
export const sentElements = (name: string) =>
  requests(`<${name} `)
    .flatMap(envelope => [...readXml(textOf(readXml(envelope), 'XmlInputText')).querySelectorAll(name)])
    .filter(element => element.hasAttributes())
    .map(element => Object.fromEntries([...element.attributes].map(({ name, value }) => [name, value])))

/** The id of the school's current academic year, which begins in April. */
export function currentYearId(): number {
  const [year = 0, month = 0] = formatDate(Date.now(), 'yyyy M').split(' ').map(Number)
  return month < 4 ? year - 1 : year
}
