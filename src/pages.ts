/*
 * Ties the name of a page, its address, its title and the loader of its component together, and
 * derives from that one table the types for opening a page and getting its answer. The helpers
 * page, showcases and permitPages build entries; the loop below the table then completes the
 * addresses, which has to happen before a path is read. Code that knows its page uses PageName and
 * the types made from it, while a text from outside goes through findPage.
 */
import type { Component } from 'vue'
import type { ContactEntry, DepartEntry } from './directory'
import type { Person } from './directory/requests'
import type { PlanQuery } from './emergency/family'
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

/** Where the code is. What it takes and answers is known to the compiler only. */
interface View<Query = Nothing, Answer = undefined> {
  /**
   * The import runs when this is called, not when the table is built, so listing a page does not
   * load its component.
   */
  (): Promise<{ default: Component }>
  /**
   * Both fields are optional so that a plain arrow function fits the type without having them.
   * They give QueryOf, AnswerOf and PageTaking something to read, and hold no value to rely on at
   * run time.
   */
  takes?: Query
  answers?: Answer
}

export interface Page<Query = unknown, Answer = unknown> {
  /**
   * Given without the leading pages/, which the loop after the table adds in place. It is
   * therefore not readonly, and complete only once this module has run.
   */
  path: string
  title: string
  view: View<Query, Answer>
  /** Pulling the page down loads its list anew. */
  pullDown?: 'pullDown'
}

/**
 * Query and Answer are taken from the view where its type names them, as study does with
 * StudyQuery. An import written in place names neither, so they fall back to Nothing and undefined
 * unless the call spells them out, as in page<CheckQuery, Found>.
 */
const page = <Query = Nothing, Answer = undefined>(
  path: string,
  title: string,
  view: View<Query, Answer>,
  pullDown?: 'pullDown',
): Page<Query, Answer> => ({ path, title, view, pullDown })

/**
 * Several names share this component, among them signature and cs2Curve. They have entries of
 * their own, so findPage knows their addresses.
 */
const emptyPage = () => import('./shell/EmptyPage.vue')
const showcase = () => import('./samples/ShowcasePage.vue')
/**
 * One word serves as key, end of the address and title: icon in the folder basics gets the path
 * basics/icon and the title icon. Object.fromEntries knows its keys only as strings, so the cast
 * restores the names; without it PageName would widen to any string. Where the key differs from
 * the address, as cmplist does from component/list, the entry is written by hand.
 */
const showcases = <Name extends string>(folder: string, names: Name[]) =>
  Object.fromEntries(
    names.map((name) => [name, page(`${folder}/${name}`, name, showcase)]),
  ) as Record<Name, Page<Nothing, undefined>>
/**
 * The five views from here to permitTask are shared by the kinds of permit that permitPages
 * builds, which differ in address, title and hands.
 */
const newPermit: View<PermitQuery> = () => import('./permits/CreatePage.vue')
const permitApplication: View<PermitQuery> = () => import('./permits/ApplicationPage.vue')
const permitView: View<PermitQuery> = () => import('./permits/ViewPage.vue')
const permitDone: View<PermitQuery> = () => import('./permits/DonePage.vue')
const permitTask: View<PermitQuery> = () => import('./permits/TaskPage.vue')

/** The hands that handle tasks, with the end of their pages' addresses. */
const oneGuardian = { FirstGuardian: 'jhr', Approvers: 'zst', Acceptor: 'ys' }
/**
 * The spread has to come first: FirstGuardian then changes from jhr to jhra, while Approvers and
 * Acceptor keep their ends. Hoisting, with one guardian, thus has zypdbdzjhr, and hot work has
 * zypdbdhjhra and zypdbdhjhrb.
 */
const twoGuardians = { ...oneGuardian, FirstGuardian: 'jhra', SecondGuardian: 'jhrb' }

