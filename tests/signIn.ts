import type { BrowserContext } from '@playwright/test'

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
