import { chromium, devices, type Page } from '@playwright/test'
import { startPlant } from '../plant/start.ts'
import { rememberSignIn } from '../tests/steps.ts'
import { findChromium } from './chromium.ts'

/** What the first pages and the heaviest form bring over the wire, measured in the browser. */
const plant = await startPlant({ dist: process.env.DIST })
const browser = await chromium.launch({ executablePath: findChromium() })

async function newPage(username?: string) {
  const context = await browser.newContext({ ...devices['Pixel 7'] })
  if (username) await rememberSignIn(context, plant.url, username)
  return context.newPage()
}

/** Counts what is asked for from now on, until `words` stand on the screen and the network is silent. */
async function measure(name: string, limit: number, page: Page, address: string, words: string) {
  const network = await page.context().newCDPSession(page)
  const asked = new Set<string>()
  let bytes = 0
  network.on('Network.requestWillBeSent', ({ requestId }) => asked.add(requestId))
  network.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (asked.has(requestId)) bytes += encodedDataLength
  })
  await network.send('Network.enable')
  await page.goto(plant.url + address, { waitUntil: 'networkidle' })
  await page.getByText(words, { exact: true }).first().waitFor({ timeout: 60_000 })
  await network.detach()
  const size = bytes / 1024
  if (size > limit) process.exitCode = 1
  console.log(`${name}: ${size.toFixed(1)} KB over the wire, at most ${limit} KB`)
}

await measure('sign-in page', 65, await newPage(), '/', '登录')
const page = await newPage('zhangwei')
// While the user looks at the home tab, it fetches what most pages need: that is counted to neither.
// What it fetches later would hide what a form costs.
await page.clock.install()
await page.clock.pauseAt(Date.now() + 1000)
await measure('home tab', 85, page, '/', '常用服务')
const fetchedAhead = page.waitForResponse(/DateWheels.*js/)
await page.clock.runFor(1500)
await fetchedAhead
await measure('form of a permit', 28, page, '/#/pages/tavix/zypdbdhfqr', '提交申请')

await browser.close()
await plant.close()
