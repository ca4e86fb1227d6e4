/*
 * Drives the built app through what a person does with his own account: profile and picture,
 * password, signing out, the remembered sign-in and the code scanner. Tests start from a page that
 * is signed in already, from the bare sign-in form where that matters, or from a browser of their
 * own where a camera is needed. Results are checked on the screen and, where something is saved or
 * kept, also in the plant's records or the phone's storage. Requests are intercepted before the
 * click that sends them, so that a failure or a delay hits the intended one.
 */
import { chromium, type Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.ts'
import { expect, test } from './app'
import { codeFilm, codePicture } from './codes'
import { choosePicture, expire, holdBack, rememberSignIn, showPictures, signIn } from './steps'

test('a person changes his phone number and picture', async ({ as, plant }) => {
  // This is the plant's own record and not a copy, so a save shows in it at once: me.avatar below
  // is what the server has stored.
  const me = plant.person('zhangwei')!
  const { birthday, workNo, telephone, email, post } = me
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '设置' }).click()
  await page.getByRole('button', { name: '编辑' }).click()

  const phone = page.getByLabel('手机号码')
  await expect(phone).toHaveValue(me.phone)
  // Eleven digits alone are not enough: 12345678901 is refused, while 13812345678 goes through.
  await phone.fill('12345678901')
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请输入正确的手机号')).toBeVisible()
  await phone.fill('13812345678')
  // Gathers the body of every PUT from here on. As the list is compared as a whole, a second save
  // would fail the test just as a wrong field would.
  const saves: unknown[] = []
  page.on('request', (request) => {
    if (request.method() === 'PUT') saves.push(request.postDataJSON())
  })

  // Only the first upload is cut off; the retry reaches the server. The click on the retry button
  // also waits until the failure has been shown.
  await page.route('**/sys/common/upload', (route) => route.abort(), { times: 1 })
  await choosePicture(page, '头像：从相册选择', 'public/icon-192.png')
  await page.getByRole('button', { name: '上传失败，点此重试' }).click()
  await expect(page.getByRole('button', { name: '上传失败，点此重试' })).toBeHidden()

  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '用户详情' })).toBeVisible()
  await expect(page.getByText('13812345678')).toBeVisible()
  expect(me.avatar).toMatch(/^upload\/.+\.png$/)
  // The whole record goes out, not just the two changed fields. What was not touched must come
  // back as it was, and a missing telephone goes out as an empty string.
  expect(saves).toEqual([
    {
      id: me.id,
      username: 'zhangwei',
      realname: '张伟',
      avatar: me.avatar,
      sex: 1,
      birthday,
      orgCode: plant.departmentOf(me)!.orgCode,
      workNo,
      phone: '13812345678',
      telephone: telephone ?? '',
      email,
      post,
      departIds: me.departId,
      identity: 1,
      status: 1,
    },
  ])

  // Saved again with the picture as it is, the record keeps the stored path.
  const stored = me.avatar
  await page.getByRole('button', { name: '编辑' }).click()
  await phone.fill('13812345679')
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('13812345679')).toBeVisible()
  expect(me.avatar).toBe(stored)
})

test('what nobody has entered stays unsaid, and a picture that was taken away is gone', async ({
  as,
  plant,
}) => {
  const unsaid = { sex: null, realname: '', avatar: 'upload/2026/5/a.png' }
  // Written into the plant's record before the page opens, so the form loads these values.
  // Object.assign returns that same record, which is why the check after the save can read it from
  // here.
  const me = Object.assign(plant.person('zhangwei')!, unsaid)
  const page = await as('zhangwei', 'pages/user/useredit')
  await showPictures(page)
  await page.getByRole('button', { name: '头像：放大' }).click()
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /a\.png$/)
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '头像：删除' }).click()
  await page.getByRole('button', { name: '再见' }).click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // An unset sex must stay null and not become a default that the form has picked; only the
  // picture changes, to an empty path.
  expect(me).toMatchObject({ sex: null, realname: '', avatar: '' })

  // A page that was left says what was saved since.
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByLabel('手机号码').fill('13812345678')
  // The save stays under way until arrive() is called. Going back before that puts the details on
  // screen while they are still old, so the new number can only come from a later renewal.
  const arrive = await holdBack(page, '**/sys/user/appEdit')
  await page.getByRole('button', { name: '提交' }).click()
  await page.goBack()
  arrive()
  await expect(page.getByText('13812345678')).toBeVisible()
})

