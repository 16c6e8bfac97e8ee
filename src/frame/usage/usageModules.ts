import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { setModuleCodes, type UsageModule } from '../../plugin/storedValues'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'

/** The modules whose use is recorded: their names at the platform, and the keys under which pages know them. */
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

/** The module of a page, by its codes at the platform. They are fetched once, and again while a page is missing among them. */
export async function getPageNameAndCode(page: UsagePage): Promise<UsageModule | undefined> {
  const known: Modules = JSON.parse(store.get('modulesObj') || '{}')
  return known[page] ?? (await fetchModules())[page]
}

async function fetchModules(): Promise<Modules> {
  const request = xml`<getModuleCodes><getModuleCode role="Teacher"/></getModuleCodes>`
  const modules = readModuleCodes(await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 0 })))
  // Until the device has taken them too, every page asks anew.
  await setModuleCodes(modules).then(
    () => store.set('modulesObj', JSON.stringify(modules)),
    error => console.warn('The device did not take the modules:', error),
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
