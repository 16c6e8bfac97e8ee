import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { setModuleCodes, type UsageModule } from '../../plugin/storedValues'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'

/** The tracked modules: platform name to page key. */
const pageOfModule = {
  'Mobile-Teacher Dashboard': 'dashboard.html',
  'Mobile-Teacher Learning Resources': 'learningResources.html',
  'Mobile-Teacher Lesson Plan': 'lessonPlan.html',
  'Mobile-Teacher Test': 'testpage.html',
  'Mobile-Teacher Manage Schedule': 'manageSchedules.html',
  'Mobile-Teacher Profile': 'editProfile.html',
  'Mobile-Teacher Reports': 'reports.html',
  'Mobile-Teacher Notifications': 'notification.html',
  'Mobile-Teacher MyBooksData': 'MyBooksData.html',
} as const

export type UsagePage = (typeof pageOfModule)[keyof typeof pageOfModule]

type Modules = Partial<Record<string, UsageModule>>

/** Returns the platform's codes for a page's module. They are cached, and fetched again if the page is missing from the cache. */
export async function getPageNameAndCode(page: UsagePage): Promise<UsageModule | undefined> {
  const known: Modules = JSON.parse(store.get('modulesObj') || '{}')
  return known[page] ?? (await fetchModules())[page]
}

async function fetchModules(): Promise<Modules> {
  const request = xml`<getModuleCodes><getModuleCode role="Teacher"/></getModuleCodes>`
  const modules = readModuleCodes(await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 0 })))
  // Cached only once the device has stored them too, so that the next page retries after a failure.
  await setModuleCodes(modules).then(
    () => store.set('modulesObj', JSON.stringify(modules)),
    error => console.warn('The module codes could not be stored:', error),
  )
  return modules
}

function readModuleCodes(content: Element): Record<string, UsageModule> {
  const elements = elementsOf(content, 'Modules')
  const modules: Record<string, UsageModule> = {}
  for (const [moduleName, page] of Object.entries(pageOfModule)) {
    const module = elements.findLast(element => attributeOf(element, 'code') === moduleName)
    const moduleId = module?.textContent.trim()
    if (module && moduleId) modules[page] = { moduleName, moduleId, parentId: attributeOf(module, 'parentId') }
  }
  return modules
}