test('who signs out is asked about what is still on its way', async ({ as, plant }) => {
  const page = await as('zhangwei', 'pages/user/useredit')
  await page.getByLabel('手机号码').fill('13812345678')
  const arrive = await holdBack(page, '**/sys/user/appEdit')
  await page.getByRole('button', { name: '提交' }).click()
  await page.goto('/#/pages/common/exit')
  // Staying must keep the page and the save alive: only then does the held answer lead to the
  // success message and the new number reach the record.
  await page.getByRole('alertdialog').getByRole('button', { name: '留下' }).click()
  arrive()
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(plant.person('zhangwei')!.phone).toBe('13812345678')
})

test('a typed password outlives an expired sign-in', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/mimaxiugai')
  // Without exact, the text would also match the second field, whose placeholder contains this
  // one, and Playwright refuses to act on two matches.
  const password = page.getByPlaceholder('输入新密码', { exact: true })
  await password.fill('safe-2027')
  await page.getByPlaceholder('再次输入新密码').fill('safe-2027')
  // Expires between typing and submitting, so the first submit ends at the sign-in instead of a
  // saved password. The fields must be filled when he returns, and he submits again himself.
  await expire(page)
  await page.getByRole('button', { name: '提 交' }).click()
  await signIn(page, 'zhangwei')
  await expect(password).toHaveValue('safe-2027')
  await page.getByRole('button', { name: '提 交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('a new password ends the sign-in everywhere on this phone', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/mimaxiugai')
  const submit = page.getByRole('button', { name: '提 交' })
  // The same button is pressed four times: with empty fields, with two different passwords, with a
  // request that gets lost, and at last with success. Each message must appear before the next
  // step.
  await submit.click()
  await expect(page.getByText('请输入新密码')).toBeVisible()
  await page.getByPlaceholder('输入新密码', { exact: true }).fill('safe-2027')
  await page.getByPlaceholder('再次输入新密码').fill('safe-2028')
  await submit.click()
  await expect(page.getByText('两次密码不一致，请重新输入')).toBeVisible()
  await page.getByPlaceholder('再次输入新密码').fill('safe-2027')
  // The request is aborted, so the page cannot know the outcome. It has to say so and keep the
  // entries, for the next submit sends them without typing again.
  await page.route('**/sys/user/modifyPassword*', (route) => route.abort(), { times: 1 })
  await submit.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await submit.click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByLabel('账号')).toBeVisible()
  // Nothing at all may stay in localStorage, not just the token.
  expect(await page.evaluate(() => localStorage.length)).toBe(0)
  // Given no password, signIn types the former one, which must now be turned down with a message;
  // the new one then works.
  await signIn(page, 'zhangwei')
  await expect(page.getByRole('status').filter({ hasText: '密码' })).toBeVisible()
  await signIn(page, 'zhangwei', 'safe-2027')
  await expect(page.getByText('常用服务')).toBeVisible()
  // He has not asked for it to be remembered.
  expect((await stored(page)).keys).toEqual([])
})

test('a new password ends the sign-in also for who has gone back meanwhile', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '密码修改' }).click()
  await page.getByPlaceholder('输入新密码', { exact: true }).fill('safe-2027')
  await page.getByPlaceholder('再次输入新密码').fill('safe-2027')
  // Holds the password change while he goes back and begins a report on another page. The sign-in
  // must end there too, although the page that asked for the change is gone.
  const answer = await holdBack(page, '**/sys/user/modifyPassword*')
  await page.getByRole('button', { name: '提 交' }).click()
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '随手拍' }).click()
  await page.getByLabel('隐患详情').fill('阀门渗漏')
  answer()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Polled, because the message may be seen before the token has been removed.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('ACCESS_TOKEN'))).toBeNull()
  await signIn(page, 'zhangwei', 'safe-2027')
  // What he typed before the forced sign-in has to survive it.
  await expect(page.getByLabel('隐患详情')).toHaveValue('阀门渗漏')
})

