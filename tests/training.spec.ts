/*
 * Drives the app in a browser and checks both what its pages show and what the plant's server has
 * recorded. Helpers read a film's state, count the dark dots of a drawn page, move two fingers, or
 * note what is drawn on canvases. Tests break chosen requests off through routes, then poll, since
 * playing, drawing and recording all finish some time after the tap that began them. Listeners and
 * routes are set before the step that they watch, or its first events would be missed.
 */
import { readFileSync } from 'node:fs'
import type { Page, Route } from '@playwright/test'
import { oneSheet } from '../plant/training/documents'
import { pdf } from '../plant/training/pdf'
import { expect, test } from './app'
import { fingersOn } from './steps'

/**
 * A film that waits for its first data is no longer paused but stands at 0, so playing asks for
 * both. Only plain values leave the browser, which lets callers poll this with toMatchObject.
 */
const film = (page: Page) =>
  page.locator('video').evaluate(({ paused, currentTime, volume }: HTMLVideoElement) => ({
    playing: !paused && currentTime > 0,
    currentTime,
    // One engine keeps it less exactly.
    volume: Number(volume.toFixed(2)),
  }))

/** How many dots of the drawn page are dark: without its fonts a page stays white. */
const ink = (page: Page, number: number) =>
  page.locator(`[aria-label="第${number}页"] canvas`).evaluate((canvas: HTMLCanvasElement) => {
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    let dark = 0
    // Each dot takes four bytes, and its red one is enough to tell black from white.
    for (let at = 0; at < data.length; at += 4) if (data[at]! < 128) dark++
    // Dark dots per column of the canvas: 2400 of them on a canvas 400 wide give 6, which passes
    // the tests' limit of 5.
    return dark / canvas.width
  })

/** Two fingers that move apart. */
async function spread(page: Page, from: number, to: number) {
  const touch = await fingersOn(page)
  // Both fingers keep the middle at 195, 400, and their ids, through the whole gesture: a distance
  // of 100 puts them at 350 and 450, one of 250 at 275 and 525.
  const fingers = (distance: number) => [
    { x: 195, y: 400 - distance / 2, id: 0 },
    { x: 195, y: 400 + distance / 2, id: 1 },
  ]
  await touch('touchStart', ...fingers(from))
  // A step half way, so that the gesture moves as well as ends: from 100 to 250 it stands at 175.
  await touch('touchMove', ...fingers((from + to) / 2))
  await touch('touchMove', ...fingers(to))
  await touch('touchEnd')
}

