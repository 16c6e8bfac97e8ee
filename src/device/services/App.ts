import type { Services } from '../../plugin/services'
import { closeApp, goBack, openScreen } from '../shell/screens'

export const App: Services['App'] = {
  open: async ([page]) => openScreen(page),
  back: async () => goBack(),
  exit: async () => closeApp(),
}
