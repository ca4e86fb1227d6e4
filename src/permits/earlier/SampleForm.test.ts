import { expect, it, vi } from 'vitest'
import { createApp, h, type SetupContext } from 'vue'
import { http } from '@/shell/http'
import { back } from '@/shell/navigation'
import type { Request } from '@/shell/request'
import { createPermit } from '../usePermit'
import SampleForm from './SampleForm.vue'
import { sampleForms } from './sampleForms'
import './SampleReport.vue' // loaded before the clock runs

/**
 * Hoisted because vi.mock factories are moved above the imports and may need this object before an
 * ordinary constant would exist.
 */
const page = vi.hoisted(() => ({
  name: 'sampleAtHeight',
  query: { xjresult: '2' },
  isTop: { value: true },
  confirmLeave() {},
  isLeft: () => false,
  outlive: (work: Promise<unknown>) => work,
}))
vi.mock('@/shell/navigation', () => ({
  titleKey: Symbol('title'),
  usePage: () => page,
  back: vi.fn(),
  open: vi.fn(),
}))
vi.mock('@/shell/store', () => ({ store: { userid: '1001' } }))
// The other exports stay real; only the object that sends requests is replaced.
vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn(), post: vi.fn().mockResolvedValue({ success: true }) },
}))
vi.mock('@/ui/PhotoSlots.vue', () => ({
  default: {
    emits: ['update:modelValue'],
    setup(_: object, { emit, expose }: SetupContext) {
      // The check puts a photo into the model, which is where "temp/a.jpg" in the expected body
      // comes from.
      expose({ check: () => emit('update:modelValue', ['temp/a.jpg']) })
      return () => h('i')
    },
  },
}))

/**
 * One entry for each list, so the ids and names in the body can be told apart. A path that isn't
 * listed gets an empty result.
 */
const dictionaries: Record<string, object[]> = {
  '/dp/dpDangerDictRectifyType/getAll': [{ id: '2', name: '限期整改' }],
  '/dp/dpDangerDictClass/getMainClass': [{ id: '3', name: '设备' }],
  '/dp/dpDangerDictClass/getSubClass': [{ id: '31', name: '梯台' }],
}

async function submitted(reports: boolean) {
  vi.mocked(http.get).mockImplementation((async ({ path }: Request) => ({
    success: true,
    result: dictionaries[path] ?? [],
  })) as typeof http.get)
  const place = document.createElement('div')
  const setup = () => {
    const { record } = createPermit(sampleForms.sampleAtHeight!, {})
    record.value = { type: 0 }
    return () => h(SampleForm, { reports })
  }
  createApp({ setup }).mount(place)
  const shown = () => [...place.querySelectorAll('textarea')].map(({ value }) => value)
  // "梯台" comes from the last of the three lists, so a reporting form is clicked only after that
  // has been filled in. Without a report there is nothing to wait for.
  await vi.waitUntil(() => !reports || shown().includes('梯台'), 20_000)
  place.querySelector<HTMLElement>('.submit')!.click()
  await vi.waitUntil(() => vi.mocked(back).mock.calls.length, 20_000)
  expect(vi.mocked(back).mock.lastCall).toEqual([{ fxczid: '0', fxczres: reports ? 2 : 0 }])
  // Without this the next run would find the call of this one and stop waiting at once.
  vi.mocked(back).mockClear()
  // The posts are not cleared between runs, so the run without a report has to come first and
  // leave none behind.
  const sent = vi.mocked(http.post).mock.calls as unknown as [Request, object][]
  return sent.map(([{ path }, body]) => [path, body])
}

it('sends nothing, unless it is told to report a danger', async () => {
  expect(await submitted(false)).toEqual([])
  const body = {
    userId: '1001',
    zyddinfo: '',
    sqdwname: '',
    sqdwnameid: '',
    fengxianid: '333',
    fxczid: '0',
    fxczreason: '',
    zylbindex: 2,
    zylbvalue: '三级登高作业',
    yhstimgaa: 'temp/a.jpg',
    yhstimgbb: '',
    yhstimgcc: '',
    zynrinfo: '',
    wxbsId: '',
    wxbsname: '',
    zglxId: '2',
    zglxname: '限期整改',
    yhdlId: '3',
    yhdlname: '设备',
    yhxlId: '31',
    yhxlname: '梯台',
    zgqxdate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    zgyqinfo: '',
    sqrnameid: '',
    zyrnameid: '',
  }
  // Guards the expectation itself: a key dropped from the body above would show here.
  expect(Object.keys(body)).toHaveLength(25)
  expect(await submitted(true)).toEqual([['/dp/dpDangerList/addOneLog', body]])
}, 30_000)
