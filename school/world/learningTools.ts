/*
 * Builds a fixed catalogue of learning aids in three groups: an atlas, a dictionary and a toolbox
 * whose tools sit one level deeper, under subjects. Entries are written without ids; one helper
 * numbers them from a parent prefix when the module loads.
 */
import type { LearningTools, Tool } from './types/toolTypes'

/**
 * The id is the prefix followed by the place counted from 1, so '600' gives '6001' and '6002'.
 * Inserting or reordering entries therefore changes the ids of those behind; append to keep them
 * stable.
 */
const tools = (parent: string, ...about: readonly Omit<Tool, 'id'>[]): Tool[] =>
  about.map((tool, index) => ({ ...tool, id: `${parent}${index + 1}` }))

/**
 * Prefixes must differ between groups, as nothing here checks for equal ids. The toolbox subjects
 * have ids of their own, and their tools get a longer prefix: '6210' under subject '621' gives
 * '62101' and '62102'.
 */
export const learningTools: LearningTools = {
  atlas: tools(
    '600',
    { name: 'Rivers of India', description: 'From the Indus to the Kaveri.', path: 'Atlas/Rivers/rivers.pdf' },
    { name: "The World's Climates", description: 'Where it rains, and when.', path: 'Atlas/Climates/climates.pdf' },
  ),
  dictionary: tools(
    '610',
    { name: 'English Dictionary', description: 'Words with their pronunciation.', path: 'https://demo.school/dictionary/english.html' },
    { name: 'हिन्दी शब्दकोश', description: 'शब्द और उनके अर्थ', path: 'https://demo.school/dictionary/hindi.html' },
  ),
  toolbox: [
    {
      id: '621',
      name: 'Mathematics',
      tools: tools(
        '6210',
        { name: 'Number line', description: 'Walk to the left and to the right.', path: 'ToolBox/NumberLine/index.html' },
        { name: 'Fraction wall', description: 'Which bricks are as long as a half?', path: 'ToolBox/FractionWall/index.html' },
      ),
    },
    {
      id: '622',
      name: 'Science',
      tools: tools('6220', { name: 'Pendulum', description: 'Change the length and the weight.', path: 'ToolBox/Pendulum/index.html' }),
    },
  ],
}
