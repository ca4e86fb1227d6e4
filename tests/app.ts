import { test as base, type BrowserContext, type Page } from '@playwright/test'
import { startPlant, type StartedPlant } from '../plant/start.ts'
import { rememberSignIn } from './signIn.ts'

interface App {
  /** A practice plant of this test's own, with the built app in front. */
  plant: StartedPlant
  /** Opens the app as a practice person who is signed in. */
  as: (username: string, address?: string) => Promise<Page>
}

export const test = base.extend<App>({
  plant: async ({}, use) => {
    const plant = await startPlant({ dist: process.env.DIST })
    await use(plant)
    await plant.close()
  },

  baseURL: async ({ plant }, use) => use(plant.url),

  as: async ({ browser, plant, contextOptions }, use) => {
    const contexts: BrowserContext[] = []
    await use(async (username, address) => {
      const context = await browser.newContext({ ...contextOptions, baseURL: plant.url })
      contexts.push(context)
      await rememberSignIn(context, plant.url, username)
      const page = await context.newPage()
      await page.goto(address ? `/#/${address}` : '/')
      return page
    })
    await Promise.all(contexts.map((context) => context.close()))
  },
})

export { expect } from '@playwright/test'