/** All that the phone keeps: keys, by whether scripts can read them out, and the rest as text. */
const stored = (page: Page) =>
  page.evaluate(async () => {
    const values: unknown[] = Object.values(localStorage)
    for (const { name } of await indexedDB.databases()) {
      const database = await new Promise<IDBDatabase>((resolve) => {
        // Opened without a version, an existing database comes in its current one and needs no
        // upgrade.
        const request = indexedDB.open(name!)
        request.onsuccess = () => resolve(request.result)
      })
      for (const store of database.objectStoreNames) {
        const request = database.transaction(store).objectStore(store).getAll()
        await new Promise((resolve) => (request.onsuccess = resolve))
        values.push(...(request.result as unknown[]))
      }
    }
    const keys = values.filter((value) => value instanceof CryptoKey)
    const decoder = new TextDecoder()
    const texts = values.map((value) => {
      // Object() turns null and plain values into something that can be taken apart without
      // throwing. Bytes under data are decoded, so that a password stored as plain bytes would
      // show up in the text.
      const { data } = Object(value) as { data?: ArrayBuffer }
      return data ? decoder.decode(data) : String(value)
    })
    // The keys themselves stay in the page; only their flags come back. A result of [false] means
    // exactly one key, which scripts can use but not export.
    return { keys: keys.map((key) => key.extractable), texts }
  })

test('signing out leaves nothing behind', async ({ page }) => {
  await page.goto('/')
  await page.getByText('是否保存用户名密码').click()
  // Listening starts before the sign-in and is awaited after it; a socket that opened in between
  // would otherwise be missed.
  const connected = page.waitForEvent('websocket')
  await signIn(page, 'zhangwei')
  const connection = await connected
  await page.getByRole('button', { name: '个人' }).click()
  // Waits until the remembered sign-in has really been stored. Leaving earlier would prove nothing
  // about its removal.
  await expect.poll(() => stored(page)).toMatchObject({ keys: [false] })
  // Read while it still exists. It is used after signing out to show that the server refuses it
  // too, and not merely that the phone has forgotten it.
  const token = await page.evaluate(() => localStorage.getItem('ACCESS_TOKEN'))
  await page.getByRole('button', { name: '退出' }).click()
  // A phone in full screen has no other way back.
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '退出' }).click()
  await page.getByRole('button', { name: '退出 exit' }).click()
  await expect(page.getByText('退出成功')).toBeVisible()
  await expect.poll(() => connection.isClosed()).toBe(true)
  // Values are counted, not databases: an empty database that remains does not fail this.
  await expect.poll(() => stored(page)).toEqual({ keys: [], texts: [] })
  await page.getByRole('button', { name: '返回登录' }).click()

  await expect(page.getByLabel('账号')).toHaveValue('')
  await expect(page.getByLabel('密码:')).toHaveValue('')
  await expect(page.getByText('是否保存用户名密码')).not.toBeChecked()
  const answer = await page.request.get('/sys/user/queryById?id=1001', {
    headers: { 'X-Access-Token': JSON.parse(token!) as string },
  })
  expect(answer.ok()).toBe(false)

  await signIn(page, 'zhangwei')
  await expect(page.getByLabel('我的信息')).toContainText('张伟')
  // The browser's way forward leads to the page that has signed him out.
  for (const title of ['退出', '主页']) {
    // Each title is awaited before the next step forward, so both pages really get their turn:
    // first the exit page, then the home page with the new sign-in intact.
    await page.goForward()
    await expect(page).toHaveTitle(title)
  }
})

test('name and password of the last sign-in are filled in, and can be read nowhere else', async ({
  page,
}) => {
  await page.goto('/')
  await page.getByText('是否保存用户名密码').click()
  await signIn(page, 'zhangwei')
  await expect(page.getByText('常用服务')).toBeVisible()
  // Ends the sign-in without the exit page, which would also clear what is remembered.
  await page.evaluate(() => localStorage.removeItem('ACCESS_TOKEN'))
  await page.goto('/#/pages/login/login')
  // The address above differs only after the hash, which loads no new document. The reload makes
  // the app start afresh, so the fields can only be filled from storage.
  await page.reload()
  await expect(page.getByLabel('账号')).toHaveValue('zhangwei')
  await expect(page.getByLabel('密码:')).toHaveValue('123456')
  const kept = await stored(page)
  expect(kept.keys).toEqual([false])
  // The password was filled in just now, yet its plain text must not be found in any stored value.
  expect(kept.texts.join()).not.toContain('123456')

  // The box is ticked after the reload, so this click clears it, and the next sign-in has to drop
  // the remembered name.
  await page.getByText('是否保存用户名密码').click()
  await page.getByRole('button', { name: '登录' }).click()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('userName'))).toBeNull()
})

