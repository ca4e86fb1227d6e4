import { expect, test as base, type BrowserContext, type Page } from '@playwright/test'
import type { Plant } from '../plant/plant.ts'
import { startPlant, type StartedPlant } from '../plant/start.ts'
import { rememberSignIn } from './steps'

interface App {
  /** A practice plant of this test's own, with the built app in front. */
  server: StartedPlant
  /** The people and records in it. */
  plant: Plant
  /** Opens the app as a practice person who is signed in. */
  as: (username: string, address?: string) => Promise<Page>
}

export const test = base.extend<App>({
  server: async ({}, use) => {
    const server = await startPlant({ dist: process.env.DIST })
    await use(server)
    await server.close()
  },

  plant: async ({ server }, use) => use(server.plant),

  // By its number: some machines ask a name server for "localhost" and wait seconds for it.
  baseURL: async ({ server }, use) => use(server.url.replace('localhost', '127.0.0.1')),

  as: async ({ browser, baseURL, contextOptions }, use) => {
    const contexts: BrowserContext[] = []
    /** What the page wanted to do and the server's policy for the app did not allow. */
    const blocked: string[] = []
    await use(async (username, address) => {
      const context = await browser.newContext({ ...contextOptions, baseURL })
      contexts.push(context)
      context.on('console', (message) => {
        const text = message.text()
        // The browser reports a handler in foreign HTML already while that is being cleaned.
        const cleaned = text.includes('inline event handler')
        if (text.includes('Content Security Policy') && !cleaned) blocked.push(text)
      })
      await rememberSignIn(context, baseURL!, username)
      const page = await context.newPage()
      await page.goto(address ? `/#/${address}` : '/')
      return page
    })
    // A request may still be under way: what a test does to it has ended, too.
    const pages = contexts.flatMap((context) => context.pages())
    await Promise.all(pages.map((page) => page.unrouteAll({ behavior: 'ignoreErrors' })))
    await Promise.all(contexts.map((context) => context.close()))
    expect(blocked).toEqual([])
  },
})

export { expect }