/** All pages of a kind of permit: `hotWorkAnalyst` has the address `pages/tavix/zypdbdhhy`. */
function permitPages<Kind extends string, Hand extends string>(
  kind: Kind,
  code: string,
  [title, short = title]: [title: string, short?: string],
  hands: Record<Hand, string>,
) {
  // The key joins the kind and the hand, the address the code and the hand's end: hotWork with
  // Acceptor gives hotWorkAcceptor at tavix/zypdbdhys. The title uses the short form, which is the
  // full title where none is given; confined space reads 受限作业待办 here.
  const tasks = Object.entries<string>(hands).map(([hand, end]) => [
    kind + hand,
    page(`tavix/zypdb${code}${end}`, `${short}待办`, permitTask),
  ])
  // The cast lists the keys that the compiler cannot work out from joined strings, so a page added
  // here needs its ending there as well to become a PageName. The tasks are spread last and would
  // replace a page of the same key, so no hand may be called Create, Application, View or Done. An
  // end of fqr would give a task the address of the create page.
  return {
    [`${kind}Create`]: page(`tavix/zypdb${code}fqr`, title, newPermit),
    [`${kind}Application`]: page(`tavix/zypsqinfo${code}`, `${short}申请`, permitApplication),
    [`${kind}View`]: page(`tavix/zypsqlook${code}`, `${short}申请`, permitView),
    [`${kind}Done`]: page(`tavix/zypyibinfo${code}`, `${short}已办`, permitDone),
    ...Object.fromEntries(tasks),
  } as Record<
    `${Kind}${'Create' | 'Application' | 'View' | 'Done' | Hand}`,
    Page<PermitQuery, undefined>
  >
}

const permitList = () => import('./permits/lists/ListPage.vue')
const permitMenu = () => import('./permits/lists/MenuPage.vue')
/**
 * The type stands on the constant because page reads it from there; without it the page would
 * count as one that takes nothing.
 */
const permitReport: View<{ subUrl: string }> = () => import('./permits/ReportPage.vue')
/**
 * Serves the pages of films and of papers, the one for education and the two for work in confined
 * spaces, so a change to its component or to StudyQuery reaches all of these.
 */
const study: View<StudyQuery> = () => import('./training/StudyPage.vue')
const materials = () => import('./training/MaterialsPage.vue')
const riskMap = () => import('./patrol/MapPage.vue')
const monitoredDevices = () => import('./monitoring/DevicesPage.vue')
const deviceHistory: View<DeviceQuery> = () => import('./monitoring/HistoryPage.vue')
const monitoringCharts: View<ChartQuery> = () => import('./monitoring/ChartsPage.vue')
/**
 * The answer is the second type parameter, so Nothing has to be named to reach it. The company and
 * the department picker both answer a DepartEntry.
 */
const unitPicker: View<Nothing, DepartEntry> = () => import('./directory/UnitPickerPage.vue')
const emergencyList = () => import('./emergency/ListPage.vue')
const pendingEmergency: View<PlanQuery> = () => import('./emergency/PendingPage.vue')
const doneEmergency: View<PlanQuery> = () => import('./emergency/DonePage.vue')
const exam: View<SittingQuery> = () => import('./exams/ExamPage.vue')
const examCharts: View<ChartsQuery> = () => import('./exams/ChartsPage.vue')

/**
 * Every page of the app by its name in the code: its address beneath `pages/`, its title, where its code is,
 * and in `page<Query, Answer>` what it takes and answers. Addresses are fixed: stored links, notices and the
 * server use them.
 */
