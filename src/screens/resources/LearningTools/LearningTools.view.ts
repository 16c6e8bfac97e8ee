/*
 * Draws the tabs, the folder picker of the toolbox and the cards of the current tab. It works from
 * the state and actions passed in, and the controller calls it anew for every change.
 */
import { html, nothing } from 'lit-html'
import { informationPopup } from '../../../ui/dialogs/informationPopup'
import { tabs } from '../../../ui/forms/tabs'
import { type PickerEntry, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { plainMarkup } from '../../../ui/markup/markup'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { cardList, type ResourceCard } from '../../../ui/resources/resourceCard'
import type { ResourceIconName } from '../../../ui/resources/resourceIcons'
import type { Tool, ToolTab } from './LearningTools.data'

export interface ToolsPage {
  tab: ToolTab
  /** Undefined until they are loaded. */
  tools?: readonly Tool[]
  /**
   * Empty until the toolbox has been opened, and kept when another tab is chosen; the picker is
   * drawn for the toolbox alone.
   */
  folders: readonly PickerEntry[]
  folder?: PickerEntry
}

export interface ToolActions {
  chooseTab(tab: ToolTab): unknown
  chooseFolder(folder: PickerEntry): unknown
  open(tool: Tool): unknown
}

/**
 * The values must match the keys of tableOfTab, including the capital B of "ToolBox"; the labels
 * are free to differ.
 */
const toolTabs = [
  { value: 'Atlas', label: 'Atlas' },
  { value: 'Dictionary', label: 'Dictionary' },
  { value: 'ToolBox', label: 'Toolbox' },
] as const

/**
 * Undefined tools leave the content blank, while an empty array brings up the notice, so loading
 * is not mistaken for an empty tab.
 */
export const learningToolsView = ({ tab, tools, folders, folder }: ToolsPage, { chooseTab, chooseFolder, open }: ToolActions) =>
  subPage({
    title: 'Learning Tools',
    controls: [
      tabs<ToolTab>({ label: 'Learning Tools', items: toolTabs, selected: tab, choose: chooseTab }),
      tab === 'ToolBox'
        ? topicPicker({ id: 'Folder', label: 'Folder', entries: folders, selected: folder, disabled: folders.length === 0 }, chooseFolder)
        : nothing,
    ],
    content: tools && (tools.length ? cardList(tools.map(tool => toolCard(tool, tab, open))) : noTools()),
  })

const noTools = () => emptyState({ picture: emptyShelf, title: 'No tools here yet' })

const toolCard = (tool: Tool, tab: ToolTab, open: ToolActions['open']): ResourceCard => ({
  title: tool.name,
  icon: iconOf(tool, tab),
  download: tab === 'Dictionary' ? undefined : tool.download,
  open: () => open(tool),
  actions: [{ label: 'Description', icon: 'information', run: () => openLearningToolDiscription(tool, tab) }],
})

/**
 * The download state matters for dictionaries alone: state 0 gives the "Other" icon, and any other
 * state the one that the toolbox uses.
 */
function iconOf({ download }: Tool, tab: ToolTab): ResourceIconName {
  if (tab === 'Atlas') return 'images/Pdf.png'
  return tab === 'Dictionary' && download.state === 0 ? 'images/Other.png' : 'images/html_zorv.png'
}

/**
 * The description may hold markup, so it passes through plainMarkup, which keeps emphasis but
 * drops pictures and their handlers.
 */
const openLearningToolDiscription = ({ description }: Tool, tab: ToolTab) =>
  informationPopup(tab, html`<p><strong>Description : </strong>${plainMarkup(description)}</p>`)
