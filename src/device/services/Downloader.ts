import type { Services } from '../../plugin/services'

export const Downloader: Services['Downloader'] = {
  GetEncryptedLocalValues: async ([texts]) => [...texts],
}