test('a film is found, plays at once and quietly, and its time counts', async ({ as, plant }) => {
  const page = await as('li_ming', 'pages/index/index')
  const faults: string[] = []
  // Gathered through the whole test and compared with an empty list only at its end.
  page.on('console', (message) => {
    if (message.text().includes('TypeError')) faults.push(message.text())
  })
  // The bodies of the study requests in the order they were sent; the last line of the test allows
  // exactly two.
  const calls: unknown[] = []
  page.on('request', (request) => {
    if (request.url().includes('/el/elDocumentStudy/')) calls.push(request.postDataJSON())
  })
  await page.getByRole('button', { name: '安全培训' }).click()
  await page.getByText('视频宣教').click()
  await expect(page.getByRole('button', { name: '受限空间,通... 20' })).toBeVisible()
  await page.getByRole('searchbox').fill('呼吸器')
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(page.getByRole('button', { name: '受限空间' })).toHaveCount(0)

  // At first the film gets no answer, and then it breaks off twice.
  let breaks = 2
  // The type is asked first, so that only requests of the player use up a break. With 2 to begin
  // with, the first two are broken off and the third goes through.
  await page.route('**/*.mp4', (route) =>
    route.request().resourceType() === 'media' && breaks-- > 0 ? route.abort() : route.continue(),
  )
  const silence = (route: Route) => route.abort()
  // The route added last is asked first, so this one hides the one above and leaves its two breaks
  // untouched. Taking it away needs the same function, hence the constant.
  await page.route('**/*.mp4', silence)
  await page.getByRole('button', { name: '正压式空气呼吸器佩戴方法' }).click()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await page.unroute('**/*.mp4', silence)
  // It may have found the film by itself before the tap.
  const retry = page.getByRole('button', { name: '重试' })
  // A click that fails is accepted only if the button has gone; if it is still there, the test
  // fails.
  await retry.click({ timeout: 5000 }).catch(() => expect(retry).toHaveCount(0))
  await expect.poll(() => film(page)).toMatchObject({ playing: true, volume: 0.3 })

  // Turned on its side it fills the upright phone, and its slider follows the finger.
  await page.getByRole('button', { name: '横屏' }).click()
  // On the turned page the slider runs downwards, so its length is the height of its box and the
  // tap below sets the time by y.
  const slider = (await page.getByLabel('播放进度').boundingBox())!
  expect(slider.height).toBeGreaterThan(300)
  await page.touchscreen.tap(slider.x + slider.width / 2, slider.y + slider.height * 0.75)
  await expect.poll(async () => (await film(page)).currentTime).toBeGreaterThan(15)

  // Where its connection breaks, it goes on from there.
  await page.locator('video').evaluate((video) => {
    // The listener must stand before the error is sent. Waiting for new data matters too: the old
    // film still has its time, and the check below would pass without any reloading.
    const again = new Promise((resolve) => video.addEventListener('loadeddata', resolve))
    video.dispatchEvent(new Event('error'))
    // Drops the event, which need not be carried out of the browser.
    return again.then(() => {})
  })
  await expect.poll(async () => (await film(page)).currentTime).toBeGreaterThan(15)

  // Beneath another page it is silent.
  await page.evaluate(() => (location.hash = '#/pages/tavix/kaoshizl'))
  await expect.poll(() => film(page)).toMatchObject({ playing: false })
  await page.goBack()
  // Names match by part unless exact, and the slider's label also begins with these two
  // characters.
  await page.getByRole('button', { name: '播放', exact: true }).click()
  await expect.poll(() => film(page)).toMatchObject({ playing: true })

  // The plant's own record, not a copy: its endTime is polled below on this same object.
  const [study] = plant.studies
  expect(study).toMatchObject({ userId: plant.person('li_ming')!.id, docId: '660' })
  // Neither the breaks nor the page laid over the film may have ended the study.
  expect(study!.endTime).toBeUndefined()
  await page.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => study!.endTime).toBeDefined()
  await expect(page.getByRole('searchbox')).toHaveValue('呼吸器')
  expect(faults).toEqual([])
  // One beginning and one end: retries, the broken connection and the way back must not start a
  // second study.
  expect(calls).toEqual([{ userId: study!.userId, docId: '660' }, { studyId: study!.id }])
})

test('study time ends with the app, however it is closed', async ({ as, plant }) => {
  const address = 'pages/tavix/pdfinfo?pdfid=663&pdfurl=training/x.pdf'
  /** The app, too, knows the study: only then can it end it. */
  const hasBegun = async (page: Page, studies: number) => {
    // The plant counts a study when the request arrives, which is before the page has its answer.
    await expect.poll(() => plant.studies.length).toBe(studies)
    // Waits until the answer, with the study's id, has had time to come in.
    await page.waitForLoadState('networkidle')
  }
  const open = async () => {
    // Counted before the page opens; afterwards the new study might already be among them.
    const studies = plant.studies.length + 1
    const page = await as('li_ming', address)
    await hasBegun(page, studies)
    return page
  }
  // Without this option the page would close without its beforeunload handlers. With it, close
  // does not wait for the end, so the next line polls.
  await (await open()).close({ runBeforeUnload: true })
  await expect.poll(() => plant.studies[0]!.endTime).toBeDefined()
  const refreshed = await open()
  await refreshed.reload()
  await expect.poll(() => plant.studies[1]!.endTime).toBeDefined()
  // The reload ended the second study and began a third, which has to be known to the app before
  // the page is left.
  await hasBegun(refreshed, 3)
  await refreshed.goto('about:blank')
  await expect.poll(() => plant.studies[2]!.endTime).toBeDefined()
})

