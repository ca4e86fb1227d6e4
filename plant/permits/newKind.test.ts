// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { opinion } from '../../src/permits/field.ts'
import { defineKind } from '../../src/permits/kind.ts'
import { hotWork } from '../../src/permits/kinds/hotWork.ts'
import { startPlant } from '../start.ts'
import { signIn } from '../testClient.ts'

vi.mock('../../src/permits/kinds/index.ts', async (original) => {
  const { kinds } = await original<typeof import('../../src/permits/kinds/index.ts')>()
  const digging = defineKind({
    ...hotWork,
    code: 'dt',
    name: '动土作业',
    table: 'act_biz_digging',
    form: 'diggingForm',
    report: { id: '1', refresh: '/activiti/digging' },
    fields: { ...hotWork.fields, pipeNetworkOpinion: opinion('管网部门意见') },
  })
  return { kinds: [...kinds, digging] }
})

it('a new kind of permit is at work before anybody writes practice jobs for it', async () => {
  const started = await startPlant()
  const done = await signIn(started, 'zhangwei').get<{ records: object[] }>(
    '/actBusiness/listData',
    { pageSize: '200' },
  )
  expect(done.result.records).toContainEqual(
    expect.objectContaining({ processName: '动土作业', status: 2 }),
  )
  await started.close()
})
