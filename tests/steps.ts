import {
  expect,
  type BrowserContext,
  type FileChooser,
  type Locator,
  type Page,
} from '@playwright/test'

/** Signs a practice person in and leaves the sign-in where the app looks for it. */
export async function rememberSignIn(context: BrowserContext, server: string, username: string) {
  const answer = await context.request.post(`${server}/sys/login`, {
    data: { username, password: '123456' },
  })
  const { result } = (await answer.json()) as { result: { token: string; userInfo: object } }
  await context.addInitScript(({ token, userInfo }) => {
    if (sessionStorage.getItem('signed in')) return
    sessionStorage.setItem('signed in', 'once')
    localStorage.setItem('ACCESS_TOKEN', JSON.stringify(token))
    localStorage.setItem('USER_INFO', JSON.stringify(userInfo))
  }, result)
}

export async function signIn(page: Page, username: string, password = '123456') {
  await page.getByLabel('账号').fill(username)
  await page.getByLabel('密码:').fill(password)
  await page.getByRole('button', { name: '登录' }).click()
}

/** The server forgets the sign-in while the app goes on. */
export function expire(page: Page) {
  return page.evaluate(() => {
    const token = JSON.parse(localStorage.getItem('ACCESS_TOKEN')!) as string
    return fetch('/sys/logout', { method: 'POST', headers: { 'X-Access-Token': token } })
  })
}

/** Waits until the words of a form would outlive a refresh. */
export const kept = (page: Page, words: string) =>
  page.waitForFunction((text) => JSON.stringify(history.state).includes(text), words)

/** Answers the question about what was changed since a try that arrived, where it names these words. */
export async function settleChanges(page: Page, words: string, answer: string) {
  const question = page.getByRole('alertdialog')
  await expect(question).toContainText(words)
  await question.getByRole('button', { name: answer }).click()
}

/** Taps a button that asks for a picture, and gives it one. */
export async function choosePicture(
  page: Page,
  button: string,
  picture: Parameters<FileChooser['setFiles']>[0],
) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: button }).click()
  await (await chooser).setFiles(picture)
}

const photo = {
  name: '现场 +(1).png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

/** Fills a photo place of a form. */
export const takePhoto = (page: Page, place: string) => choosePicture(page, `${place}：拍照`, photo)

/** Draws a line on the signature pad that is open, and saves it. */
export async function drawSignature(page: Page) {
  const paper = page.getByLabel('签名区域')
  await paper.hover({ position: { x: 60, y: 60 } })
  await page.mouse.down()
  await paper.hover({ position: { x: 180, y: 140 } })
  await page.mouse.up()
  await page.getByRole('button', { name: '保存' }).click()
}

/**
 * Where `target` stands, as soon as a finger there hits it: what has just come takes no taps for a moment. A
 * locator's own taps wait for that by themselves, those at a point of the screen don't.
 */
export async function tappable(target: Locator) {
  // Left to itself, each try that misses would scroll the page to another place.
  await target.click({ trial: true, scroll: 'none' })
  return (await target.boundingBox())!
}

/** From now on time passes only where a test lets it: no slow machine comes between two taps. */
export const stopTime = async (page: Page) =>
  page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000))

type Touch = (
  type: 'touchStart' | 'touchMove' | 'touchEnd',
  ...fingers: { x: number; y: number; id?: number }[]
) => Promise<unknown>

/** Real fingers on the screen: what they move is the browser's own scrolling. */
export async function fingersOn(page: Page): Promise<Touch> {
  const browser = await page.context().newCDPSession(page)
  return (type, ...touchPoints) => browser.send('Input.dispatchTouchEvent', { type, touchPoints })
}

/** Draws a finger over the page. */
export async function swipe(
  page: Page,
  from: { x: number; y: number },
  by: { x?: number; y?: number },
) {
  const touch = await fingersOn(page)
  await touch('touchStart', from)
  for (let part = 0.1; part <= 1; part += 0.1)
    await touch('touchMove', {
      x: from.x + part * (by.x ?? 0),
      y: from.y + part * (by.y ?? 0),
    })
  await touch('touchEnd')
}

/** All that a page posts from now on, by the last part of the path. */
export function posts(page: Page) {
  const bodies: Record<string, unknown> = {}
  page.on('request', (request) => {
    if (request.method() !== 'POST') return
    bodies[request.url().split('/').at(-1)!] = request.postDataJSON()
  })
  return bodies
}

/** What a page asks for from now on, in order: all that follows on `path` in the address. */
export function questions(page: Page, path: string) {
  const asked: string[] = []
  page.on('request', (request) => {
    const [, question] = request.url().split(path)
    if (question) asked.push(decodeURIComponent(question).replaceAll('+', ' '))
  })
  return asked
}

/** Keeps requests from the server until the function that it gives is called. */
export async function holdBack(page: Page, address: string | RegExp) {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(address, async (route) => {
    await released
    await route.continue()
  })
  return release
}

/** Signs a form and sends it before the signature has arrived; gives what is posted to `path`. */
export async function sendWithSlowSignature(page: Page, what: string, path: string) {
  const arrive = await holdBack(page, '**/sys/common/upload')
  await page.getByRole('button', { name: `${what}人签字：点此签名` }).click()
  await drawSignature(page)
  const sent = page.waitForRequest(`**${path}`)
  // The page takes no taps while a picture arrives in sight.
  await expect(page.locator('.picture:empty')).toHaveCount(0)
  await page.getByRole('button', { name: `提交${what}数据` }).click()
  arrive()
  return (await sent).postDataJSON() as unknown
}

/** Changes what the server answers with on its way to the page. */
export const changeAnswers = <Result>(
  page: Page,
  address: string,
  change: (result: Result) => Result,
) =>
  page.route(address, async (route) => {
    const response = await route.fetch()
    const json = (await response.json()) as { result: Result }
    await route.fulfill({ response, json: { ...json, result: change(json.result) } })
  })

/**
 * A gateway gives up on the next request to `path`. The server has done it all the same, unless `arrives` is
 * false. Gives all requests that are sent.
 */
export async function loseAnswer(page: Page, path: string, { arrives = true } = {}) {
  const sent: unknown[] = []
  await page.route(`**${path}`, async (route) => {
    sent.push(route.request().postDataJSON())
    if (sent.length > 1) return route.continue()
    if (arrives) await route.fetch()
    await route.fulfill({ status: 504, body: '<html>Gateway Time-out</html>' })
  })
  return sent
}

/** Answers in the server's place; what others call the result, exams call data. */
export const answerWith = (page: Page, address: string | RegExp, result: unknown) =>
  page.route(address, (route) => route.fulfill({ json: { success: true, result, data: result } }))

/** The server has every stored picture that a record names. */
export const showPictures = (page: Page) =>
  page.route('**/sys/common/static/**', (route) =>
    route.fulfill({
      contentType: 'image/svg+xml',
      body: '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" />',
    }),
  )

/** A record in which every field holds its own name: the screen then tells where each of them went. */
export const nameEach = (fields: string) =>
  Object.fromEntries(fields.split(' ').map((field) => [field, field]))