test('documents are read with their fonts, page under page, larger between two fingers', async ({
  as,
  plant,
}) => {
  const page = await as('li_ming', 'pages/tavix/pdflist')
  // The Chinese characters get no answer at first.
  await page.route('**/*.bcmap', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '粘胶车间岗位安全操作手册' }).click()
  await expect.poll(() => ink(page, 1)).toBeGreaterThan(5)
  const last = page.getByLabel('第13页')
  await last.scrollIntoViewIfNeeded()
  await expect.poll(() => ink(page, 13)).toBeGreaterThan(5)
  // A page far from view gives up its canvas but keeps its place and label.
  await expect(page.getByLabel('第1页').locator('canvas')).toHaveCount(0)
  await expect(page.getByText('13 / 13')).toBeVisible()
  await spread(page, 100, 250)
  // From 100 to 250 the fingers enlarge by 2.5, so a page as wide as the screen, 390, becomes 975,
  // give or take half a dot.
  await expect.poll(async () => (await last.boundingBox())!.width).toBeCloseTo(390 * 2.5, 0)
  // The canvas itself must have 975 dots across: one that was only stretched would keep its former
  // number.
  await expect
    .poll(() => last.locator('canvas').evaluate((drawn: HTMLCanvasElement) => drawn.width))
    .toBe(975)
  await page.getByRole('button', { name: '返回' }).click()

  await page.getByRole('button', { name: '安全生产承诺书' }).click()
  await expect(page.getByText('此文件不能在这里查看')).toBeVisible()
  // Waited for before the tap, since the download may begin before the click returns.
  const download = page.waitForEvent('download')
  await page.getByRole('link', { name: '下载文件' }).click()
  expect((await download).suggestedFilename()).toContain('安全生产承诺书')
  // One for each document opened, also for the one that could not be shown.
  expect(plant.studies).toHaveLength(2)
})

/**
 * One call of fillText. The size is in the font's pixels and y is as passed, before any transform
 * of the canvas.
 */
interface Words {
  text: string
  color: string
  size: number
  y: number
}

interface Drawn {
  words: Words[]
  /** The widths of all pictures. */
  pictures: number[]
}

/** Takes away what phones learned after iOS 15.4, and notes all that the app draws on a canvas. */
function olderPhone() {
  // This function is sent to the browser as text, so it can use nothing from outside itself except
  // types, which are gone by then.
  const words: Words[] = []
  const pictures: number[] = []
  // The window holds these same arrays, so what is pushed later can be read from there.
  Object.assign(window, { words, pictures })
  const learned: [object, ...string[]][] = [
    [window, 'OffscreenCanvas', 'requestIdleCallback', 'scheduler', 'Iterator'],
    [CanvasRenderingContext2D.prototype, 'roundRect', 'filter', 'letterSpacing', 'reset'],
    [Path2D.prototype, 'roundRect'],
    [Array.prototype, 'toSorted', 'toReversed', 'toSpliced', 'with'],
    [ArrayBuffer.prototype, 'resizable', 'transfer', 'detached'],
    [Promise, 'withResolvers', 'try'],
    [AbortSignal, 'any', 'timeout'],
    [Set.prototype, 'union', 'difference'],
    [Map, 'groupBy'],
    [Object, 'groupBy'],
  ]
  // Reflect.deleteProperty reports a failure instead of throwing, so a name that cannot be removed
  // does not stop the rest.
  for (const [owner, ...names] of learned)
    for (const name of names) Reflect.deleteProperty(owner, name)
  // Kept before they are replaced; the new methods would otherwise call themselves.
  const { fillText, drawImage } = CanvasRenderingContext2D.prototype
  // A plain function, as an arrow would lose the canvas context in this.
  CanvasRenderingContext2D.prototype.drawImage = function (...picture: unknown[]) {
    // With five arguments, the picture, x, y, width and height, the fourth is the width as drawn.
    pictures.push(Number(picture[3]))
    drawImage.apply(this, picture as Parameters<typeof drawImage>)
  }
  CanvasRenderingContext2D.prototype.fillText = function (text, x, y, ...more) {
    // A canvas gives its font back with the size in px, whatever unit was set: "bold 24px Arial"
    // yields 24.
    const size = Number(/([\d.]+)px/.exec(this.font)![1])
    words.push({ text, color: String(this.fillStyle), size, y })
    fillText.call(this, text, x, y, ...more)
  }
}

