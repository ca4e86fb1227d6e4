/*
 * Checks which entries `useClassification` shows as chosen while lists arrive late, out of order
 * or not at all. The mocked `http.get` answers most lists at once but parks requests for
 * subclasses in `waiting`, so that a test decides when, and in which order, they are answered.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { emit } from '@/shell/events'
import { http, type ApiResult } from '@/shell/http'
import { newReport } from './report'
import { listSubclasses, type DictEntry } from './requests'
import { useClassification } from './useClassification'

const lists: Record<string, string[]> = {
  // Nobody can choose it.
  '': [],
  设备: ['漏', '锈', '缺'],
  电气: ['裸线', '接地'],
  消防: [],
}
/**
 * The name doubles as the id, so a request's `parentId` can look up its subclasses in `lists`.
 */
const entries = (names: string[]): DictEntry[] => names.map((name) => ({ id: name, name }))
/**
 * The timer fires after pending promise callbacks, so loads and Vue's watchers have run by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

/** Requests for subclasses wait here until a test answers them. */
let waiting: { parent: string; answer: (answer: ApiResult<DictEntry[]>) => void }[]

beforeEach(() => {
  waiting = []
  vi.spyOn(http, 'get').mockImplementation(((asked: unknown, params?: { parentId: string }) =>
    asked === listSubclasses
      ? new Promise<ApiResult<DictEntry[]>>((answer) =>
          waiting.push({ parent: params!.parentId, answer }),
        )
      : Promise.resolve({ success: true, result: entries(Object.keys(lists)) })) as typeof http.get)
})

const answer = async (request = waiting.shift()!) => {
  request.answer({ success: true, result: entries(lists[request.parent]!) })
  await settle()
}

test('a subclass never belongs to a main class chosen earlier, and keeps its place', async () => {
  const { mainClass, subclass, fields } = useClassification()
  await settle()
  expect(fields()).toMatchObject({ yhdlname: '设备', yhxlId: '0', yhxlname: '请选择' })
  await answer()
  expect(subclass.chosen.name).toBe('漏')
  subclass.choose('锈')
  mainClass.choose('电气')
  await settle()
  expect(subclass.chosen.name).toBe('请选择')
  mainClass.choose('设备')
  await settle()
  // The request for 电气 is answered last and dropped, since the parent is 设备 again.
  const [late, current] = waiting.splice(0)
  await answer(current)
  await answer(late)
  expect(subclass.chosen.name).toBe('锈')

  mainClass.choose('电气')
  await settle()
  await answer()
  // 锈 stood at place 1 under 设备, so place 1 of the new list is chosen: 接地.
  expect(subclass.chosen.name).toBe('接地')
  mainClass.choose('消防')
  await settle()
  await answer()
  expect(subclass.chosen.name).toBe('请选择')
})

test('what was chosen stays where the lists do not come again, a subclass with its class', async () => {
  const report = reactive(newReport())
  const { subclass } = useClassification(report)
  await settle()
  await answer()
  subclass.choose('锈')
  // Lets the watcher store 设备 as the main class, which the copied report needs below.
  await settle()

  vi.mocked(http.get).mockRejectedValue(new Error())
  const refreshed = reactive(newReport())
  const { fields } = useClassification(refreshed)
  Object.assign(refreshed, JSON.parse(JSON.stringify(report)))
  await settle()
  expect(fields()).toMatchObject({ zglxname: '请选择', yhdlname: '设备', yhxlname: '锈' })

  // Every list now answers 限期, but only the rectify type takes it, because the kept choices
  // outrank a list's top entry.
  vi.mocked(http.get).mockResolvedValue({ success: true, result: entries(['限期']) })
  emit('signedIn')
  await settle()
  expect(fields()).toMatchObject({ zglxname: '限期', yhdlname: '设备', yhxlname: '锈' })
})
