/*
 * Runs the page of learning tools, whose tabs each read a table of their own. A tab change resets
 * stale downloads, loads the tools, draws them and starts a new usage record. What is on screen
 * lives in one state object, which show() replaces and redraws, and download changes from outside
 * go the same way. The toolbox adds a choice of folder that starts at all folders.
 */
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { storeServiceAndUserDetails } from '../../../flows/account/session'
import { creatorFilter, RECOMMENDED } from '../../../flows/contentLists/creatorFilter'
import { resetFilterIfFromHub } from '../../../flows/contentLists/listArrival'
import { resetStaleDownloads } from '../../../flows/resources/downloadState'
import { launchDocument } from '../../../flows/resources/launchDocument'
import { SharedResourcesClick } from '../../../flows/resources/openResource'
import type { DownloadChange } from '../../../flows/resources/resourceDetails'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { endApplicationUsageTracking, startApplicationUsageTracking } from '../../../frame/usage/usage'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import type { PickerEntry } from '../../../ui/forms/topicPicker'
import { allFolders, type Tool, type ToolTab, tableOfTab, toolboxFolders, toolsOf } from './LearningTools.data'
import { learningToolsView, type ToolActions, type ToolsPage } from './LearningTools.view'

const fullSync = synchronisation({ showPage: warnIfOfflineAfterSync })

let state: ToolsPage = { tab: 'Atlas', folders: [] }

/**
 * Both choices go through busy(), as they wait for the database before anything is drawn.
 */
const actions: ToolActions = {
  chooseTab: tab => busy(() => displayLearningTools(tab)),
  chooseFolder: folder => busy(async () => show(await onSubjectChange(folder))),
  open: openLearningTools,
}

page('LearningTools', {
  header: { sync: syncToServer },
  view: () => learningToolsView(state, actions),
  ready: arrive,
  on: { ...fullSync.on, updateActivityUI },
})

function arrive(): Promise<void> {
  // Has to come before redirectTo is overwritten below, since the reset depends on the page from
  // which the teacher came.
  resetFilterIfFromHub(creatorFilter('resources'))
  // The code that opens resources treats this page as a resource list.
  store.set('redirectTo', 'LearningResourcedata')
  store.set('isSyncClicked', '0')
  return displayLearningTools('Atlas')
}

/**
 * Fields that are not named keep their old value, so a caller must pass undefined to clear one.
 */
function show(changed: Partial<ToolsPage>): void {
  state = { ...state, ...changed }
  draw(learningToolsView(state, actions))
}

async function displayLearningTools(tab: ToolTab): Promise<void> {
  store.set('activitiesType', tab)
  // The reset comes before toolsOf, which reads the download states from the same table.
  // Dictionaries are web addresses without a download to reset.
  if (tab !== 'Dictionary') await resetStaleDownloads(tableOfTab[tab])
  show({ tab, ...(tab === 'ToolBox' ? await loadToolBox() : { tools: await toolsOf(tab) }) })
  restartUsageRecord()
}

async function loadToolBox(): Promise<Partial<ToolsPage>> {
  const folders = await toolboxFolders()
  // The folder is cleared by name, because show() would otherwise keep the one from an earlier
  // visit to the tab.
  if (folders.length === 0) return { folders, folder: undefined, tools: [] }
  return { folders: [allFolders, ...folders], ...(await onSubjectChange(allFolders)) }
}

async function onSubjectChange(folder: PickerEntry): Promise<Partial<ToolsPage>> {
  store.set('FolderID', folder.value)
  store.set('subjectClicked', folder.text)
  // For the entry "All" the folder id is undefined, which makes toolsOf drop its condition on the
  // folder. That way tools whose folder is not in the list appear too.
  return { folder, tools: await toolsOf('ToolBox', folder.text === allFolders.text ? undefined : folder.value) }
}

let usageTracking = Promise.resolve()

/** Gives each tab a usage record of its own. The steps are queued, so that quick tab changes leave only one record open. */
function restartUsageRecord(): void {
  // The catch comes last, so the stored promise recovers from a failure and the next tab can still
  // be recorded. Nobody waits for this queue, and the list appears without it.
  usageTracking = usageTracking
    .then(() => endApplicationUsageTracking())
    .then(() => startApplicationUsageTracking('learningResources.html'))
    .then(storeServiceAndUserDetails)
    .catch(error => console.warn('The use of this tab is not recorded:', error))
}

/**
 * A dictionary's path is a web address and needs the network; the other tabs open an asset of the
 * preloaded repository, found by its table and id.
 */
async function openLearningTools({ assetId, path }: Tool): Promise<void> {
  if (state.tab === 'Dictionary') {
    await requireNetwork()
    await launchDocument({ path })
  } else {
    await SharedResourcesClick({ table: tableOfTab[state.tab], assetId, path, isPreLoadedAsset: true })
  }
}

/**
 * What remains after table and assetId becomes the tool's whole new download. For example, asset 2
 * with state 2 and sizeInMb "1.250" replaces { state: 0 }. Changes for a table that is not on
 * screen are dropped, as the next visit to its tab reads the rows again.
 */
function updateActivityUI({ table, assetId, ...download }: DownloadChange): void {
  if (table === tableOfTab[state.tab]) show({ tools: state.tools?.map(tool => (tool.assetId === assetId ? { ...tool, download } : tool)) })
}

function syncToServer(): Promise<void> {
  store.set('previousPageName', 'LearningTools')
  return fullSync.start()
}

/** The list stays as it is after a synchronisation; the next tab change reads the new rows. */
async function warnIfOfflineAfterSync(hasNewData: boolean): Promise<void> {
  const needsNetwork = hasNewData && creatorFilter('lessonPlans').choice() !== RECOMMENDED
  if (needsNetwork && !(await networkCheck())) CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
}
