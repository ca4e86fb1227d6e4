import { expect, test, vi } from 'vitest'
import { http } from '@/shell/http'
import { checklist, type Marks } from './checklist'
import { isLogged } from './log'
import { listTasks, type PatrolLog } from './requests'

const controls = ['a', 'b'].map((fxgkcsid) => ({ fxgkcsid }))
const log: PatrolLog = {
  imgs: 'a.jpg,b.jpg',
  patrolInfo: '正常',
  inspectorsSignature: 'sign.png',
  controlContent: [
    { fxradio: true, xjresult: 2 },
    { fxradio: false, xjresult: 0 },
  ],
}
const findings = { photos: ['a.jpg', 'b.jpg'], words: '正常', signature: 'sign.png' }

test.each<[what: string, marks: Marks, changes: Partial<typeof findings>, there: boolean]>([
  ['this very round', { 0: 2 }, {}, true],
  ['a photo more', { 0: 2 }, { photos: ['a.jpg', 'b.jpg', 'c.jpg'] }, false],
  ['other words', { 0: 2 }, { words: '冒烟' }, false],
  ['no signature', { 0: 2 }, { signature: '' }, false],
  ['another result', { 0: 3 }, {}, false],
  ['a check more', { 0: 2, 1: 0 }, {}, false],
])('%s', async (_, marks, changes, there) => {
  vi.spyOn(http, 'get').mockImplementation((asked: unknown) => {
    const tasks = [{ riskId: 'other' }, { riskId: 'here', logId: '1' }]
    return Promise.resolve({ success: true, result: asked === listTasks ? tasks : log } as never)
  })
  const logged = isLogged('here', checklist(controls, marks), { ...findings, ...changes })
  expect(await logged).toBe(there)
})
