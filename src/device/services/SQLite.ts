import type { Services } from '../../plugin/services'

export const SQLite: Services['SQLite'] = {
  transaction: async () => undefined,
}