test('slides keep what their authors drew, on older phones too', async ({ as, plant }) => {
  const page = await as('li_ming')
  await page.addInitScript(olderPhone)
  await page.goto('/#/pages/tavix/pdflist')
  // Going to an address that differs only behind the # loads nothing anew, and the script added
  // above runs only when a document loads.
  await page.reload()
  // What draws equations gets no answer at first.
  await page.route('**/mathjax-stix2*', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '危险化学品安全培训' }).click()
  const slides = page.getByRole('img', { name: /^第\d页$/ })
  await expect(slides).toHaveCount(8)
  await expect(slides.first().locator('canvas')).toBeVisible()
  const { width, height } = (await slides.first().boundingBox())!
  expect(width / height).toBeCloseTo(16 / 9, 1)
  await page.getByLabel('文件内容').press('End')
  await expect(page.getByText('8 / 8')).toBeVisible()
  await expect(slides.last().locator('canvas')).toBeVisible()
  await expect(page.getByText('无法显示')).toHaveCount(0)

  const { words, pictures } = await page.evaluate(() => {
    const { words, pictures } = window as unknown as Drawn
    return { words, pictures }
  })
  // Finds the first match only, and only text that was drawn whole in one call.
  const drawn = (text: string) => words.find((one) => one.text.trim() === text)
  // Its author has hidden a slide.
  expect(drawn('讲师备课')).toBeUndefined()
  // White on a dark shape, small figures, bullets, values of charts.
  expect(drawn('时严禁进入')).toMatchObject({ color: '#ffffff' })
  // The lowered figure of a formula: if CS is drawn at 20, the 2 must stay below 16.
  expect(drawn('2')!.size).toBeLessThan(drawn('CS')!.size * 0.8)
  for (const text of ['✓', '✗', '➢', '8.4', '未整改']) expect(drawn(text), text).toBeDefined()
  // Two lines in a row of the table that was stored too low for them.
  const [above, below] = ['分钟', '肥皂水和清水冲洗；呼吸困难时给氧'].map(drawn)
  expect(above).toBeDefined()
  // Lines further apart than the height of their letters do not run into each other: at size 18, y
  // must differ by more than 18.
  expect(Math.abs(above!.y - below!.y)).toBeGreaterThan(above!.size)
  // An equation in its line, and a TIFF picture.
  expect(pictures.slice(-2).map(Math.round)).toEqual([178, 252])
  expect(plant.studies).toHaveLength(1)
})

test('what cannot be shown here says why, and is handed out', async ({ as, plant }) => {
  // In latin1 each byte is one character, so text can be replaced and the rest of the file comes
  // back unchanged.
  const sheet = Buffer.from(oneSheet()).toString('latin1')
  // O and U take 32 bytes each, written as 64 hex digits. The entry goes into the trailer, behind
  // the table of offsets, so no object moves.
  const lock = `<</Filter/Standard/V 1/R 2/P -4/O<${'1'.repeat(64)}>/U<${'2'.repeat(64)}>>>`
  // For each path, the content to store and the reason that the page must give.
  const files = {
    'a.pdf': [sheet.replace('trailer<<', `trailer<</ID[<01><01>]/Encrypt${lock}`), '此文件有密码'],
    'b.pdf': ['<html>Gateway Time-out</html>', '此文件已损坏'],
    'c.pptx': ['PK and nothing else', '此文件已损坏'],
    'd.mp4': ['RIFF AVI LIST', '此视频不能在这里播放'],
    'sound.mp4': [readFileSync('tests/soundOnly.mp4', 'latin1'), '此视频的画面不能在这里播放'],
    'gone.pdf': ['', '服务器上没有此文件'],
    'gone.pptx': ['', '服务器上没有此文件'],
    'gone.mp4': ['', '服务器上没有此文件'],
  }
  for (const [path, [content, reason]] of Object.entries(files)) {
    // An entry without content is never stored, so the server lacks it, and below no link to
    // download may appear.
    if (content) plant.files.set(path, Buffer.from(content, 'latin1'))
    const query = path.endsWith('mp4')
      ? `videoxigua?vidid=660&vidurl=${path}`
      : `pdfinfo?pdfid=663&pdfurl=${path}`
    const page = await as('li_ming', `pages/tavix/${query}`)
    await expect(page.getByRole('alert')).toContainText(reason!)
    await expect(page.getByRole('link', { name: '下载' })).toHaveCount(content ? 1 : 0)
  }
  const page = await as('li_ming', 'pages/tavix/jiaoyupx?pdfurl=https://files.example.com/a.doc')
  await expect(page.getByText('此文件来自 files.example.com')).toBeVisible()
})

