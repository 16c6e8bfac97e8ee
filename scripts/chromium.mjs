import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

// The headless shell comes first: it runs the journeys with a third less work.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome',
  'microsoft-edge',
  'msedge',
]
const folders = [
  ...(process.env.PATH ?? '').split(delimiter),
  '/Applications/Google Chrome.app/Contents/MacOS',
  '/Applications/Chromium.app/Contents/MacOS',
  'C:\\Program Files\\Google\\Chrome\\Application',
]
const files = [...names, 'Google Chrome', 'Chromium', 'chrome.exe']

const runs = file => {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The Chromium that the tests run in: the one that CHROMIUM names, else the first on this machine. */
export const findChromium = () => process.env.CHROMIUM ?? folders.flatMap(folder => files.map(name => join(folder, name))).find(runs)

export function installChromium() {
  const isDebianRoot = process.getuid?.() === 0 && folders.some(folder => runs(join(folder, 'apt-get')))
  if (!isDebianRoot) {
    console.error('The tests need Chromium or Chrome: install it, or set CHROMIUM to its path.')
    process.exit(1)
  }
  console.info('Installing Chromium for the tests …')
  const apt = (...args) =>
    execFileSync('apt-get', ['-qq', ...args], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  apt('update')
  apt('install', '-y', 'chromium-headless-shell')
}