/**
 * Spaces at both ends, a slash and a question mark: trimming or careless handling as part of an
 * address would change it on the way to the patrol page.
 */
const risk = ' FX-107 储罐区/东?侧 '

test('without a camera a picture of the code starts the patrol', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '个人' }).click()
  // The reader cannot load at first. Once the route is lifted, the same picture gives a different
  // message, which shows that loading is tried again after a failure.
  await page.route('**/*.wasm', (route) => route.abort())
  await page.getByRole('button', { name: '扫码' }).click()
  await choosePicture(page, '拍照或从相册选择', 'public/icon-192.png')
  await expect(page.getByText('扫码功能加载失败，请检查网络')).toBeVisible()
  await page.unroute('**/*.wasm')
  await choosePicture(page, '拍照或从相册选择', 'public/icon-192.png')
  await expect(page.getByText('没有识别到二维码或条码')).toBeVisible()
  await choosePicture(page, '拍照或从相册选择', await codePicture(risk))
  await expect(page).toHaveURL(/pages\/tavix\/xunjianryxc/)
  // Read from the history state, where the code must stand character for character, outer spaces
  // included.
  const query = await page.evaluate(() => (history.state as { query: object }).query)
  expect(query).toMatchObject({ fengxianid: risk })
  expect(query).not.toHaveProperty('taskid')
})

test('a scanner that is slow to arrive can be left, and does not come up later', async ({ as }) => {
  const page = await as('zhangwei', 'pages/user/people')
  // The promise runs its callback at once, so arrive is the real resolver before any route can
  // wait for it.
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  await page.route(/CodeScanner.*js/, async (route) => {
    await arrived
    await route.continue()
  })
  const scan = page.getByRole('button', { name: '扫码' })
  await scan.click()
  // Closed while the script is still held, then asked for again. When the script arrives, only the
  // second request may open a scanner: two dialogs would mean that the abandoned one came up as
  // well.
  await page.getByRole('button', { name: '关闭' }).click()
  await scan.click()
  arrive()
  const scanner = page.getByRole('dialog', { name: '扫码' })
  await expect(scanner).toHaveCount(1)
  await scanner.getByRole('button', { name: '关闭' }).click()
  await expect(scanner).toHaveCount(0)
})

/** Scans with a live camera that sees `film`, else a film without a code. */
async function scanLive(baseURL: string, film?: string) {
  // The camera is set by launch arguments, so the shared browser will not do. The first flag
  // answers the permission question without a prompt. Whoever calls this has to close the browser.
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [
      '--use-fake-ui-for-media-stream',
      '--use-fake-device-for-media-stream',
      ...(film ? [`--use-file-for-fake-video-capture=${film}`] : []),
    ],
  })
  const context = await browser.newContext({ baseURL })
  await rememberSignIn(context, baseURL, 'zhangwei')
  const page = await context.newPage()
  await page.goto('/#/pages/user/people')
  await page.getByRole('button', { name: '扫码' }).click()
  return { page, browser }
}

test('the live camera reads a code by itself', async ({ baseURL }, testInfo) => {
  const film = testInfo.outputPath('code.y4m')
  // The film must be complete before the browser starts, as its path is handed over at launch.
  await codeFilm(risk, film)
  const { page, browser } = await scanLive(baseURL!, film)
  // Nothing is clicked after the scanner opens; the change of page alone shows that the code was
  // read.
  await expect(page).toHaveURL(/pages\/tavix\/xunjianryxc/)
  await browser.close()
})

test('the live camera can be closed', async ({ baseURL }) => {
  const { page, browser } = await scanLive(baseURL!)
  const scanner = page.getByRole('dialog', { name: '扫码' })
  await expect(scanner.getByText('放入框内')).toBeVisible()
  await scanner.getByRole('button', { name: '关闭' }).click()
  await expect(scanner).toBeHidden()
  await browser.close()
})
