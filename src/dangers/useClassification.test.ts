import { beforeEach, expect, test, vi } from 'vitest'
import { http, type ApiResult } from '@/shell/http'
import { listSubclasses, type DictEntry } from './requests'
import { useClassification } from './useClassification'

const lists: Record<string, string[]> = {
  设备: ['漏', '锈', '缺'],
  电气: ['裸线', '接地'],
  消防: [],
}
const entries = (names: string[]): DictEntry[] => names.map((name) => ({ id: name, name }))
const settle = () => new Promise((resolve) => setTimeout(resolve))

/** Requests for subclasses wait here until a test answers them. */
let waiting: { parent: string; answer: (answer?: ApiResult<DictEntry[]>) => void }[]

beforeEach(() => {
  waiting = []
  vi.spyOn(http, 'get').mockImplementation(((asked: unknown, params?: { parentId: string }) => {
    if (asked !== listSubclasses)
      return Promise.resolve({ success: true, result: entries(Object.keys(lists)) })
    return new Promise((resolve, reject) =>
      waiting.push({
        parent: params!.parentId,
        answer: (answer) =>
          answer ? resolve(answer as ApiResult<never>) : reject(new Error('no answer')),
      }),
    )
  }) as typeof http.get)
})

const answer = async (request = waiting.shift()!) => {
  request.answer({ success: true, result: entries(lists[request.parent]!) })
  await settle()
}

test('the first entries are the choice until another is made', async () => {
  const { mainClass, subclass } = useClassification()
  expect(mainClass.chosen).toEqual({ id: '', name: '' })
  await settle()
  await answer()
  expect([mainClass.chosen.name, subclass.chosen.name]).toEqual(['设备', '漏'])
})

test('a subclass never belongs to a main class chosen earlier', async () => {
  const { mainClass, subclass, chooseMainClass } = useClassification()
  await settle()
  await answer()
  subclass.choose('缺')
  chooseMainClass('电气')
  expect(subclass.chosen.name).toBe('')
  chooseMainClass('设备')
  const [late, current] = waiting.splice(0)
  await answer(current)
  await answer(late)
  expect([mainClass.chosen.name, subclass.chosen.name]).toEqual(['设备', '缺'])

  chooseMainClass('电气')
  await answer()
  expect(subclass.chosen.name).toBe('裸线')
  chooseMainClass('消防')
  await answer()
  expect(subclass.chosen.name).toBe('')
})

test('a dictionary that did not arrive is asked for once more, and waited for', async () => {
  const { subclass, load, fields } = useClassification()
  await settle()
  waiting.shift()!.answer()
  await settle()
  expect(fields()).toMatchObject({ yhdlname: '设备', yhxlId: '', yhxlname: '' })
  void load()
  const complete = load()
  await settle()
  expect(waiting).toHaveLength(1)
  await answer()
  await complete
  expect(subclass.chosen.name).toBe('漏')
})
