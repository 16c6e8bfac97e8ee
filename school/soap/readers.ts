import { type Element, Text } from 'slimdom'
import { Refusal } from '../Refusal'
import type { Value } from './values'

/** Parses an element, and refuses anything missing, unknown or malformed. */
export type Reader<T> = (element: Element) => T

type Values = Record<string, Value>

/** The texts of the attributes, by name. */
type Texts<Described extends Values> = {
  [Name in keyof Described]: Described[Name] extends { isOptional: true } ? string | undefined : string
}

/** An empty element. */
export const nothing: Reader<void> = element => {
  attributes({})(element)
}

/** An element that holds these attributes and nothing else. */
export const attributes =
  <Described extends Values>(values: Described): Reader<Texts<Described>> =>
  element => {
    if (element.childNodes.length) throw new Refusal(`${element.localName} may hold no content`)
    return attributesOf(element, values)
  }

/** An element that holds a text. */
export const text =
  (value: Value): Reader<string> =>
  element =>
    attributesAndText({}, value)(element).text

/** An element that holds these attributes and a text. */
export const attributesAndText =
  <Described extends Values>(values: Described, content: Value): Reader<Texts<Described> & { text: string }> =>
  element => {
    if (element.children.length) throw new Refusal(`${element.localName} may hold text only`)
    return { ...attributesOf(element, values), text: checked(element.localName, element.textContent, content) }
  }

/** An element that holds one element of this name. */
export const child =
  <T>(name: string, read: Reader<T>): Reader<T> =>
  element =>
    read(onlyChild(name, element))

/** An element that holds these attributes and one element of this name. */
export const attributesAndChild =
  <Described extends Values, T>(values: Described, name: string, read: Reader<T>): Reader<Texts<Described> & { child: T }> =>
  element => {
    const own = attributesOf(element, values)
    return { ...own, child: read(onlyChild(name, element, Object.keys(values))) }
  }

/** An element that holds one or more elements of this name. */
export const children =
  <T>(name: string, read: Reader<T>): Reader<T[]> =>
  element =>
    childrenNamed(name, element).map(read)

/** An element that holds these attributes and one or more elements of this name. */
export const attributesAndChildren =
  <Described extends Values, T>(values: Described, name: string, read: Reader<T>): Reader<Texts<Described> & { children: T[] }> =>
  element => ({ ...attributesOf(element, values), children: childrenNamed(name, element, Object.keys(values)).map(read) })

/** Like `attributesAndChildren`, but the element may be empty. */
export const attributesAndAnyChildren =
  <Described extends Values, T>(values: Described, name: string, read: Reader<T>): Reader<Texts<Described> & { children: T[] }> =>
  element =>
    element.children.length ? attributesAndChildren(values, name, read)(element) : { ...attributes(values)(element), children: [] }

/** An element that holds one element of each of these names, in this order. Also reads a document of several operations. */
export const elements =
  <Read extends object>(readers: { [Name in keyof Read]: Reader<Read[Name]> }): Reader<Read> =>
  element => {
    refuseOtherAttributes(element)
    const wanted = Object.entries<Reader<unknown>>(readers)
    const found = childrenOf(element)
    const refusal = () => new Refusal(`${element.localName} is to hold ${Object.keys(readers).join(', ')}`)
    if (found.length !== wanted.length) throw refusal()
    const entries = wanted.map(([name, read], index) => {
      const inner = found[index]
      if (inner?.localName !== name) throw refusal()
      return [name, read(inner)]
    })
    return Object.fromEntries(entries)
  }

function onlyChild(name: string, element: Element, attributeNames?: readonly string[]): Element {
  const [only, ...others] = childrenNamed(name, element, attributeNames)
  if (others.length) throw new Refusal(`${element.localName} may hold one ${name} only`)
  return only
}

function childrenNamed(name: string, element: Element, attributeNames?: readonly string[]): [Element, ...Element[]] {
  refuseOtherAttributes(element, attributeNames)
  const [first, ...others] = childrenOf(element)
  if (!first) throw new Refusal(`${element.localName} holds no ${name}`)
  const stranger = [first, ...others].find(({ localName }) => localName !== name)
  if (stranger) throw new Refusal(`${element.localName} may hold no ${stranger.localName}`)
  return [first, ...others]
}

/** Returns the child elements; only white space may separate them. */
export function childrenOf(element: Element, namespace = element.namespaceURI): Element[] {
  const foreign = element.children.find(({ namespaceURI }) => namespaceURI !== namespace)
  if (foreign) throw new Refusal(`${foreign.localName} stands in a wrong namespace`)
  if (element.childNodes.some(node => node instanceof Text && node.data.trim()))
    throw new Refusal(`${element.localName} may hold no text of its own`)
  return element.children
}

function attributesOf<Described extends Values>(element: Element, values: Described): Texts<Described> {
  refuseOtherAttributes(element, Object.keys(values))
  const given = Object.entries(values).filter(([name, { isOptional }]) => !isOptional || element.hasAttribute(name))
  const texts = given.map(([name, value]) => [name, checked(`${element.localName}/@${name}`, element.getAttribute(name), value)])
  return Object.fromEntries(texts)
}

function refuseOtherAttributes(element: Element, known: readonly string[] = []): void {
  const other = element.attributes.find(({ name }) => !known.includes(name))
  if (other) throw new Refusal(`${element.localName} does not know the attribute ${other.name}`)
}

function checked(what: string, found: string | null, { expected, accepts, isPadded }: Value): string {
  if (found === null) throw new Refusal(`${what} is missing`)
  const value = isPadded ? found.trim() : found
  if (!accepts(value)) throw new Refusal(`${what} is to be ${expected}`)
  return value
}