export const pages = {
  tabBar: page<{ cur: string }>('index/index', '主页', () => import('./home/TabBarPage.vue')),
  ...showcases('basics', ['layout', 'background', 'icon', 'button', 'design', 'tag', 'avatar']),
  ...showcases('basics', ['progress', 'shadow', 'loading']),
  basictext: page('basics/text', 'text', showcase),
  ...showcases('component', ['bar', 'nav', 'card', 'form', 'timeline', 'chat', 'swiper']),
  ...showcases('component', ['modal', 'steps']),
  cmplist: page('component/list', 'list', showcase),
  ...showcases('plugin', ['animation', 'drawer', 'verticalnav']),
  plugindexes: page('plugin/indexes', 'indexes', showcase),
  homeTab: page('home/home', '首页', () => import('./home/HomeTab.vue')),
  signIn: page('login/login', '登录', () => import('./account/SignInPage.vue')),
  exitMenu: page('user/userexit', '退出', () => import('./account/ExitMenuPage.vue')),
  profile: page('user/userdetail', '用户详情', () => import('./account/UserDetailPage.vue')),
  editProfile: page('user/useredit', '编辑资料', () => import('./account/UserEditPage.vue')),
  profileTab: page('user/people', '个人中心', () => import('./account/ProfileTab.vue')),
  signOut: page('common/exit', '退出页', () => import('./account/SignOutPage.vue')),
  result: page<{ item: string }>(
    'common/success',
    '结果',
    () => import('./account/ResultPage.vue'),
  ),
  location: page('user/location', '定位', () => import('./account/LocationPage.vue')),
  alphabet: page(
    'addressbook/address-book',
    '通讯录',
    () => import('./directory/AlphabetPage.vue'),
  ),
  departmentTree: page(
    'addressbook/level-address-book',
    '通讯录',
    () => import('./directory/DepartmentTreePage.vue'),
  ),
  members: page<{ title: string; orgCode: string }>(
    'addressbook/member',
    '部门成员',
    () => import('./directory/MembersPage.vue'),
  ),
  person: page<Person>(
    'addressbook/address-detail',
    '个人信息',
    () => import('./directory/PersonPage.vue'),
  ),
  announcements: page(
    'annotation/annotationList',
    '公告消息',
    () => import('./announcements/AnnouncementsPage.vue'),
    'pullDown',
  ),
  announcement: page<{ item: string }>(
    'annotation/annotationDetail',
    '详情',
    () => import('./announcements/AnnouncementPage.vue'),
  ),
  sampleForm: page('common/helloWorld', 'helloWorld', () => import('./samples/FormPage.vue')),
  riskTasks: page(
    'tavix/fengxiangk',
    '风险管控',
    () => import('./patrol/TasksPage.vue'),
    'pullDown',
  ),
  sampleList: page('tavix/listtestaa', '动态列表测试', () => import('./samples/ListPage.vue')),
  riskGrading: page(
    'tavix/fxfenjigk',
    '风险分级管控',
    () => import('./patrol/GradingPage.vue'),
    'pullDown',
  ),
  patrolRound: page<RoundQuery>(
    'tavix/xunjianryxc',
    '巡检人员巡查',
    () => import('./patrol/PatrolPage.vue'),
  ),
  scanTab: page('scanaa/scanaa', '扫一扫', () => import('./patrol/ScanTab.vue')),
  snapshotTab: page('camerass/camerass', '隐患录入', () => import('./dangers/SnapshotTab.vue')),
  patrolScan: page('tavix/xunjscan', '巡检扫一扫', () => import('./patrol/ScanStubPage.vue')),
  patrolCheck: page<CheckQuery, Found>(
    'tavix/xunjianinfo',
    '巡检详情',
    () => import('./patrol/CheckPage.vue'),
  ),
  pictureUpload: page('tavix/upimgccc', '上传图片', emptyPage),
  choosePerson: page<Nothing, ContactEntry>(
    'tavix/tongxunlu',
    '通讯录',
    () => import('./directory/ContactsPickerPage.vue'),
    'pullDown',
  ),
  dangers: page('tavix/yhzhili', '隐患治理', () => import('./dangers/DangersPage.vue'), 'pullDown'),
  dangerToMend: page<{ yhzlid: string }>(
    'tavix/yhzlinfo',
    '隐患未整改',
    () => import('./dangers/MendPage.vue'),
  ),
  dangerToAccept: page<{ yhzlid: string }>(
    'tavix/yhzlwys',
    '隐患治理未验收',
    () => import('./dangers/AcceptPage.vue'),
  ),
  dangerAccepted: page<{ yhzlid: string }>(
    'tavix/yhzlysdone',
    '隐患治理已验收',
    () => import('./dangers/AcceptedPage.vue'),
  ),
  patrolLog: page<{ logId: string }>(
    'tavix/xjdoneinfo',
    '已巡检详情',
    () => import('./patrol/LogPage.vue'),
  ),
  sampleDangers: page(
    'tavix/yhzldemo',
    '隐患治理',
    () => import('./dangers/ListSamplePage.vue'),
    'pullDown',
  ),
  drills: page('tavix/yjyanlian', '应急演练', emergencyList, 'pullDown'),
  responses: page('tavix/yjxiangy', '应急响应', emergencyList, 'pullDown'),
  signature: page('tavix/signature', '签名', emptyPage),
  pendingDrill: page('tavix/yjylnodo', '应急演练未执行', pendingEmergency),
  doneDrill: page('tavix/yjyldone', '应急演练已执行', doneEmergency),
  pendingResponse: page('tavix/yjxynodo', '应急响应未执行', pendingEmergency),
  doneResponse: page('tavix/yjxydone', '应急响应已执行', doneEmergency),
  emergencyMenu: page('tavix/yjguanli', '应急管理', () => import('./emergency/MenuPage.vue')),
  education: page('tavix/jiaoyupx', '教育培训', study),
  trainingMenu: page('tavix/anquanpx', '安全培训', () => import('./training/MenuPage.vue')),
  examMenu: page('tavix/kaoshizl', '考试专栏', () => import('./exams/MenuPage.vue')),
  mockExam: page('tavix/moniks', '模拟考试', exam),
  formalExam: page('tavix/zhshks', '正式考试', exam),
  dailyQuiz: page('tavix/richdati', '日常答题', exam),
  examRecords: page(
    'tavix/kaoshijl',
    '考试记录',
    () => import('./exams/RecordsPage.vue'),
    'pullDown',
  ),
  formalExams: page(
    'tavix/zhshkslist',
    '正式考试列表',
    () => import('./exams/FormalListPage.vue'),
    'pullDown',
  ),
  films: page('tavix/videolist', '视频列表', materials, 'pullDown'),
  filmByLink: page('tavix/videoinfo', '视频详情', study),
  papers: page('tavix/pdflist', '文件列表', materials, 'pullDown'),
  paper: page('tavix/pdfinfo', '文件详情', study),
  paperPreview: page('tavix/webviewkk', '文件预览', study),
  filmPlay: page('tavix/videoplay', '视频播放', study),
  chooseCompany: page('tavix/gongsilist', '公司目录', unitPicker, 'pullDown'),
  chooseDepartment: page('tavix/bumenlist', '部门目录', unitPicker, 'pullDown'),
  riskRounds: page<{ fengxianid: string; fxdj: string; fxsertime: string }>(
    'tavix/fxfjgkinfo',
    '巡检列表',
    () => import('./patrol/RoundsPage.vue'),
    'pullDown',
  ),
  riskMaps: page('tavix/sisetu', '四色图', () => import('./patrol/MapMenuPage.vue')),
  riskMapOldPlant: page('tavix/sstoldqu', '老区四色图', riskMap),
  riskMapNewPlant: page('tavix/sstnewqu', '新区四色图', riskMap),
  partyJobs: page(
    'tavix/xgfgllist',
    '相关方管理',
    () => import('./parties/JobsPage.vue'),
    'pullDown',
  ),
  partyJob: page<{ xgfglid: string; caozuoren: string }>(
    'tavix/xgfglinfo',
    '相关方管理详情',
    () => import('./parties/JobPage.vue'),
  ),
  password: page('tavix/mimaxiugai', '密码修改', () => import('./account/PasswordPage.vue')),
  sampleTabs: page(
    'tavix/zylqgaochu',
    '设备组详情 滑动好使',
    () => import('./samples/TabsPage.vue'),
  ),
  sampleWatchedFilm: page(
    'tavix/zyxqweixianjz',
    '危险介质作业（新区）',
    () => import('./samples/WatchedFilmPage.vue'),
  ),
  oldPlantHazardousMedium: page('tavix/zylqweixianjz', '危险介质作业（老区）', emptyPage),
  sampleNumber: page(
    'tavix/zyxqjiezdqlsx',
    '接装电器临时线作业（新区）',
    () => import('./samples/NumberPage.vue'),
  ),
  oldPlantHotWork: page('tavix/zylqdonghuo', '动火作业（老区）', emptyPage),
  newPlantConfinedSpace: page('tavix/zyxqshouxkj', '受限空间作业（新区）', study),
  oldPlantConfinedSpace: page('tavix/zylqshouxkj', '受限空间作业（老区）', study),
  oldPlantHoisting: page('tavix/zylqdiaozhuang', '吊装作业（老区）', emptyPage),
  monitoringOverview: page(
    'tavix/weixianyjk',
    '危险源监控',
    () => import('./monitoring/OverviewPage.vue'),
  ),
  examStatistics: page(
    'tavix/kstongji',
    '考试统计',
    () => import('./exams/StatisticsPage.vue'),
    'pullDown',
  ),
  examRecordCharts: page('tavix/ksecharts', '考试记录图表', examCharts),
  sampleCharts: page('tavix/echartdemo', '图表样例', () => import('./samples/ChartsPage.vue')),
  examStatisticsCharts: page('tavix/kstjecha', '考试统计图表', examCharts),
  filmPlayer: page('tavix/videoplayer', '视频播放组件', study),
  sampleFilm: page('tavix/videodemo', '视频播放样例', study),
  film: page('tavix/videoxigua', '视频播放', study),
  monitoringMenu: page(
    'tavix/weixianyuanjk',
    '危险源监控',
    () => import('./monitoring/MenuPage.vue'),
  ),
  levels: page('tavix/ldywlist', '雷达液位列表', monitoredDevices, 'pullDown'),
  cs2Points: page('tavix/elhtlist', '二硫化碳列表', monitoredDevices, 'pullDown'),
  emissions: page(
    'tavix/voclist',
    'VOC列表',
    () => import('./monitoring/EmissionsPage.vue'),
    'pullDown',
  ),
  levelHistory: page('tavix/ldywinfo', '雷达液位详情', deviceHistory, 'pullDown'),
  cs2History: page('tavix/elhtinfo', '二硫化碳详情', deviceHistory, 'pullDown'),
  emissionHistory: page('tavix/vocinfo', 'voc详情', emptyPage),
  deviceCurve: page('tavix/wxyqxecha', '危险源曲线', monitoringCharts),
  deviceBars: page('tavix/wxyzztecha', '危险源柱状图', monitoringCharts),
  cs2Curve: page('tavix/elhtqxecha', '二硫化碳曲线', emptyPage),
  cs2Bars: page('tavix/elhtzztecha', '二硫化碳柱状图', monitoringCharts),
  emissionCurve: page('tavix/vocqxecha', 'VOC曲线', monitoringCharts),
  emissionBars: page('tavix/voczztecha', 'voc柱状图', emptyPage),
  permitMenu: page('tavix/zypindex', '作业票', permitMenu),
  permitTemplates: page('tavix/zypmblist', '作业票模板列表', permitList, 'pullDown'),
  permitApplications: page('tavix/zypsqlist', '作业票申请列表', permitList, 'pullDown'),
  permitTasks: page('tavix/zypdblist', '作业票待办列表', permitList, 'pullDown'),
  permitsDone: page('tavix/zypyiblist', '作业票已办列表', permitList, 'pullDown'),
  permitsUnderWay: page('tavix/zyplcinglist', '作业票流程进行中列表', emptyPage),
  permitsEnded: page('tavix/zyplcendlist', '作业票流程已结束列表', emptyPage),
  alarms: page(
    'tavix/wxybjlist',
    '报警列表',
    () => import('./monitoring/AlarmsPage.vue'),
    'pullDown',
  ),
  permitUnderWay: page('tavix/zyplcinginfo', '作业票流程进行中详情', emptyPage),
  permitEnded: page('tavix/zyplcendinfo', '作业票流程已结束详情', emptyPage),
  update: page('tavix/jianchagx', '检查更新', () => import('./account/UpdatePage.vue')),
  permitReport: page('tavix/zypzstlook', '视图详情', permitReport),
  ...permitPages('workAtHeight', 'gc', ['高处作业'], twoGuardians),
  ...permitPages('hotWork', 'dh', ['动火作业'], { ...twoGuardians, Analyst: 'hy' }),
  ...permitPages('confinedSpace', 'sx', ['受限空间作业', '受限作业'], {
    ...twoGuardians,
    Analyst: 'hy',
  }),
  ...permitPages('hoisting', 'dz', ['吊装作业'], oneGuardian),
  ...permitPages('electricalConnection', 'jz', ['接装作业'], oneGuardian),
  ...permitPages('hazardousMedium', 'wx', ['危险介质作业', '危险作业'], twoGuardians),
  ...earlierPermits,
}
// Changes the entries in place, once, as the module loads: login/login becomes pages/login/login.
// An entry must not stand in the table under two names, or it would get the prefix twice. The
// entries of earlierPermits are the same objects that its module exports, so their paths change
// there too and have to be written without the prefix.
for (const entry of Object.values<Page>(pages)) entry.path = `pages/${entry.path}`

