import type { Page } from '../../pages'
import type { MeasureQuery } from '../../patrol/checklist'
import type { PermitQuery } from '../permitPages'

const form = (title: string): Page<PermitQuery, undefined> => ({
  path: 'tavix/',
  title,
  view: () => import('./EarlierPage.vue'),
})
const sample = (
  title: string,
): Page<PermitQuery & MeasureQuery, { fxczid: string; fxczres: unknown }> => ({
  path: 'tavix/',
  title,
  view: () => import('./SamplePage.vue'),
})

const menu: Page<Record<string, never>, undefined> = {
  path: 'tavix/',
  title: '作业票',
  view: () => import('./SampleMenuPage.vue'),
}

/** The first forms of permits, and the menu of samples that leads to some of them. */
export const earlierPermits = {
  zuoyepiao: menu,
  zyxqgaochu: sample('高处作业（新区）'),
  zylqjiezdqlsx: form('接装电器临时线作业（老区）'),
  zyxqdonghuo: form('动火作业（新区）'),
  zyxqdiaozhuang: form('吊装作业（新区）'),
  zyxqgcfqr: form('高处作业发起人视图（新区）'),
  zyxqgcjhra: sample('高处作业监护人视图1（新区）'),
  zyxqgcjhrb: sample('高处作业监护人视图2（新区）'),
  zyxqgczst: sample('高处作业总视图（新区）'),
  zypsqinfo: form('作业票申请详情'),
  zypdbinfo: form('作业票待办详情'),
  zypdbjhrb: form('作业票待办监护人视图2'),
  zypdbzst: form('作业票待办总视图'),
  zypsqlook: form('zypsqlook'),
  zypyibinfo: form('作业票已办详情'),
}
