/*
 * Lists the pages of the earlier permits with their paths, titles and lazily imported views. The
 * forms share one component, which can tell them apart only by the page that was opened; the menu
 * has its own.
 */
import type { Page } from '@/pages'
import type { CheckQuery } from '@/patrol'
import type { PermitQuery } from '../permitPages'

const form = <Query = PermitQuery, Answer = undefined>(
  name: string,
  title: string,
): Page<Query, Answer> => ({
  path: `tavix/${name}`,
  title,
  // Importing inside the function loads the component when the view is asked for, not with this
  // table.
  view: () => import('./EarlierPage.vue'),
})
/**
 * Only fixes the type arguments: at run time `sample` is `form` itself, so samples open the same
 * component.
 */
const sample = form<PermitQuery & CheckQuery, { fxczid: string; fxczres: unknown }>

const menu: Page<Record<string, never>, undefined> = {
  path: 'tavix/zuoyepiao',
  title: '作业票模板',
  view: () => import('./SampleMenuPage.vue'),
}

/** The first forms of permits, and the menu of samples that leads to some of them. */
export const earlierPermits = {
  permitSamples: menu,
  sampleAtHeight: sample('zyxqgaochu', '高处作业(新区)'),
  earlierElectricalConnection: form<{ subUrl: string }>('zylqjiezdqlsx', '接装作业'),
  earlierHotWork: form('zyxqdonghuo', '动火作业'),
  earlierHoisting: form('zyxqdiaozhuang', '作业票申请详情'),
  earlierNewPermit: form('zyxqgcfqr', '高处作业'),
  sampleFirstGuardian: sample('zyxqgcjhra', '高处作业(新区)'),
  sampleSecondGuardian: sample('zyxqgcjhrb', '高处作业(新区)'),
  sampleApprovers: sample('zyxqgczst', '高处作业(新区)'),
  earlierApplication: form('zypsqinfo', '高处作业申请'),
  earlierFirstGuardian: form('zypdbinfo', '高处作业待办'),
  earlierSecondGuardian: form('zypdbjhrb', '高处作业待办'),
  earlierApprovers: form('zypdbzst', '高处作业待办'),
  earlierView: form('zypsqlook', '高处作业申请'),
  earlierDone: form('zypyibinfo', '高处作业已办'),
}
