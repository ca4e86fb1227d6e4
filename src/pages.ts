import type { Component } from 'vue'
import type { Announcement } from './announcements/requests'
import type { ContactEntry, DepartEntry } from './directory'
import type { Person } from './directory/requests'
import type { PlanQuery } from './emergency/plans'
import type { SittingQuery } from './exams/sitting'
import type { ChartsQuery } from './exams/records'
import type { ChartQuery } from './monitoring/charts'
import type { DeviceQuery } from './monitoring/devices'
import type { Found, CheckQuery } from './patrol/checklist'
import type { RoundQuery } from './patrol/log'
import { earlierPermits } from './permits/earlier/pages'
import type { PermitQuery } from './permits/permitPages'
import type { StudyQuery } from './training/study'

type Nothing = Record<string, never>

/** Where the code is, for the page of that name. What it takes and answers is known to the compiler only. */
interface View<Query = Nothing, Answer = undefined> {
  (name?: string): Promise<{ default: Component }>
  takes?: Query
  answers?: Answer
}

export interface Page<Query = unknown, Answer = unknown> {
  path: string
  title: string
  view: View<Query, Answer>
  /** Pulling the page down loads its list anew. */
  pullDown?: 'pullDown'
}

const page = <Query = Nothing, Answer = undefined>(
  path: string,
  title: string,
  view: View<Query, Answer>,
  pullDown?: 'pullDown',
): Page<Query, Answer> => ({ path, title, view, pullDown })

const emptyPage = () => import('./shell/EmptyPage.vue')
const showcase = () => import('./samples/ShowcasePage.vue')
/** The page of a permit comes with its kind, and no other. */
const permit =
  (view: View): View<PermitQuery> =>
  async (name = '') => {
    const kind = import('./permits/permitPages').then(({ loadPermitPage }) => loadPermitPage(name))
    const [page] = await Promise.all([view(), kind])
    return page
  }
const newPermit = permit(() => import('./permits/CreatePage.vue'))
const permitApplication = permit(() => import('./permits/ApplicationPage.vue'))
const permitView = permit(() => import('./permits/ViewPage.vue'))
const permitDone = permit(() => import('./permits/DonePage.vue'))
const permitTask = permit(() => import('./permits/TaskPage.vue'))
const permitList = () => import('./permits/lists/ListPage.vue')
const permitMenu = () => import('./permits/lists/MenuPage.vue')
const permitReport: View<{ subUrl: string }> = () => import('./permits/ReportPage.vue')
const study: View<StudyQuery> = () => import('./training/StudyPage.vue')
const materials = () => import('./training/MaterialsPage.vue')
const riskMap = () => import('./patrol/MapPage.vue')
const monitoredDevices = () => import('./monitoring/DevicesPage.vue')
const deviceHistory: View<DeviceQuery> = () => import('./monitoring/HistoryPage.vue')
const monitoringCharts: View<ChartQuery> = () => import('./monitoring/ChartsPage.vue')
const danger: View<{ yhzlid: string }> = () => import('./dangers/DangerPage.vue')
const emergencyList = () => import('./emergency/ListPage.vue')
const pendingEmergency: View<PlanQuery> = () => import('./emergency/PendingPage.vue')
const doneEmergency: View<PlanQuery> = () => import('./emergency/DonePage.vue')
const exam: View<SittingQuery> = () => import('./exams/ExamPage.vue')
const examCharts: View<ChartsQuery> = () => import('./exams/ChartsPage.vue')

/**
 * Every page of the app by the name that others open it by: its folder, its title, where its code is, and
 * in `page<Query, Answer>` what it takes and answers. `yhzhili` in `tavix/` has the path `pages/tavix/yhzhili`.
 * Names and paths are fixed: stored links, notices and other pages use them.
 */
