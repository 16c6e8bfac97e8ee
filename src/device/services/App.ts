/*
 * Hands the navigation calls of the pages on to the shell's screens. The async wrappers turn a
 * plain result or a thrown error into a promise.
 */
import type { Services } from '../../plugin/services'
import { closeApp, goBack, keepPlace, openScreen, rewindBackStack } from '../shell/screens'

export const App: Services['App'] = {
  open: async ([page]) => openScreen(page),
  back: async () => goBack(),
  rewind: async pages => rewindBackStack(pages),
  keepPlace: async ([place]) => keepPlace(place),
  exit: async () => closeApp(),
}
