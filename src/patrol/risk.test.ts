/*
 * Checks which answers `loadRisk` takes as a risk point, as empty or as a failure. Each queued
 * answer serves just the one call after it, so the pairs must keep their order.
 */
import { expect, test, vi } from 'vitest'
import { http } from '@/shell/http'
import { loadRisk } from './risk'

const answers = vi.spyOn(http, 'get')

test('a refused risk point is a failure with its reason, an unknown one is empty', async () => {
  answers.mockResolvedValueOnce({ success: false, message: '系统繁忙' })
  await expect(loadRisk('R1')).rejects.toThrow('系统繁忙')
  answers.mockResolvedValueOnce({ success: true })
  // `toEqual` overlooks the `risk` key, which is there but undefined.
  expect(await loadRisk('R1')).toEqual({ controls: [] })
  answers.mockResolvedValueOnce({ success: false, result: { risk: { name: '碱泵' } } })
  expect(await loadRisk('R1')).toMatchObject({ risk: { name: '碱泵' } })
})
