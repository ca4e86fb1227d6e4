/*
 * Runs `useRecord` with a fetch that finds nothing and one that finds an empty record: both give
 * `{}`, only the first a toast.
 */
import { expect, test } from 'vitest'
import { tipState } from '@/shell/tip'
import { useRecord } from './useRecord'

test.each([
  ['nothing', undefined, {}, '暂无数据'],
  ['a record, be it an empty one', {}, {}, undefined],
])('the server has %s', async (_, found, shown, toast) => {
  Object.assign(tipState, { notice: undefined })
  const record = useRecord(async () => found)
  await new Promise((resolve) => setTimeout(resolve))
  expect(record.data).toEqual(shown)
  expect(tipState.notice?.text).toBe(toast)
})
