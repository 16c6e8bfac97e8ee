import type { PageAddress } from '../../base/pages'

let address: PageAddress = 'splash'

/** Sets which page this document shows. Called once, before the page's module runs. */
export function setCurrentAddress(opened: PageAddress): void {
  address = opened
}

/** The page that shows, with its input as a query. */
export const currentAddress = () => address

/** The name of the page that shows, and the input that it was opened with. */
export function currentPage() {
  const [name = '', query] = address.split('?')
  return { name, input: Object.fromEntries(new URLSearchParams(query)) }
}
