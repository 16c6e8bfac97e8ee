import { startTestDevice } from './device'

// Many constants are made of the settings when a module loads, so these come first.
startTestDevice()
