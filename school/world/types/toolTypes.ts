/**
 * Sorts the learning tools: atlas and dictionary are flat lists, while the toolbox groups its
 * tools in named folders.
 */
export interface LearningTools {
  atlas: readonly Tool[]
  dictionary: readonly Tool[]
  toolbox: readonly { id: string; name: string; tools: readonly Tool[] }[]
}

export interface Tool {
  id: string
  name: string
  description: string
  path: string
}
