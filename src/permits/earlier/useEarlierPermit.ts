import type { PageTaking } from '@/pages'
import { http } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { request } from '@/shell/request'
import { noData } from '@/ui/shown'
import type { PermitKind, PermitRole } from '../kind'
import type { PermitQuery } from '../permitPages'
import { createPermit } from '../usePermit'
import { earlierForms } from './earlierForms'

const withdraw = request('/actBusiness/cancel', 'procInsId', 'id', 'reason')
const badges: Partial<Record<PermitRole, string>> = {
  zst: '总视图',
  fqr: '发起人视图',
  jhr1: '监护人视图1',
  jhr2: '监护人视图2',
}

/** A permit as the earlier forms treated it; today's pages draw it. */
export function useEarlierPermit() {
  const { name, query: asked } = usePage<PageTaking<PermitQuery>>()
  const form = earlierForms[name]!
  const { kind, page } = form
  const isBlank = Boolean(form.blank && !asked.zypid)
  // What is opened for no permit is a new one.
  const { sendsTableId } = kind.create
  const create = isBlank
    ? ({ ...page, saves: page.saves ?? '', sendsTableId } as PermitKind['create'])
    : kind.create
  const badge = page === kind.done ? (badges[asked.shituno ?? 'zst'] ?? noData) : undefined
  const bannerName = badge === noData ? '' : kind.bannerName
  const done = badge ? { ...page, badge } : kind.done
  const permit = createPermit(
    {
      kind: { ...kind, create, done, bannerName },
      page: isBlank ? create : badge ? done : page,
      task: form.task,
    },
    // A comment stays in the history.
    { ...form.blank, ...(!isBlank && asked), opinion: undefined },
  )
  const { body } = permit
  // A row without a person has no key for him.
  permit.body = () =>
    JSON.parse(JSON.stringify(body()).replaceAll('\\"personid\\":\\"\\",', '')) as ReturnType<
      typeof body
    >
  permit.signature = () => ({})
  permit.numberSteps = (steps) => steps.map((_, index) => String(index + 1))
  if (form.undecided) permit.passing.value = undefined
  if (form.wordless) Object.assign(permit.comments, { pass: '', reject: '' })
  if (form.backTo) {
    permit.targets.value = [form.backTo]
    permit.target.value = form.backTo.key
  }

  /** What today's page does otherwise for this form. */
  const props = {
    ...(name === 'earlierHoisting' && {
      send: (reason: string) =>
        http.post(withdraw, { procInsId: asked.procInstId, id: asked.zypid, reason }),
    }),
  }
  return { form, permit, props }
}
