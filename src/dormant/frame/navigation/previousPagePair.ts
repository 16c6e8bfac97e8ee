import type { PageName } from '../../../base/pages'
import { store } from '../../../base/store/store'
import { returnTo } from '../../../frame/navigation/navigation'

// A way back by the last two distinct pages. The pages store `previousPageName` instead.

/** Records the page as the current one, and the one before it as the previous one. */
export function PrviousPageToggler(name: PageName): void {
  if (name === store.get('CurrPage')) return
  store.set('PrevPage', store.get('CurrPage'))
  store.set('CurrPage', name)
}

export const NavigateToPreviousPage = () => returnTo(store.get('PrevPage'))
