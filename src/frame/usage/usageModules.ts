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

/**
 * Returns the platform's codes for a page's module. They are cached, and fetched again if the page is missing from the cache, or after an
 * update of the app; until the platform answers, the earlier ones go on counting.
 */
export async function getPageNameAndCode(page: UsagePage): Promise<UsageModule | undefined> {
  const known = (JSON.parse(store.get('modulesObj') || '{}') as Modules)[page]
  if (known && store.get('areModulesOutdated') !== 'true') return known
  const request = xml`<getModuleCodes><getModuleCode role="Teacher"/></getModuleCodes>`
  const reply = await sendGeneralWebServiceRequest(request, { isZipRequired: 0 })
  if (known && reply.exception) return known
  const modules = readModuleCodes(await hndlWSResp(reply))
  await storeModules(modules)
  return modules[page]
}

/** Caches them only once the device has stored them too, so that the next page retries after a failure. */
async function storeModules(modules: Record<string, UsageModule>): Promise<void> {
  try {
    await setModuleCodes(modules)
    store.set('modulesObj', JSON.stringify(modules))
    store.remove('areModulesOutdated')
  } catch (error) {
    console.warn('The module codes could not be stored:', error)
  }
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
