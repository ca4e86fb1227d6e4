import { chromium, type BrowserContext } from '@playwright/test'
import { startPlant } from '../plant/start.ts'
import { rememberSignIn } from '../tests/steps.ts'
import { findChromium } from './chromium.ts'

/** What a first visit brings over the wire, measured in the browser against these limits. */
const plant = await startPlant({ dist: process.env.DIST })
const browser = await chromium.launch({ executablePath: findChromium() })
let failed = false

async function measure(
  name: string,
  limit: number,
  prepare?: (context: BrowserContext) => Promise<void>,
) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  await prepare?.(context)
  const page = await context.newPage()
  const network = await context.newCDPSession(page)
  let bytes = 0
  await network.send('Network.enable')
  network.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength))
  await page.goto(plant.url, { waitUntil: 'networkidle' })
  const size = bytes / 1024
  failed ||= size > limit
  console.log(`${name}: ${size.toFixed(1)} KB over the wire, at most ${limit} KB`)
  await context.close()
}

await measure('sign-in page', 100)
await measure('home tab', 160, (context) => rememberSignIn(context, plant.url, 'zhangwei'))

await browser.close()
await plant.close()
process.exitCode = failed ? 1 : 0
