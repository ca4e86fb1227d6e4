/*
 * Holds the tiles of the home tab as plain data: a title, a drawing and the page each belongs to.
 * The order of the array is the order of the entries, so a new module is one import and one line
 * here.
 */
import type { PageName } from '@/pages'
import riskTasks from './pictures/riskTasks.svg'
import dangers from './pictures/dangers.svg'
import emergencyMenu from './pictures/emergencyMenu.svg'
import examMenu from './pictures/examMenu.svg'
import trainingMenu from './pictures/trainingMenu.svg'
import riskMaps from './pictures/riskMaps.svg'
import partyJobs from './pictures/partyJobs.svg'
import permitMenu from './pictures/permitMenu.svg'
import monitoringMenu from './pictures/monitoringMenu.svg'
import announcements from './pictures/announcements.svg'
import departmentTree from './pictures/departmentTree.svg'

export interface Module {
  title: string
  /**
   * What the import of an svg yields, fit for the `src` of an image.
   */
  icon: string
  /**
   * Typed by the names of `pages`, so an entry for an unknown page fails the type check.
   */
  page: PageName
}

/** The module grid of the home tab. */
export const modules: Module[] = [
  { title: '风险管控', icon: riskTasks, page: 'riskTasks' },
  { title: '隐患治理', icon: dangers, page: 'dangers' },
  { title: '应急管理', icon: emergencyMenu, page: 'emergencyMenu' },
  { title: '考试专栏', icon: examMenu, page: 'examMenu' },
  { title: '安全培训', icon: trainingMenu, page: 'trainingMenu' },
  { title: '四色图', icon: riskMaps, page: 'riskMaps' },
  { title: '相关方管理', icon: partyJobs, page: 'partyJobs' },
  { title: '作业票', icon: permitMenu, page: 'permitMenu' },
  { title: '危险源监控', icon: monitoringMenu, page: 'monitoringMenu' },
  { title: '通知公告', icon: announcements, page: 'announcements' },
  { title: '通讯录', icon: departmentTree, page: 'departmentTree' },
]
