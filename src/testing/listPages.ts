import { vi } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../device/services'
import { pageReady, spies } from './screen'

/** The titles of the cards that the page shows. */
export const cardTitles = () => [...document.querySelectorAll('.resource-card .title')].map(title => title.textContent)

export const cardButton = (title: string, name: string) =>
  page.getByRole('listitem').filter({ hasText: title }).getByRole('button', { name, exact: true })

export const picker = (name: string) => page.getByRole('combobox', { name, exact: true })

/** Picks an entry by its text and waits until the page is ready again. */
export async function pick(name: string, entry: string): Promise<void> {
  await picker(name).selectOptions(entry)
  await pageReady()
}

/** The text of every picker's shown entry. */
export const pickedEntries = () => [...document.querySelectorAll('select')].map(select => select.selectedOptions[0]?.text ?? '')

/** Takes the network away until the next `resetDevice`. */
export const goOffline = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)

/** Answers the next call of a method with this text in place of the school's JSON. Other requests go on to the school. */
export const answerWith = (method: string, text: string) =>
  answerNextRequest(`:${method}>`, `<Result><StatusCode>S001</StatusCode><ResponseData>${text}</ResponseData></Result>`)

/** Answers the next request that contains the text. Other requests go on to the school. */
export function answerNextRequest(containing: string, response: string): void {
  spies.send.mockImplementationOnce(async (...request) => {
    const [[, , , envelope]] = request
    if (envelope.includes(containing)) return { responseCode: 200, response }
    const reply = services.WS1.WS1(...request)
    answerNextRequest(containing, response)
    return reply
  })
}
