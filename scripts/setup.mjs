// Makes a fresh machine ready. Runs before every command and needs nothing but Node.js.
import { execSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { findChromium, installChromium } from './chromium.mjs'

const lock = readFileSync('package-lock.json', 'utf8')
const installed = 'node_modules/.installed-lock.json'

if (!existsSync(installed) || readFileSync(installed, 'utf8') !== lock) {
  console.info('Installing the packages …')
  execSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit' })
  writeFileSync(installed, lock)
}

if (process.argv.includes('--browser') && !findChromium()) installChromium()