test('after an update of the app a document comes with a fresh start', async ({ as }) => {
  const page = await as('li_ming', 'pages/tavix/pdflist')
  // After an update the server no longer has the parts of the earlier app, and this 404 plays that
  // out.
  await page.route('**/assets/openPdf*', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: '进入受限空间作业安全须知' }).click()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await page.unrouteAll()
  const updated = '<script src="assets/new.js">'
  // Answers once with a start page that names another script, as a newer app would. The restart
  // after it gets the real page again.
  await page.route('/', (route) => route.fulfill({ body: updated }), { times: 1 })
  const restart = page.waitForEvent('load')
  await page.getByRole('button', { name: '重试' }).click()
  await restart
  await expect(page.getByLabel('第1页').locator('canvas')).toBeVisible()
})

test('of a long scan only the pages that are read are fetched', async ({ as, plant }) => {
  // Each page holds 8000 characters, which makes the file long enough to be fetched in parts.
  const pages = Array.from({ length: 40 }, (_, index) => ({
    title: `扫描件 ${index + 1}`,
    paragraphs: ['安全'.repeat(4000)],
  }))
  const scan = pdf(pages)
  plant.files.set('scan.pdf', scan)
  const page = await as('li_ming', 'pages/tavix/pdflist')
  // Where each part begins, as a share of the file: 0.5 is its middle.
  const parts: number[] = []
  page.on('request', async (request) => {
    // "bytes=65536-131071" yields 65536. A request without a range yields nothing, while a
    // beginning at 0 is the text "0" and does count.
    const [, begin] = /bytes=(\d+)/.exec((await request.headerValue('range')) ?? '') ?? []
    if (begin) parts.push(Number(begin) / scan.length)
  })
  await page.goto('/#/pages/tavix/pdfinfo?pdfid=663&pdfurl=scan.pdf')
  await page.reload()
  await expect.poll(() => ink(page, 1)).toBeGreaterThan(5)
  await page.getByLabel('第40页').scrollIntoViewIfNeeded()
  await expect.poll(() => ink(page, 40)).toBeGreaterThan(5)
  // Pages 1 and 40 lie at the two ends. Page 20 would begin near 0.48, so a part from between
  // means that unread pages were fetched.
  expect(parts.filter((part) => part > 0.2 && part < 0.8)).toEqual([])
})

test('the pages for other apps show the file that their address names', async ({ as, plant }) => {
  const page = await as('li_ming')
  // The full address of the first stored file with this ending. It is built on the page's own
  // address, so the page must already be at the app.
  const stored = (ending: string) => {
    const path = [...plant.files.keys()].find((one) => one.endsWith(ending))!
    return new URL(`/sys/common/static/${path}`, page.url()).href
  }
  await page.goto(`/hybrid/html/player/player.html?url=${stored('.mp4')}&imgurl=x`)
  await expect.poll(() => film(page)).toMatchObject({ playing: true })
  await page.goto(`/hybrid/html/pdf/viewer.html?file=${encodeURIComponent(stored('.pdf'))}`)
  await expect.poll(() => ink(page, 1)).toBeGreaterThan(5)
  for (const name of ['indexauto', 'indexall']) {
    await page.goto(`/hybrid/html/pptx/${name}.html?file=${stored('.pptx')}`)
    await expect(page.getByRole('img')).toHaveCount(8)
  }
  await page.goto(`/hybrid/html/video/vidview.html?url=${stored('.mp4')}`)
  await expect.poll(() => film(page)).toMatchObject({ playing: true })
  // The film fills the whole screen of the phone, with nothing around it.
  expect(await page.locator('video').boundingBox()).toEqual({ x: 0, y: 0, width: 390, height: 844 })
  // An address that is not one of a file leaves the page saying that there is no data.
  await page.goto('/hybrid/html/pptx/indexauto.html?file=javascript:alert(1)')
  await expect(page.getByText('暂无数据')).toBeVisible()
})
