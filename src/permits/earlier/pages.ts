import type { Page } from '../../pages'
import type { CheckQuery } from '../../patrol/checklist'
import type { PermitQuery } from '../permitPages'

const form = (title: string): Page<PermitQuery, undefined> => ({
  path: 'tavix/',
  title,
  view: () => import('./EarlierPage.vue'),
})
const sample = (
  title: string,
): Page<PermitQuery & CheckQuery, { fxczid: string; fxczres: unknown }> => ({
  path: 'tavix/',
  title,
  view: () => import('./SamplePage.vue'),
})

const menu: Page<Record<string, never>, undefined> = {
  path: 'tavix/',
  title: '作业票模板',
  view: () => import('./SampleMenuPage.vue'),
}

/** The first forms of permits, and the menu of samples that leads to some of them. */
export const earlierPermits = {
  zuoyepiao: menu,
  zyxqgaochu: sample('高处作业(新区)'),
  zylqjiezdqlsx: form('接装作业'),
  zyxqdonghuo: form('动火作业'),
  zyxqdiaozhuang: form('作业票申请详情'),
  zyxqgcfqr: form('高处作业'),
  zyxqgcjhra: sample('高处作业(新区)'),
  zyxqgcjhrb: sample('高处作业(新区)'),
  zyxqgczst: sample('高处作业(新区)'),
  zypsqinfo: form('高处作业申请'),
  zypdbinfo: form('高处作业待办'),
  zypdbjhrb: form('高处作业待办'),
  zypdbzst: form('高处作业待办'),
  zypsqlook: form('高处作业申请'),
  zypyibinfo: form('高处作业已办'),
}