export const pages = {
  index: page<{ cur: string }>('index/', '主页', () => import('./home/TabBarPage.vue')),
  layout: page('basics/', 'layout', showcase),
  background: page('basics/', 'background', showcase),
  basictext: page('basics/text', 'text', showcase),
  icon: page('basics/', 'icon', showcase),
  button: page('basics/', 'button', showcase),
  design: page('basics/', 'design', showcase),
  tag: page('basics/', 'tag', showcase),
  avatar: page('basics/', 'avatar', showcase),
  progress: page('basics/', 'progress', showcase),
  shadow: page('basics/', 'shadow', showcase),
  loading: page('basics/', 'loading', showcase),
  bar: page('component/', 'bar', showcase),
  nav: page('component/', 'nav', showcase),
  cmplist: page('component/list', 'list', showcase),
  card: page('component/', 'card', showcase),
  form: page('component/', 'form', showcase),
  timeline: page('component/', 'timeline', showcase),
  chat: page('component/', 'chat', showcase),
  swiper: page('component/', 'swiper', showcase),
  modal: page('component/', 'modal', showcase),
  steps: page('component/', 'steps', showcase),
  plugindexes: page('plugin/indexes', 'indexes', showcase),
  animation: page('plugin/', 'animation', showcase),
  drawer: page('plugin/', 'drawer', showcase),
  verticalnav: page('plugin/', 'verticalnav', showcase),
  home: page('home/', '首页', () => import('./home/HomeTab.vue')),
  login: page('login/', '登录', () => import('./account/SignInPage.vue')),
  userexit: page('user/', '退出', () => import('./account/ExitMenuPage.vue')),
  userdetail: page('user/', '用户详情', () => import('./account/UserDetailPage.vue')),
  useredit: page('user/', '编辑资料', () => import('./account/UserEditPage.vue')),
  people: page('user/', '个人中心', () => import('./account/ProfileTab.vue')),
  exit: page('common/', '退出页', () => import('./account/SignOutPage.vue')),
  success: page<{ item: string }>('common/', '结果', () => import('./account/ResultPage.vue')),
  location: page('user/', '定位', () => import('./account/LocationPage.vue')),
  addressBook: page(
    'addressbook/address-book',
    '通讯录',
    () => import('./directory/AlphabetPage.vue'),
  ),
  levelAddressBook: page<{ trail: string[] }>(
    'addressbook/level-address-book',
    '通讯录',
    () => import('./directory/DepartmentTreePage.vue'),
  ),
  member: page<{ title: string; orgCode: string }>(
    'addressbook/',
    '部门成员',
    () => import('./directory/MembersPage.vue'),
  ),
  addressDetail: page<Person>(
    'addressbook/address-detail',
    '个人信息',
    () => import('./directory/PersonPage.vue'),
  ),
  annotationList: page(
    'annotation/',
    '公告消息',
    () => import('./announcements/AnnouncementsPage.vue'),
    'pullDown',
  ),
  annotationDetail: page<{ item: Announcement | string }>(
    'annotation/',
    '详情',
    () => import('./announcements/AnnouncementPage.vue'),
  ),
  helloWorld: page('common/', 'helloWorld', () => import('./samples/FormPage.vue')),
  fengxiangk: page('tavix/', '风险管控', () => import('./patrol/TasksPage.vue'), 'pullDown'),
  listtestaa: page('tavix/', '动态列表测试', () => import('./samples/ListPage.vue')),
  fxfenjigk: page('tavix/', '风险分级管控', () => import('./patrol/GradingPage.vue'), 'pullDown'),
  xunjianryxc: page<RoundQuery>('tavix/', '巡检人员巡查', () => import('./patrol/PatrolPage.vue')),
  scanaa: page('scanaa/', '扫一扫', () => import('./patrol/ScanTab.vue')),
  camerass: page('camerass/', '隐患录入', () => import('./dangers/SnapshotTab.vue')),
  xunjscan: page('tavix/', '巡检扫一扫', () => import('./patrol/ScanStubPage.vue')),
  xunjianinfo: page<CheckQuery, Found>(
    'tavix/',
    '巡检详情',
    () => import('./patrol/CheckPage.vue'),
  ),
  upimgccc: page('tavix/', '上传图片', emptyPage),
  tongxunlu: page<Nothing, ContactEntry>(
    'tavix/',
    '通讯录',
    () => import('./directory/ContactsPickerPage.vue'),
    'pullDown',
  ),
  yhzhili: page('tavix/', '隐患治理', () => import('./dangers/DangersPage.vue'), 'pullDown'),
  yhzlinfo: page('tavix/', '隐患未整改', danger),
  yhzlwys: page('tavix/', '隐患治理未验收', danger),
  yhzlysdone: page('tavix/', '隐患治理已验收', danger),
  xjdoneinfo: page<{ logId: string }>('tavix/', '已巡检详情', () => import('./patrol/LogPage.vue')),
  yhzldemo: page('tavix/', '隐患治理', () => import('./dangers/ListSamplePage.vue'), 'pullDown'),
  yjyanlian: page('tavix/', '应急演练', emergencyList, 'pullDown'),
  yjxiangy: page('tavix/', '应急响应', emergencyList, 'pullDown'),
  signature: page('tavix/', '签名', emptyPage),
  yjylnodo: page('tavix/', '应急演练未执行', pendingEmergency),
  yjyldone: page('tavix/', '应急演练已执行', doneEmergency),
  yjxynodo: page('tavix/', '应急响应未执行', pendingEmergency),
  yjxydone: page('tavix/', '应急响应已执行', doneEmergency),
  yjguanli: page('tavix/', '应急管理', () => import('./emergency/MenuPage.vue')),
  jiaoyupx: page('tavix/', '教育培训', study),
  anquanpx: page('tavix/', '安全培训', () => import('./training/MenuPage.vue')),
  kaoshizl: page('tavix/', '考试专栏', () => import('./exams/MenuPage.vue')),
  moniks: page('tavix/', '模拟考试', exam),
  zhshks: page('tavix/', '正式考试', exam),
  richdati: page('tavix/', '日常答题', exam),
  kaoshijl: page('tavix/', '考试记录', () => import('./exams/RecordsPage.vue'), 'pullDown'),
  zhshkslist: page(
    'tavix/',
    '正式考试列表',
    () => import('./exams/FormalListPage.vue'),
    'pullDown',
  ),
  videolist: page('tavix/', '视频列表', materials, 'pullDown'),
  videoinfo: page('tavix/', '视频详情', study),
  pdflist: page('tavix/', '文件列表', materials, 'pullDown'),
  pdfinfo: page('tavix/', '文件详情', study),
  webviewkk: page('tavix/', '文件预览', study),
  videoplay: page('tavix/', '视频播放', study),
  gongsilist: page<Nothing, DepartEntry>(
    'tavix/',
    '公司目录',
    () => import('./directory/CompanyPickerPage.vue'),
    'pullDown',
  ),
  bumenlist: page<Nothing, DepartEntry>(
    'tavix/',
    '部门目录',
    () => import('./directory/DepartmentPickerPage.vue'),
    'pullDown',
  ),
  fxfjgkinfo: page<{ fengxianid: string; fxdj: string; fxsertime: string }>(
    'tavix/',
    '巡检列表',
    () => import('./patrol/RoundsPage.vue'),
    'pullDown',
  ),
  sisetu: page('tavix/', '四色图', () => import('./patrol/MapMenuPage.vue')),
  sstoldqu: page('tavix/', '老区四色图', riskMap),
  sstnewqu: page('tavix/', '新区四色图', riskMap),
  xgfgllist: page('tavix/', '相关方管理', () => import('./parties/JobsPage.vue'), 'pullDown'),
  xgfglinfo: page<{ xgfglid: string; caozuoren: string }>(
    'tavix/',
    '相关方管理详情',
    () => import('./parties/JobPage.vue'),
  ),
  mimaxiugai: page('tavix/', '密码修改', () => import('./account/PasswordPage.vue')),
  zylqgaochu: page('tavix/', '设备组详情 滑动好使', () => import('./samples/TabsPage.vue')),
  zyxqweixianjz: page(
    'tavix/',
    '危险介质作业（新区）',
    () => import('./samples/WatchedFilmPage.vue'),
  ),
  zylqweixianjz: page('tavix/', '危险介质作业（老区）', emptyPage),
  zyxqjiezdqlsx: page(
    'tavix/',
    '接装电器临时线作业（新区）',
    () => import('./samples/NumberPage.vue'),
  ),
  zylqdonghuo: page('tavix/', '动火作业（老区）', emptyPage),
  zyxqshouxkj: page('tavix/', '受限空间作业（新区）', study),
  zylqshouxkj: page('tavix/', '受限空间作业（老区）', study),
  zylqdiaozhuang: page('tavix/', '吊装作业（老区）', emptyPage),
  weixianyjk: page('tavix/', '危险源监控', () => import('./monitoring/OverviewPage.vue')),
  kstongji: page('tavix/', '考试统计', () => import('./exams/StatisticsPage.vue'), 'pullDown'),
  ksecharts: page('tavix/', '考试记录图表', examCharts),
  echartdemo: page('tavix/', '图表样例', () => import('./samples/ChartsPage.vue')),
  kstjecha: page('tavix/', '考试统计图表', examCharts),
  videoplayer: page('tavix/', '视频播放组件', study),
  videodemo: page('tavix/', '视频播放样例', study),
  videoxigua: page('tavix/', '视频播放', study),
  weixianyuanjk: page('tavix/', '危险源监控', () => import('./monitoring/MenuPage.vue')),
  ldywlist: page('tavix/', '雷达液位列表', monitoredDevices, 'pullDown'),
  elhtlist: page('tavix/', '二硫化碳列表', monitoredDevices, 'pullDown'),
  voclist: page('tavix/', 'VOC列表', () => import('./monitoring/EmissionsPage.vue'), 'pullDown'),
  ldywinfo: page('tavix/', '雷达液位详情', deviceHistory, 'pullDown'),
  elhtinfo: page('tavix/', '二硫化碳详情', deviceHistory, 'pullDown'),
  vocinfo: page('tavix/', 'voc详情', emptyPage),
  wxyqxecha: page('tavix/', '危险源曲线', monitoringCharts),
  wxyzztecha: page('tavix/', '危险源柱状图', monitoringCharts),
  elhtqxecha: page('tavix/', '二硫化碳曲线', emptyPage),
  elhtzztecha: page('tavix/', '二硫化碳柱状图', monitoringCharts),
  vocqxecha: page('tavix/', 'VOC曲线', monitoringCharts),
  voczztecha: page('tavix/', 'voc柱状图', emptyPage),
  zypindex: page('tavix/', '作业票', permitMenu),
  zypmblist: page('tavix/', '作业票模板列表', permitList, 'pullDown'),
  zypsqlist: page('tavix/', '作业票申请列表', permitList, 'pullDown'),
  zypdblist: page('tavix/', '作业票待办列表', permitList, 'pullDown'),
  zypyiblist: page('tavix/', '作业票已办列表', permitList, 'pullDown'),
  zyplcinglist: page('tavix/', '作业票流程进行中列表', emptyPage),
  zyplcendlist: page('tavix/', '作业票流程已结束列表', emptyPage),
  wxybjlist: page('tavix/', '报警列表', () => import('./monitoring/AlarmsPage.vue'), 'pullDown'),
  zypsqinfogc: page('tavix/', '高处作业申请', permitApplication),
  zypsqinfowx: page('tavix/', '危险作业申请', permitApplication),
  zypsqinfodh: page('tavix/', '动火作业申请', permitApplication),
  zypsqinfodz: page('tavix/', '吊装作业申请', permitApplication),
  zypsqinfojz: page('tavix/', '接装作业申请', permitApplication),
  zypsqinfosx: page('tavix/', '受限作业申请', permitApplication),
  zyplcinginfo: page('tavix/', '作业票流程进行中详情', emptyPage),
  zyplcendinfo: page('tavix/', '作业票流程已结束详情', emptyPage),
  zypsqlookgc: page('tavix/', '高处作业申请', permitView),
  zypsqlookdh: page('tavix/', '动火作业申请', permitView),
  zypsqlookdz: page('tavix/', '吊装作业申请', permitView),
  zypsqlookjz: page('tavix/', '接装作业申请', permitView),
  zypsqlooksx: page('tavix/', '受限作业申请', permitView),
  zypsqlookwx: page('tavix/', '危险作业申请', permitView),
  zypdbdhfqr: page('tavix/', '动火作业', newPermit),
  zypdbdhhy: page('tavix/', '动火作业待办', permitTask),
  zypdbdhjhra: page('tavix/', '动火作业待办', permitTask),
  zypdbdhjhrb: page('tavix/', '动火作业待办', permitTask),
  zypdbdhzst: page('tavix/', '动火作业待办', permitTask),
  zypdbdhys: page('tavix/', '动火作业待办', permitTask),
  zypdbsxfqr: page('tavix/', '受限空间作业', newPermit),
  zypdbsxhy: page('tavix/', '受限作业待办', permitTask),
  zypdbsxzst: page('tavix/', '受限作业待办', permitTask),
  zypdbsxjhra: page('tavix/', '受限作业待办', permitTask),
  zypdbsxjhrb: page('tavix/', '受限作业待办', permitTask),
  zypdbsxys: page('tavix/', '受限作业待办', permitTask),
  zypdbdzfqr: page('tavix/', '吊装作业', newPermit),
  zypdbdzzst: page('tavix/', '吊装作业待办', permitTask),
  zypdbdzjhr: page('tavix/', '吊装作业待办', permitTask),
  zypdbjzfqr: page('tavix/', '接装作业', newPermit),
  zypdbjzzst: page('tavix/', '接装作业待办', permitTask),
  zypdbjzjhr: page('tavix/', '接装作业待办', permitTask),
  zypdbwxfqr: page('tavix/', '危险介质作业', newPermit),
  zypdbwxzst: page('tavix/', '危险作业待办', permitTask),
  zypdbwxjhra: page('tavix/', '危险作业待办', permitTask),
  zypdbwxjhrb: page('tavix/', '危险作业待办', permitTask),
  zypyibinfogc: page('tavix/', '高处作业已办', permitDone),
  zypyibinfodh: page('tavix/', '动火作业已办', permitDone),
  zypyibinfosx: page('tavix/', '受限作业已办', permitDone),
  zypyibinfodz: page('tavix/', '吊装作业已办', permitDone),
  zypyibinfojz: page('tavix/', '接装作业已办', permitDone),
  zypyibinfowx: page('tavix/', '危险作业已办', permitDone),
  jianchagx: page('tavix/', '检查更新', () => import('./account/UpdatePage.vue')),
  zypdbgcfqr: page('tavix/', '高处作业', newPermit),
  zypdbgczst: page('tavix/', '高处作业待办', permitTask),
  zypdbgcjhra: page('tavix/', '高处作业待办', permitTask),
  zypdbgcjhrb: page('tavix/', '高处作业待办', permitTask),
  zypdbgcys: page('tavix/', '高处作业待办', permitTask),
  zypdbdzys: page('tavix/', '吊装作业待办', permitTask),
  zypdbjzys: page('tavix/', '接装作业待办', permitTask),
  zypdbwxys: page('tavix/', '危险作业待办', permitTask),
  zypzstlook: page('tavix/', '视图详情', permitReport),
  ...earlierPermits,
}
for (const [name, entry] of Object.entries<Page>(pages)) {
  const { view } = entry
  entry.view = () => view(name)
  entry.path = `pages/${entry.path}${entry.path.endsWith('/') ? name : ''}`
}

export type PageName = keyof typeof pages

/** What a page takes, and what its form keeps there. An address may leave out any of it. */
export type QueryOf<Name extends PageName> = Partial<
  NonNullable<(typeof pages)[Name]['view']['takes']>
> & { draft?: unknown }

/** What a page leaves to the one that opened it. */
export type AnswerOf<Name extends PageName> = (typeof pages)[Name]['view']['answers']

/** The pages that take this, for a component that draws several of them. */
export type PageTaking<Query> = {
  [Name in PageName]: (typeof pages)[Name] extends Page<Query> ? Name : never
}[PageName]

/**
 * The way in for a name that the compiler cannot know: it comes from outside or is put together. A page is
 * found by its path too, with or without the leading slash.
 */
export function findPage(text: string): PageName | undefined {
  const address = text.replace(/^\//, '')
  const names = Object.keys(pages) as PageName[]
  return names.find((name) => name === address || pages[name].path === address)
}
