import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.ts'

/** The plant's time, whatever the machine's: in the browser, and in the practice plant that runs here. */
const timezoneId = (process.env.TZ = 'Asia/Shanghai')

export default defineConfig({
  testDir: './tests',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  workers: 4,
  timeout: 180_000,
  expect: { timeout: 60_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId,
    actionTimeout: 60_000,
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
