import { restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { loadScannedLaunch } from '../../../flows/scannedLaunch/scanEntries'
import { reportOrRetry, synchronisation } from '../../../flows/sync/synchronisation'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { cancelSubjectDownload, getDownloadedSubjectDetails } from '../../../plugin/synchronisation'
import { classesOf, classOnDevice, type SchoolClass } from './DownloadSubjectData.data'
import { type ClassDownload, classesView, configuredView, downloadView, noClassesView } from './DownloadSubjectData.view'

const fullSync = synchronisation({ showPage: showClasses, beforeSync: () => store.set('previousPageName', 'DownloadSubjectData') })

/** The download in progress on this page; only its completion opens the dashboard. */
let download: ClassDownload | undefined

page('DownloadSubjectData', {
  header: { sync: fullSync.start, isReduced: true },
  ready: showClasses,
  on: { ...fullSync.on, errorLogPopUp, updateSubjectPercentage, updateOverallPercentageChart, networkDownLinkSpeed },
})

async function showClasses(): Promise<void> {
  const classes = await classesOf(store.get('UserID'))
  const due = classes.find(isDue)
  if (due) return startDownload(due)
  store.set('isClassDownloading', false)
  draw(classes.length ? classesView(classes, { setUp, launch }) : noClassesView(fullSync.start))
  if (classes.length) await launchPendingCode()
}

async function launchPendingCode(): Promise<void> {
  const code = store.get('uniqueCode')
  // A launch that has asked for a class that is not listed would come back here for ever.
  if (!code || store.get('ClassIdToDownload')) return
  const { launchQRCodeContent } = await loadScannedLaunch()
  await launchQRCodeContent(code)
}

/** Whether to download the class at once: another page requested it, or its download was interrupted. */
const isDue = (schoolClass: SchoolClass) =>
  schoolClass.id === store.get('ClassIdToDownload') ||
  (isDownloading() && schoolClass.id === store.get('classId') && classOnDevice(schoolClass) !== 'all')

const isDownloading = () => store.get('isClassDownloading') === 'true'

const setUp = (schoolClass: SchoolClass) =>
  busy(async () => {
    await requireNetwork()
    startDownload(schoolClass)
  })

function startDownload(schoolClass: SchoolClass): void {
  store.set('ClassIdToDownload', '')
  store.set('isClassDownloading', true)
  store.set('classId', schoolClass.id)
  download = { schoolClass, percent: 0, subjectPercents: new Map(), speed: '0.0 KB/s', isSlow: false }
  showDownload()
  void getDownloadedSubjectDetails(schoolClass.id)
}

const cancelDownload = () =>
  busy(async () => {
    download = undefined
    store.set('isClassDownloading', false)
    store.set('uniqueCode', '')
    await cancelSubjectDownload().catch(error => console.warn('The download could not be stopped:', error.message))
    await showClasses()
  })

function showDownload(): void {
  if (download) draw(downloadView(download, cancelDownload))
}

function updateSubjectPercentage(planId: string, percent: number): void {
  download?.subjectPercents.set(planId, percent)
  showDownload()
}

function updateOverallPercentageChart(percent: number): void {
  if (download) download.percent = percent
  showDownload()
  if (percent >= 100) completeDownload()
}

function networkDownLinkSpeed(speed: string, kilobitsPerSecond: number): void {
  if (download) Object.assign(download, { speed, isSlow: kilobitsPerSecond < 1 })
  showDownload()
}

function completeDownload(): void {
  store.set('isClassDownloading', false)
  if (!download) return
  const { schoolClass } = download
  download = undefined
  draw(configuredView(schoolClass))
  setTimeout(() => launch(schoolClass), 1000)
}

function launch({ id, name, type, sectionId, sectionName }: SchoolClass): Promise<void> {
  // Must come first. Otherwise the dashboard would do it, and replace the class stored here by the earlier one.
  restoreChosenCourse()
  store.set('ClassId', id)
  store.set('ClassName', name)
  store.set('classType', type)
  store.set('ClassSectionId', sectionId)
  store.set('ClassSectionName', sectionName)
  return redirect('DashboardNew')
}

/** The device may report an error before the classes are loaded; the store then says which class failed. */
function errorLogPopUp(message: string, log: string): void {
  const retry = () => getDownloadedSubjectDetails(store.get('classId'))
  // The subjects that have come can be used without the others.
  const hasAnySubject = [...(download?.subjectPercents.values() ?? [])].includes(100)
  if (isDownloading()) void reportOrRetry({ message, log, retry, cancel: cancelDownload }, hasAnySubject)
  else fullSync.on.errorLogPopUp(message, log)
}
