import type { Services } from '../../plugin/services'
import { closeApp, goBack, openScreen, rewindBackStack } from '../shell/screens'

export const App: Services['App'] = {
  open: async ([page]) => openScreen(page),
  back: async () => goBack(),
  rewind: async pages => rewindBackStack(pages),
  exit: async () => closeApp(),
}
