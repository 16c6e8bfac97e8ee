import type { Plugin } from 'vite'

export const school = (): Plugin => ({ name: 'school' })
