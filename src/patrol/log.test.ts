/*
 * Checks how `isLogged` compares a round with what the server holds. The faked `http.get` answers
 * twice per case: first with the list of made rounds, then with the log that the list names. Each
 * case lays its own fields over `held`, which matches the round as sent.
 */
import { expect, test, vi } from 'vitest'
import { http } from '@/shell/http'
import type { Request } from '@/shell/request'
import { checklist } from './checklist'
import { isLogged } from './log'
import { listTasks } from './requests'

// Only `http` is replaced; the other exports stay real, because `loadTasks` also needs `recordsOf`
// from this module.
vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn() },
}))

const controls = [71, 72, 73].map((fxgkcsid) => ({ fxgkcsid }))
/**
 * The empty second photo has no counterpart in `held.imgs`, and the two must still count as the
 * same.
 */
const sent = { words: '已通知电工', photos: ['a.jpg', '', 'c.jpg'], signature: 'sign.png' }
const held = {
  imgs: 'a.jpg,c.jpg',
  patrolInfo: '已通知电工',
  inspectorsSignature: 'sign.png',
  controlContent: [
    { fxradio: true, xjresult: 0 },
    { fxradio: true, xjresult: 2 },
    { fxradio: false, xjresult: 0 },
  ],
}

// Where a held check lacks `fxradio`, the mark of the sent one is taken, so `{}` matches the third
// check, which nobody made. In the last case the first check has the same result, 0, on both
// sides; its `false` alone makes the round differ.
test.each([
  [true, 'as it was sent', {}],
  [true, 'in other words', { controlContent: [{ xjresult: '0' }, { xjresult: '2' }, {}] }],
  [
    true,
    'in numbers',
    {
      controlContent: [
        { fxradio: 1, xjresult: 0 },
        { fxradio: 1, xjresult: 2 },
        { fxradio: 0, xjresult: 0 },
      ],
    },
  ],
  [false, 'with another photo', { imgs: 'a.jpg,b.jpg' }],
  [false, 'with other words', { patrolInfo: '' }],
  [false, 'without the signature', { inspectorsSignature: null }],
  [false, 'with another result', { controlContent: [{ xjresult: 0 }, { xjresult: 3 }] }],
  [false, 'before the last check', { controlContent: [{ fxradio: false }, { xjresult: 2 }] }],
])('a round has arrived: %s when the server holds it %s', async (arrived, _, other) => {
  // The path tells the two requests apart: the task list leads to L1, and any other request gets
  // the log.
  vi.mocked(http.get).mockImplementation((async ({ path }: Request) => ({
    success: true,
    result: path === listTasks.path ? [{ riskId: 'R1', logId: 'L1' }] : { ...held, ...other },
  })) as typeof http.get)
  expect(await isLogged('R1', checklist(controls, { 0: 0, 1: 2 }), sent)).toBe(arrived)
})
