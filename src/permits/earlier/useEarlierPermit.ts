import type { PageTaking } from '@/pages'
import { http } from '@/shell/http'
import { replace, usePage } from '@/shell/navigation'
import { request } from '@/shell/request'
import { noData } from '@/ui/shown'
import type { PermitKind, PermitRole } from '../kind'
import { findOwn } from '../lists/lists'
import { placeOf, type PermitQuery } from '../permitPages'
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
  const { name, query: asked, fromLink } = usePage<PageTaking<PermitQuery>>()
  const form = earlierForms[name]!
  const { kind, page, task } = form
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
      task,
    },
    // A comment stays in the history.
    { ...form.blank, ...(!isBlank && asked), opinion: undefined },
    { countsFromOne: true, ticksSign: false, isForeign: fromLink && !isBlank },
  )

  /** What today's page does otherwise for this form. */
  const { undecided, wordless, backTo } = form
  const props = {
    ...(task && { undecided, wordless, backTo }),
    ...(name === 'earlierHoisting' && {
      send: (reason: string) =>
        http.post(withdraw, { procInsId: asked.procInstId, id: asked.zypid, reason }),
    }),
  }

  /** A link shows this form where the user's own lists lead to today's one for the same hands and state. */
  async function load() {
    const own = fromLink && page !== kind.done && (await findOwn(asked).catch(() => {}))
    const today = own ? placeOf(own[0]) : undefined
    const isSame = task ? today?.role === task.role : today?.page && kind[today.page] === page
    if (own && isSame && today?.kind.table === kind.table) return replace(name, own[1])
    return permit.load()
  }
  if (!permit.record.value) void load()
  return { form, permit, props }
}
