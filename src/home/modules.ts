import type { PageName } from '@/pages'

export interface Module {
  title: string
  icon: string
  page: PageName
}

const icon = (name: string) => `static/home/128/${name}.svg`

/** The module grid of the home tab. */
export const modules: Module[] = [
  { title: '风险管控', icon: icon('fxgkcc'), page: 'riskTasks' },
  { title: '隐患治理', icon: icon('yhzhli'), page: 'dangers' },
  { title: '应急管理', icon: icon('yjglgg'), page: 'emergencyMenu' },
  { title: '考试专栏', icon: icon('kaoshiss'), page: 'examMenu' },
  { title: '安全培训', icon: icon('xuexiaa'), page: 'trainingMenu' },
  { title: '四色图', icon: icon('sisetu'), page: 'riskMaps' },
  { title: '相关方管理', icon: icon('xgfgl'), page: 'partyJobs' },
  { title: '作业票', icon: icon('zuoyep'), page: 'permitMenu' },
  { title: '危险源监控', icon: icon('weixyb'), page: 'monitoringMenu' },
  { title: '通知公告', icon: icon('tzggoo'), page: 'announcements' },
  { title: '通讯录', icon: icon('txlaa'), page: 'departmentTree' },
]
