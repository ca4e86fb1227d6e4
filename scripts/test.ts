/*
 * Prepares a browser and a Chinese font, then runs the npm checks in order until one fails.
 */
import { spawnSync } from 'node:child_process'
import { needChineseFont, needChromium } from './chromium.ts'

/** Everything that must hold, the quick checks first. */
const checks = ['formatting', 'lint', 'type-check', 'test:unit', 'build', 'size', 'test:browser']

await needChromium()
await needChineseFont()
for (const check of checks) {
  console.log(`\n── ${check}`)
  const { status } = spawnSync('npm', ['run', '--silent', check], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  // A check ended by a signal has status null and counts as failed.
  if (status !== 0) process.exit(status ?? 1)
}