/**
 * A union of the literal names, since pages carries no annotation; declared as a record of
 * strings, it would accept any text and the types below would lose what a given page takes.
 */
export type PageName = keyof typeof pages

/** What a page takes, and what its form keeps there. An address may leave out any of it. */
export type QueryOf<Name extends PageName> = Partial<
  NonNullable<(typeof pages)[Name]['view']['takes']>
> & { draft?: unknown; submitted?: unknown; asks?: unknown }

/** What a page answers to the one that opened it. */
export type AnswerOf<Name extends PageName> = (typeof pages)[Name]['view']['answers']

/** The pages that take `Query`, for a component that draws several of them. */
export type PageTaking<Query> = {
  /**
   * A page that does not fit becomes never and drops out of the union. Page<Query> leaves the
   * answer unknown, so the answer plays no part, and a page whose query has more fields than Query
   * fits as well.
   */
  [Name in PageName]: (typeof pages)[Name] extends Page<Query> ? Name : never
}[PageName]

/** The last part of an address: "levelAddressBook" for "pages/addressbook/level-address-book". */
const shortAddress = (path: string) =>
  path
    .slice(path.lastIndexOf('/') + 1)
    .replace(/-(.)/g, (_, letter: string) => letter.toUpperCase())

/**
 * The way in for a name that the compiler cannot know: it comes from outside or is put together. A page is
 * found by its address, with or without the leading slash, by the last part of that, and by its name here.
 */
export function findPage(text: string): PageName | undefined {
  // Takes off one leading slash, so /pages/addressbook/member and pages/addressbook/member are
  // alike. The rest must match exactly: an address with a query behind it finds nothing.
  const address = text.replace(/^\//, '')
  const names = Object.keys(pages) as PageName[]
  // The last part is compared in camel case: addressDetail finds the page at address-detail, the
  // dashed form alone does not.
  const byAddress = names.find((name) =>
    [pages[name].path, shortAddress(pages[name].path)].includes(address),
  )
  // Names in the code come second, so an outside name wins if it is also the name of another page
  // here. Comparing with the listed names, instead of asking whether pages has such a key, keeps
  // out inherited ones such as toString. A text that fits neither way gives undefined, which the
  // caller has to handle.
  return byAddress ?? names.find((name) => name === address)
}
