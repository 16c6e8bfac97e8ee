/*
 * Follows a teacher through the resources of a subject: downloading, cancelling, filtering,
 * opening, and working without a network. Many checks look at what the browser has decoded, such
 * as the width of a video or picture, because an element can be there without its file. Order
 * matters within a test, since what is opened offline has to be downloaded first.
 */
import { expect, test } from './teacher'

test.describe('in class VII', () => {
  test.use({ classOnDevice: 'VII' })

  test('a teacher downloads a chapter and opens it offline; its usage follows with the network', async ({ teacher, page, context }) => {
    const { resources } = teacher
    const [film, picture, activity] = ['A leaf is a kitchen', 'Inside the kitchen of a leaf', 'Build a leaf']
    await resources.opensListOf('Science')
    await resources.sees([film, picture, activity])
    await teacher.button('Download chapter').tap()
    for (const title of [film, picture, activity]) await resources.hasDownloaded(title)
    await expect(teacher.button('Download chapter')).toBeHidden()

    await context.setOffline(true)
    // The reload drops what the page held in memory, so the three resources below have to come
    // from storage on the device.
    await page.reload()
    await resources.opensListOf('Science')
    // videoWidth stays 0 until the browser has read the film's metadata, so any other value shows
    // that the stored file is readable.
    await resources.opens(film, viewer => expect(viewer.locator('video')).not.toHaveJSProperty('videoWidth', 0))
    await resources.opens(picture, viewer => expect(viewer.locator('img')).not.toHaveJSProperty('naturalWidth', 0))
    await resources.opens(activity, viewer => expect(viewer.frameLocator('iframe').getByRole('heading').first()).toHaveText(activity))

    // Nothing of this chapter has been downloaded, so a tap on its worksheet has to report the
    // lack of a network.
    await resources.picks('2. Heat')
    await resources.taps('Reading a thermometer')
    await teacher.reads('No network connection please try again later')

    // The wait starts while the device is still offline, because the report may leave as soon as
    // the network is back. A request without a body has null as its postData, which counts as no
    // match.
    const usage = page.waitForRequest(request => request.postData()?.includes('<ContentUsageTimeHistorys>') ?? false)
    await context.setOffline(false)
    // The lookbehind keeps only the values of assetName. The list must hold the three opened
    // titles in the order of opening, without the worksheet that failed.
    expect((await usage).postData()?.match(/(?<=assetName=")[^"]*/g)).toEqual([film, picture, activity])
  })

  test('a teacher cancels a download, begins it again, and opens documents', async ({ teacher }) => {
    const { resources } = teacher
    const [slides, worksheet] = ['Why the spoon gets hot', 'Reading a thermometer']
    await resources.opensListOf('Science')
    await resources.picks('2. Heat')
    // A delay of 20 seconds leaves the download running when the second tap comes, and that tap
    // then cancels it.
    await teacher.meets({ fault: 'slow', operation: 'LearningResources', milliseconds: 20_000 })
    await resources.taps(worksheet)
    await expect(resources.card(worksheet)).toContainText('Downloading...')
    await resources.taps(worksheet)
    await expect(resources.card(worksheet)).toContainText('Click to download')

    await teacher.meets()
    await resources.downloads(worksheet)
    await resources.opens(worksheet, viewer => expect(viewer.locator('canvas').first()).toBeVisible())
    await resources.downloads(slides)
    await resources.opens(slides, viewer => expect(viewer.getByRole('button', { name: 'Save to this device' })).toBeVisible())
  })

  test('unusual resources open, or say why they cannot', async ({ teacher }) => {
    const { resources } = teacher
    await resources.opensListOf('Science')
    await resources.picks('3. Acids, Bases and Salts')
    await resources.taps('Salt pans by the sea')
    await teacher.reads('Error in downloading,Please sync and download.')
    await expect(resources.card('Salt pans by the sea')).toContainText('Click to download')

    // Its file lies elsewhere than those of the others, and each further download looks for it.
    await resources.downloads('Safety in the laboratory')
    await resources.downloads('Neutralisation')
    await resources.taps('Neutralisation')
    await teacher.reads('Flash is not supported in this device')
    // Looked at again after a further download, which must not have set this finished card back.
    await resources.hasDownloaded('Safety in the laboratory')

    await resources.downloads('Litmus test')
    await resources.taps('Litmus test')
    await expect(resources.viewer.frameLocator('iframe').getByRole('heading').first()).toHaveText('Litmus test')
  })

  test('a sound plays, a link opens its page, and a scene fetches its picture by itself', async ({ teacher, context }) => {
    const { resources } = teacher
    await resources.opensListOf('English')
    await resources.downloads('Poem: The Kite')
    // readyState is 0 while the browser knows nothing about the sound, so any higher value shows
    // that loading has begun.
    await resources.opens('Poem: The Kite', viewer => expect(viewer.locator('audio')).not.toHaveJSProperty('readyState', 0))

    await teacher.opensPage('DashboardNew')
    await resources.opensListOf('Social Studies')
    await expect(resources.card('The Earth on your desk').locator('img')).not.toHaveJSProperty('naturalWidth', 0)
    // The wait has to begin before the tap, or a page that opens quickly would be missed.
    const opened = context.waitForEvent('page')
    await resources.taps('Earthquakes of this week')
    await expect(await opened).toHaveURL(/earthquakes\.html/)
  })

  test('own and shared resources are fetched, and stay without a network', async ({ teacher, page, context }) => {
    const { resources } = teacher
    const own = 'Nutrition in Plants: my revision sheet'
    const link = 'Nutrition in Plants: a page for home'
    const shared = 'Nutrition in Plants: blackboard summary'
    await resources.opensListOf('Science')
    await resources.filtersBy('My Resources')
    await resources.sees([own, link])
    await resources.downloads(own)
    // The link resource is tapped without a download before it, and opens as a page of its own
    // beside the app.
    const opened = context.waitForEvent('page')
    await resources.taps(link)
    await expect((await opened).getByRole('heading')).toHaveText('Things to do at home')

    await resources.filtersBy('Shared')
    await resources.downloads(shared)
    await resources.opens(shared, viewer => expect(viewer.locator('img')).not.toHaveJSProperty('naturalWidth', 0))
    await resources.card(shared).getByRole('button', { name: 'Shared by' }).tap()
    await expect(teacher.screen.getByRole('dialog')).toContainText('आरव जोशी')
    await teacher.screen.getByRole('dialog').getByRole('button', { name: 'Close' }).tap()

    // A tap beside the open filter menu only closes it.
    await teacher.button('Filter').tap()
    // The tap goes to bare coordinates, because a locator's tap would wait until nothing covers
    // the card. With the card's corner at 16, 200 it lands at 56, 240.
    const covered = await resources.card(shared).boundingBox()
    await page.touchscreen.tap((covered?.x ?? 0) + 40, (covered?.y ?? 0) + 40)
    await expect(teacher.button('Recommended')).toBeHidden()

    await context.setOffline(true)
    await resources.filtersBy('My Resources')
    // This resource was downloaded before the network went, so its card and its file both have to
    // come from the device.
    await resources.opens(own, viewer => expect(viewer.locator('canvas').first()).toBeVisible())
  })
})

test.describe('in a pre-primary class', () => {
  test.use({ classOnDevice: 'Level 1' })

  test('a teacher picks a subject of the theme', async ({ teacher }) => {
    const { resources } = teacher
    await resources.opensListOf('Animals')
    await resources.sees(['The cow says moo', 'Match mother and calf'])
    // The same picker that offers the chapters in class VII offers the subjects of a theme here.
    await resources.picks('2. Hindi')
    await resources.sees(['बिल्ली रानी', 'बिल्ली में रंग भरो'])
    await resources.filtersBy('My Resources')
    await resources.sees(['मेरी बिल्ली: my revision sheet', 'मेरी बिल्ली: a page for home'])
  })
})
