import type { BrowserContext } from '@playwright/test'
import { expect, type Teacher, test } from '../teacher'
import { expectSamePlace, watchPlaces } from './places'
import { type AppPage, type TourName, tours, ways } from './ways'

type Inspect = (teacher: Teacher, name: AppPage) => Promise<void>

const pageNames = Object.keys(ways) as AppPage[]
const tourNames = Object.keys(tours) as TourName[]
const pagesOpenedFrom = (origin: AppPage | TourName) => pageNames.filter(name => ways[name].from === origin)

/** Lists the pages that a tour or a page leads to, directly or not. */
const pagesBehind = (origin: AppPage | TourName): AppPage[] => pagesOpenedFrom(origin).flatMap(name => [name, ...pagesBehind(name)])

/** The pages that no tour reaches, because their ways form a circle. */
export const unvisitedPages = () => pageNames.filter(name => !tourNames.flatMap(pagesBehind).includes(name))

/** Declares one test for each tour. It taps its way to each page, inspects it, and checks that the back control leads to the place that was left. */
export function visitEveryPage(inspect: Inspect): void {
  for (const tour of tourNames) {
    const { home, ...options } = tours[tour]
    test.describe(() => {
      test.use(options)
      test(`tour: ${tour}`, async ({ teacher }) => {
        test.slow()
        await watchPlaces(teacher.page)
        await visitAll(teacher, pagesOpenedFrom(tour), home, inspect)
        await teacher.page.context().unrouteAll({ behavior: 'ignoreErrors' })
      })
    })
  }
}

async function visitAll(teacher: Teacher, names: readonly AppPage[], origin: AppPage | undefined, inspect: Inspect): Promise<void> {
  for (const name of names) {
    await test.step(name, () => visit(teacher, name, inspect))
    await visitAll(teacher, pagesOpenedFrom(name), name, inspect)
    if (origin && ways[name].back !== null) await test.step(`back from ${name}`, () => goBack(teacher, name, origin))
  }
}

async function visit(teacher: Teacher, name: AppPage, inspect: Inspect): Promise<void> {
  const { enter, waitsFor } = ways[name]
  const release = waitsFor && (await holdRequests(teacher.page.context(), waitsFor))
  await enter(teacher)
  await (release ? revealWaitingPage(teacher, name) : teacher.standsOn(name))
  await inspect(teacher, name)
  release?.()
}

/** A waiting page may be busy and thus inert, which would hide its content from the inspection. */
async function revealWaitingPage({ screen }: Teacher, name: AppPage): Promise<void> {
  const main = screen.locator(`html[data-page=${name}] main`)
  await expect(main.locator('h1')).toBeVisible()
  await main.evaluate(element => element.removeAttribute('inert'))
}

async function goBack(teacher: Teacher, name: AppPage, origin: AppPage): Promise<void> {
  const { back, asksBeforeLeaving, backTo = origin } = ways[name]
  await reopenIfLeft(teacher, name)
  await teacher.screen
    .getByRole('button', { name: back ?? 'Back', exact: true })
    .first()
    .tap()
  if (asksBeforeLeaving) await teacher.confirms()
  await teacher.standsOn(backTo)
  await expectSamePlace(teacher, backTo)
  if (backTo !== origin) await teacher.opensPage(origin)
}

/** Opens the page by name if the tour has ended on another one that has no way back. */
async function reopenIfLeft(teacher: Teacher, name: AppPage): Promise<void> {
  if ((await teacher.screen.locator('html').getAttribute('data-page')) !== name) await teacher.opensPage(name)
}

/** Holds back the requests whose address or body matches, until the returned function is called. */
async function holdRequests(context: BrowserContext, pattern: RegExp): Promise<() => void> {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  await context.route('**', async (route, request) => {
    if (pattern.test(`${request.url()} ${request.postData()}`)) await released
    await route.fallback()
  })
  return release
}
