import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { chromium } from '@playwright/test'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The browser that the tests use: the one named by CHROMIUM, one on the PATH, or Playwright's own. */
export function findChromium(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = names.flatMap((name) => folders.map((folder) => join(folder, name)))
  return [process.env.CHROMIUM, ...onPath, chromium.executablePath()].find(
    (file) => file && existsSync(file),
  )
}

/** Runs apt-get as soon as no other installation holds one of its locks; by itself it waits for some only. */
async function apt(...words: string[]) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' }
  for (let tries = 0; ; tries++) {
    const { stderr } = spawnSync('apt-get', words, {
      stdio: ['inherit', 'inherit', 'pipe'],
      encoding: 'utf8',
      env,
    })
    if (!stderr.includes('Could not get lock')) return console.error(stderr)
    if (!tries) console.log('Another installation is under way, waiting for it…')
    await setTimeout(2000)
  }
}

/** Debian's package, where this machine can take it. */
async function install(name: string) {
  const mayInstall = process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0
  if (!mayInstall) return
  await apt('update')
  await apt('install', '-y', name)
}

/** Gets a browser where none is found: Debian's package, else Playwright's own download. */
export async function needChromium() {
  if (findChromium()) return
  console.log('No Chromium found, installing one…')
  await install('chromium')
  if (!findChromium()) {
    execFileSync('npx', ['playwright', 'install', 'chromium'], {
      stdio: 'inherit',
      shell: process.platform === 'win32',
    })
  }
}

/** Every phone can write Chinese; a bare Linux server needs a font for it. */
export async function needChineseFont() {
  const missing = () => spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout === ''
  if (!missing()) return
  console.log('No Chinese font found, installing one…')
  await install('fonts-droid-fallback')
  if (missing()) console.log('Without a Chinese font the tests of documents will fail.')
}
