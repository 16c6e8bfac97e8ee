import { page } from 'vitest/browser'
import { pageReady } from './screen'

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
