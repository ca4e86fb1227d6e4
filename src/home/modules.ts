import type { PageName } from '@/pages'

export interface Module {
  title: string
  icon: string
  page: PageName
}

const icon = (name: string) => `static/home/128/${name}.svg`

/** The module grid of the home tab. */
export const modules: Module[] = [
  { title: '风险管控', icon: icon('fxgkcc'), page: 'fengxiangk' },
  { title: '隐患治理', icon: icon('yhzhli'), page: 'yhzhili' },
  { title: '应急管理', icon: icon('yjglgg'), page: 'yjguanli' },
  { title: '考试专栏', icon: icon('kaoshiss'), page: 'kaoshizl' },
  { title: '安全培训', icon: icon('xuexiaa'), page: 'anquanpx' },
  { title: '四色图', icon: icon('sisetu'), page: 'sisetu' },
  { title: '相关方管理', icon: icon('xgfgl'), page: 'xgfgllist' },
  { title: '作业票', icon: icon('zuoyep'), page: 'zypindex' },
  { title: '危险源监控', icon: icon('weixyb'), page: 'weixianyuanjk' },
  { title: '通知公告', icon: icon('tzggoo'), page: 'annotationList' },
  { title: '通讯录', icon: icon('txlaa'), page: 'levelAddressBook' },
]
