import type { Services } from '../../plugin/services'
import { closeApp, goBack, openScreen, returnToScreen } from '../shell/screens'

export const App: Services['App'] = {
  open: async ([page, direction]) => (direction === 'return' ? returnToScreen(page) : openScreen(page)),
  back: async () => goBack(),
  exit: async () => closeApp(),
}
