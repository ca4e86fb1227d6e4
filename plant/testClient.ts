/*
 * Signs a person in directly on the plant and returns functions that send JSON requests over HTTP
 * with his token.
 */
import { practicePassword } from './people.ts'
import type { ApiResult } from './plant.ts'
import type { StartedPlant } from './start.ts'

/** The requests of a signed-in person, for tests. */
export function signIn({ plant, url }: StartedPlant, username: string) {
  const { token } = plant.signIn(username, practicePassword)
  async function send<Result>(method: string, path: string, query: object, body?: object) {
    // Query values become text here, so a number such as 2 arrives as "2".
    const answer = await fetch(`${url}${path}?${new URLSearchParams({ ...query })}`, {
      method,
      headers: { 'X-Access-Token': token, 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
    // The HTTP status is not checked: a refusal comes back like any result, and the test looks at
    // `success` itself.
    return (await answer.json()) as ApiResult<Result>
  }
  return {
    get: <Result>(path: string, query = {}) => send<Result>('GET', path, query),
    post: (path: string, body: object) => send('POST', path, {}, body),
    put: (path: string, body: object) => send('PUT', path, {}, body),
  }
}
