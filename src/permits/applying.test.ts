/*
 * Checks two sides of handing in a permit: sending it when the lookup of the first hands gets no
 * answer, and finding out after a lost answer whether it arrived. The server is faked by spies on
 * the shared `http` object, so the steps run their real code up to the request.
 */
import { expect, it, vi } from 'vitest'
import { http } from '@/shell/http'
import { applying, isApplied } from './applying'
import type { PermitQuery } from './permitPages'
import { listApplications, listDoneTasks } from './requests'
import { applicationStatus } from './states'

it('leaves the first hands to the process where the server does not name them in time', async () => {
  vi.useFakeTimers()
  vi.spyOn(http, 'get').mockReturnValue(new Promise(() => {}))
  const post = vi.spyOn(http, 'post').mockResolvedValue({ success: true })
  const [find, send] = applying({ zypid: '7' }, 'act_biz_work_high')
  // The search is started but not awaited yet: the request never settles, and the faked clock
  // moves only when the next line advances it. Awaiting here would hang.
  const finding = find!()
  await vi.advanceTimersByTimeAsync(10_000)
  await finding
  await send!()
  expect(post.mock.lastCall![1]).toMatchObject({ assignees: '', firstGateway: true })
  vi.useRealTimers()
})

const { draft, underWay, withdrawn } = applicationStatus
const cameBack = { shituno: 'fqr' } as const

// Without `cameBack` the status decides. With it the status is the same in both cases, so the list
// of done tasks decides: ['6'] holds only another permit, ['7', '6'] holds this one.
it.each<[what: string, query: Partial<PermitQuery>, status: number, handled: string[], boolean]>([
  ['a draft that is still one', {}, draft, [], false],
  ['a withdrawn one that is still withdrawn', {}, withdrawn, [], false],
  ['one that is on its way', {}, underWay, [], true],
  // Its status has been "under way" all the time.
  ['one that came back and is still with him', cameBack, underWay, ['6'], false],
  ['one that came back and that he has handled', cameBack, underWay, ['7', '6'], true],
])('after a lost answer, %s', async (_, query, status, handled, hasArrived) => {
  // The keys are the request objects themselves, so the fake finds the list for whichever request
  // is passed to `http.get`.
  const lists = new Map<unknown, object[]>([
    [listApplications, [{ id: '7', status }]],
    [listDoneTasks, handled.map((id) => ({ id }))],
  ])
  vi.spyOn(http, 'get').mockImplementation(
    async (asked: unknown) => ({ success: true, result: lists.get(asked) }) as never,
  )
  expect(await isApplied({ zypid: '7', ...query })).toBe(hasArrived)
})
