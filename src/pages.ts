import type { Component } from 'vue'

/**
 * Every page of the app: its address, its title and where its code is.
 * The addresses are fixed: stored links, notices and other pages name them.
 */
export interface PageEntry {
  path: string
  /** The short name that pages open each other by; the last part of the path unless said otherwise. */
  name?: string
  title: string
  /** Pulling the page down loads its list anew. */
  pullDown?: boolean
  view: () => Promise<{ default: Component }>
}

function page(path: string, title: string, options: Omit<PageEntry, 'path' | 'title'>): PageEntry {
  return { path, title, name: path.slice(path.lastIndexOf('/') + 1), ...options }
}

const emptyPage = () => import('./shell/EmptyPage.vue')
const showcase = () => import('./samples/ShowcasePage.vue')
const newPermit = () => import('./permits/CreatePage.vue')
const permitApplication = () => import('./permits/ApplicationPage.vue')
const permitView = () => import('./permits/ViewPage.vue')
const permitDone = () => import('./permits/DonePage.vue')
const permitTask = () => import('./permits/TaskPage.vue')
const permitList = () => import('./permits/lists/ListPage.vue')
const permitMenu = () => import('./permits/lists/MenuPage.vue')
/** What an earlier form of a permit is comes with it alone. */
const earlier = (view: PageEntry['view']) => async () => {
  const [code] = await Promise.all([view(), import('./permits/earlier/earlierPages')])
  return code
}
const samplePermit = earlier(() => import('./permits/earlier/SamplePage.vue'))
const permitReport = () => import('./permits/ReportPage.vue')
const study = () => import('./training/StudyPage.vue')
const materials = () => import('./training/MaterialsPage.vue')
const riskMap = () => import('./patrol/MapPage.vue')
const monitoredDevices = () => import('./monitoring/DevicesPage.vue')
const deviceHistory = () => import('./monitoring/HistoryPage.vue')
const monitoringCharts = () => import('./monitoring/ChartsPage.vue')
const danger = () => import('./dangers/DangerPage.vue')
const emergencyList = () => import('./emergency/ListPage.vue')
const pendingEmergency = () => import('./emergency/PendingPage.vue')
const doneEmergency = () => import('./emergency/DonePage.vue')
const exam = () => import('./exams/ExamPage.vue')
const examCharts = () => import('./exams/ChartsPage.vue')

export const entryPage = 'pages/index/index'
export const signInPage = 'pages/login/login'

export const pages: PageEntry[] = [
  page('pages/index/index', '主页', { view: () => import('./home/TabBarPage.vue') }),
  page('pages/basics/layout', 'layout', { view: showcase }),
  page('pages/basics/background', 'background', { view: showcase }),
  page('pages/basics/text', 'basictext', { name: 'basictext', view: showcase }),
  page('pages/basics/icon', 'icon', { view: showcase }),
  page('pages/basics/button', 'button', { view: showcase }),
  page('pages/basics/design', 'design', { view: showcase }),
  page('pages/basics/tag', 'tag', { view: showcase }),
  page('pages/basics/avatar', 'avatar', { view: showcase }),
  page('pages/basics/progress', 'progress', { name: undefined, view: showcase }),
  page('pages/basics/shadow', 'shadow', { view: showcase }),
  page('pages/basics/loading', 'loading', { name: undefined, view: showcase }),
  page('pages/component/bar', 'bar', { view: showcase }),
  page('pages/component/nav', 'nav', { view: showcase }),
  page('pages/component/list', 'cmplist', { name: 'cmplist', view: showcase }),
  page('pages/component/card', 'card', { view: showcase }),
  page('pages/component/form', 'form', { view: showcase }),
  page('pages/component/timeline', 'timeline', { view: showcase }),
  page('pages/component/chat', 'chat', { view: showcase }),
  page('pages/component/swiper', 'swiper', { view: showcase }),
  page('pages/component/modal', 'modal', { view: showcase }),
  page('pages/component/steps', 'steps', { view: showcase }),
  page('pages/plugin/indexes', 'plugindexes', { name: 'plugindexes', view: showcase }),
  page('pages/plugin/animation', 'animation', { view: showcase }),
  page('pages/plugin/drawer', 'drawer', { view: showcase }),
  page('pages/plugin/verticalnav', 'verticalnav', { view: showcase }),
  page('pages/home/home', '首页', { view: () => import('./home/HomeTab.vue') }),
  page('pages/login/login', '登录', { view: () => import('./account/SignInPage.vue') }),
  page('pages/user/userexit', '退出', { view: () => import('./account/ExitMenuPage.vue') }),
  page('pages/user/userdetail', '个人详情', { view: () => import('./account/UserDetailPage.vue') }),
  page('pages/user/useredit', '个人编辑', { view: () => import('./account/UserEditPage.vue') }),
  page('pages/user/people', '个人中心', { view: () => import('./account/ProfileTab.vue') }),
  page('pages/common/exit', '退出', { view: () => import('./account/SignOutPage.vue') }),
  page('pages/common/success', 'success', { view: () => import('./account/ResultPage.vue') }),
  page('pages/user/location', '定位', { view: () => import('./account/LocationPage.vue') }),
  page('pages/addressbook/address-book', '通讯录', {
    name: 'addressBook',
    view: () => import('./directory/AlphabetPage.vue'),
  }),
  page('pages/addressbook/level-address-book', '通讯录', {
    name: 'levelAddressBook',
    view: () => import('./directory/DepartmentTreePage.vue'),
  }),
  page('pages/addressbook/member', '部门成员', {
    view: () => import('./directory/MembersPage.vue'),
  }),
  page('pages/addressbook/address-detail', '个人信息', {
    name: 'addressDetail',
    view: () => import('./directory/PersonPage.vue'),
  }),
  page('pages/annotation/annotationList', '通知公告', {
    pullDown: true,
    view: () => import('./announcements/AnnouncementsPage.vue'),
  }),
  page('pages/annotation/annotationDetail', '通知详情', {
    view: () => import('./announcements/AnnouncementPage.vue'),
  }),
  page('pages/common/helloWorld', 'helloWorld', {
    view: () => import('./samples/FormPage.vue'),
  }),
  page('pages/tavix/fengxiangk', '风险管控', {
    pullDown: true,
    view: () => import('./patrol/TasksPage.vue'),
  }),
  page('pages/tavix/listtestaa', '动态列表测试', {
    view: () => import('./samples/ListPage.vue'),
  }),
  page('pages/tavix/fxfenjigk', '风险分级管控', {
    pullDown: true,
    view: () => import('./patrol/GradingPage.vue'),
  }),
  page('pages/tavix/xunjianryxc', '巡检人员巡查', {
    view: () => import('./patrol/PatrolPage.vue'),
  }),
  page('pages/scanaa/scanaa', '扫一扫', { view: () => import('./patrol/ScanTab.vue') }),
  page('pages/camerass/camerass', '随手拍', { view: () => import('./dangers/SnapshotTab.vue') }),
  page('pages/tavix/xunjscan', '巡检扫一扫', { view: () => import('./patrol/ScanStubPage.vue') }),
  page('pages/tavix/xunjianinfo', '巡检详情', { view: () => import('./patrol/MeasurePage.vue') }),
  page('pages/tavix/upimgccc', '上传图片', { view: emptyPage }),
  page('pages/tavix/tongxunlu', '通讯录', {
    pullDown: true,
    view: () => import('./directory/ContactsPickerPage.vue'),
  }),
  page('pages/tavix/yhzhili', '隐患治理', {
    pullDown: true,
    view: () => import('./dangers/DangersPage.vue'),
  }),
  page('pages/tavix/yhzlinfo', '隐患治理未整改', { view: danger }),
  page('pages/tavix/yhzlwys', '隐患治理未验收', { view: danger }),
  page('pages/tavix/yhzlysdone', '隐患治理已验收', { view: danger }),
  page('pages/tavix/xjdoneinfo', '已巡检详情', { view: () => import('./patrol/LogPage.vue') }),
  page('pages/tavix/yhzldemo', '隐患测试', {
    pullDown: true,
    view: () => import('./dangers/ListSamplePage.vue'),
  }),
  page('pages/tavix/yjyanlian', '应急演练', { pullDown: true, view: emergencyList }),
  page('pages/tavix/yjxiangy', '应急响应', { pullDown: true, view: emergencyList }),
  page('pages/tavix/signature', '签名', { view: emptyPage }),
  page('pages/tavix/yjylnodo', '应急演练未执行', { view: pendingEmergency }),
  page('pages/tavix/yjyldone', '应急演练已执行', { view: doneEmergency }),
  page('pages/tavix/yjxynodo', '应急响应未执行', { view: pendingEmergency }),
  page('pages/tavix/yjxydone', '应急响应已执行', { view: doneEmergency }),
  page('pages/tavix/yjguanli', '应急管理', { view: () => import('./emergency/MenuPage.vue') }),
  page('pages/tavix/jiaoyupx', '教育培训', { view: study }),
  page('pages/tavix/anquanpx', '安全培训', { view: () => import('./training/MenuPage.vue') }),
  page('pages/tavix/kaoshizl', '考试专栏', { view: () => import('./exams/MenuPage.vue') }),
  page('pages/tavix/moniks', '模拟考试', { view: exam }),
  page('pages/tavix/zhshks', '正式考试', { view: exam }),
  page('pages/tavix/richdati', '日常答题', { view: exam }),
  page('pages/tavix/kaoshijl', '考试记录', {
    pullDown: true,
    view: () => import('./exams/RecordsPage.vue'),
  }),
  page('pages/tavix/zhshkslist', '正式考试列表', {
    pullDown: true,
    view: () => import('./exams/FormalListPage.vue'),
  }),
  page('pages/tavix/videolist', '视频列表', { pullDown: true, view: materials }),
  page('pages/tavix/videoinfo', '视频详情', { view: study }),
  page('pages/tavix/pdflist', '文件列表', { pullDown: true, view: materials }),
  page('pages/tavix/pdfinfo', '文件详情', { view: study }),
  page('pages/tavix/webviewkk', '文件预览', { view: study }),
  page('pages/tavix/videoplay', '视频播放', { view: study }),
  page('pages/tavix/gongsilist', '公司列表', {
    pullDown: true,
    view: () => import('./directory/CompanyPickerPage.vue'),
  }),
  page('pages/tavix/bumenlist', '部门列表', {
    pullDown: true,
    view: () => import('./directory/DepartmentPickerPage.vue'),
  }),
  page('pages/tavix/fxfjgkinfo', '风险分级管控详情-巡检列表', {
    pullDown: true,
    view: () => import('./patrol/RoundsPage.vue'),
  }),
  page('pages/tavix/sisetu', '四色图', { view: () => import('./patrol/MapMenuPage.vue') }),
  page('pages/tavix/sstoldqu', '老区四色图', { view: riskMap }),
  page('pages/tavix/sstnewqu', '新区四色图', { view: riskMap }),
  page('pages/tavix/xgfgllist', '相关方管理列表', {
    pullDown: true,
    view: () => import('./parties/JobsPage.vue'),
  }),
  page('pages/tavix/xgfglinfo', '相关方管理详情', {
    view: () => import('./parties/JobPage.vue'),
  }),
  page('pages/tavix/mimaxiugai', '密码修改', { view: () => import('./account/PasswordPage.vue') }),
  page('pages/tavix/zuoyepiao', '作业票', { view: permitMenu }),
  page('pages/tavix/zyxqgaochu', '高处作业（新区）', { view: samplePermit }),
  page('pages/tavix/zylqgaochu', '高处作业（老区）', {
    view: () => import('./samples/TabsPage.vue'),
  }),
  page('pages/tavix/zyxqweixianjz', '危险介质作业（新区）', {
    view: () => import('./samples/WatchedFilmPage.vue'),
  }),
  page('pages/tavix/zylqweixianjz', '危险介质作业（老区）', { view: emptyPage }),
  page('pages/tavix/zyxqjiezdqlsx', '接装电器临时线作业（新区）', {
    view: () => import('./samples/NumberPage.vue'),
  }),
  page('pages/tavix/zylqjiezdqlsx', '接装电器临时线作业（老区）', { view: earlier(permitTask) }),
  page('pages/tavix/zyxqdonghuo', '动火作业（新区）', { view: earlier(newPermit) }),
  page('pages/tavix/zylqdonghuo', '动火作业（老区）', { view: emptyPage }),
  page('pages/tavix/zyxqshouxkj', '受限空间作业（新区）', { view: study }),
  page('pages/tavix/zylqshouxkj', '受限空间作业（老区）', { view: study }),
  page('pages/tavix/zyxqdiaozhuang', '吊装作业（新区）', { view: earlier(permitView) }),
  page('pages/tavix/zylqdiaozhuang', '吊装作业（老区）', { view: emptyPage }),
  page('pages/tavix/zyxqgcfqr', '高处作业发起人视图（新区）', { view: earlier(newPermit) }),
  page('pages/tavix/zyxqgcjhra', '高处作业监护人视图1（新区）', { view: samplePermit }),
  page('pages/tavix/zyxqgcjhrb', '高处作业监护人视图2（新区）', { view: samplePermit }),
  page('pages/tavix/zyxqgczst', '高处作业总视图（新区）', { view: samplePermit }),
  page('pages/tavix/weixianyjk', '危险源监控', {
    view: () => import('./monitoring/OverviewPage.vue'),
  }),
  page('pages/tavix/kstongji', '考试统计', {
    pullDown: true,
    view: () => import('./exams/StatisticsPage.vue'),
  }),
  page('pages/tavix/ksecharts', '考试图表', { view: examCharts }),
  page('pages/tavix/echartdemo', '图表样例', { view: () => import('./samples/ChartsPage.vue') }),
  page('pages/tavix/kstjecha', '考试统计图表', { view: examCharts }),
  page('pages/tavix/videoplayer', '视频播放组件', { view: study }),
  page('pages/tavix/videodemo', '视频播放样例', { view: study }),
  page('pages/tavix/videoxigua', '视频播放', { view: study }),
  page('pages/tavix/weixianyuanjk', '危险源监控', {
    view: () => import('./monitoring/MenuPage.vue'),
  }),
  page('pages/tavix/ldywlist', '雷达液位列表', { pullDown: true, view: monitoredDevices }),
  page('pages/tavix/elhtlist', '二硫化碳列表', { pullDown: true, view: monitoredDevices }),
  page('pages/tavix/voclist', 'VOC列表', {
    pullDown: true,
    view: () => import('./monitoring/EmissionsPage.vue'),
  }),
  page('pages/tavix/ldywinfo', '雷达液位详情', { pullDown: true, view: deviceHistory }),
  page('pages/tavix/elhtinfo', '二硫化碳详情', { pullDown: true, view: deviceHistory }),
  page('pages/tavix/vocinfo', 'voc详情', { pullDown: true, view: emptyPage }),
  page('pages/tavix/wxyqxecha', '危险源曲线', { view: monitoringCharts }),
  page('pages/tavix/wxyzztecha', '危险源柱状图', { view: monitoringCharts }),
  page('pages/tavix/elhtqxecha', '二硫化碳曲线', { view: emptyPage }),
  page('pages/tavix/elhtzztecha', '二硫化碳柱状图', { view: monitoringCharts }),
  page('pages/tavix/vocqxecha', 'voc曲线', { view: monitoringCharts }),
  page('pages/tavix/voczztecha', 'voc柱状图', { view: emptyPage }),
  page('pages/tavix/zypindex', '作业票入口', { view: permitMenu }),
  page('pages/tavix/zypmblist', '作业票模板列表', { pullDown: true, view: permitList }),
  page('pages/tavix/zypsqlist', '作业票申请列表', { pullDown: true, view: permitList }),
  page('pages/tavix/zypdblist', '作业票待办列表', { pullDown: true, view: permitList }),
  page('pages/tavix/zypyiblist', '作业票已办列表', { pullDown: true, view: permitList }),
  page('pages/tavix/zyplcinglist', '作业票流程进行中列表', { pullDown: true, view: emptyPage }),
  page('pages/tavix/zyplcendlist', '作业票流程已结束列表', { pullDown: true, view: emptyPage }),
  page('pages/tavix/wxybjlist', '危险源报警数据列表', {
    pullDown: true,
    view: () => import('./monitoring/AlarmsPage.vue'),
  }),
  page('pages/tavix/zypsqinfo', '作业票申请详情', { view: earlier(permitApplication) }),
  page('pages/tavix/zypsqinfogc', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypsqinfowx', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypsqinfodh', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypsqinfodz', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypsqinfojz', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypsqinfosx', '作业票申请详情', { view: permitApplication }),
  page('pages/tavix/zypdbinfo', '作业票待办详情', { view: earlier(permitTask) }),
  page('pages/tavix/zypdbjhrb', '作业票待办监护人视图2', { view: earlier(permitTask) }),
  page('pages/tavix/zypdbzst', '作业票待办总视图', { view: earlier(permitTask) }),
  page('pages/tavix/zyplcinginfo', '作业票流程进行中详情', { view: emptyPage }),
  page('pages/tavix/zyplcendinfo', '作业票流程已结束详情', { view: emptyPage }),
  page('pages/tavix/zypsqlook', 'zypsqlook', { name: undefined, view: earlier(permitView) }),
  page('pages/tavix/zypsqlookgc', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypsqlookdh', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypsqlookdz', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypsqlookjz', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypsqlooksx', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypsqlookwx', '作业票申请详情(只看)', { view: permitView }),
  page('pages/tavix/zypdbdhfqr', '作业票待办动火发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbdhhy', '作业票待办动火分析化验视图', { view: permitTask }),
  page('pages/tavix/zypdbdhjhra', '作业票待办动火监护人视图1', { view: permitTask }),
  page('pages/tavix/zypdbdhjhrb', '作业票待办动火监护人视图2', { view: permitTask }),
  page('pages/tavix/zypdbdhzst', '作业票待办动火总视图', { view: permitTask }),
  page('pages/tavix/zypdbdhys', '作业票待办动火验收视图', { view: permitTask }),
  page('pages/tavix/zypdbsxfqr', '受限空间作业发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbsxhy', '受限空间作业化验视图', { view: permitTask }),
  page('pages/tavix/zypdbsxzst', '受限空间作业总视图', { view: permitTask }),
  page('pages/tavix/zypdbsxjhra', '受限空间作业监护人视图1', { view: permitTask }),
  page('pages/tavix/zypdbsxjhrb', '受限空间作业监护人视图2', { view: permitTask }),
  page('pages/tavix/zypdbsxys', '受限空间作业验收视图', { view: permitTask }),
  page('pages/tavix/zypdbdzfqr', '吊装作业发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbdzzst', '吊装作业总视图', { view: permitTask }),
  page('pages/tavix/zypdbdzjhr', '吊装作业监护人视图', { view: permitTask }),
  page('pages/tavix/zypdbjzfqr', '接装作业发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbjzzst', '接装作业总视图', { view: permitTask }),
  page('pages/tavix/zypdbjzjhr', '接装作业监护人视图', { view: permitTask }),
  page('pages/tavix/zypdbwxfqr', '危险介质作业发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbwxzst', '危险介质作业总视图', { view: permitTask }),
  page('pages/tavix/zypdbwxjhra', '危险介质作业监护人视图1', { view: permitTask }),
  page('pages/tavix/zypdbwxjhrb', '危险介质作业监护人视图2', { view: permitTask }),
  page('pages/tavix/zypyibinfo', '作业票已办详情', { view: earlier(permitDone) }),
  page('pages/tavix/zypyibinfogc', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/zypyibinfodh', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/zypyibinfosx', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/zypyibinfodz', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/zypyibinfojz', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/zypyibinfowx', '作业票已办详情', { view: permitDone }),
  page('pages/tavix/jianchagx', '检查更新', { view: () => import('./account/UpdatePage.vue') }),
  page('pages/tavix/zypdbgcfqr', '高处作业发起人视图', { view: newPermit }),
  page('pages/tavix/zypdbgczst', '高处作业总视图', { view: permitTask }),
  page('pages/tavix/zypdbgcjhra', '高处作业监护人视图1', { view: permitTask }),
  page('pages/tavix/zypdbgcjhrb', '高处作业监护人视图2', { view: permitTask }),
  page('pages/tavix/zypdbgcys', '高处作业验收视图', { view: permitTask }),
  page('pages/tavix/zypdbdzys', '吊装作业验收视图', { view: permitTask }),
  page('pages/tavix/zypdbjzys', '接装作业验收视图', { view: permitTask }),
  page('pages/tavix/zypdbwxys', '危险介质作业验收视图', { view: permitTask }),
  page('pages/tavix/zypzstlook', '作业票总视图只看', { view: permitReport }),
]

const byAddress = new Map<string, PageEntry>()
for (const entry of pages) {
  byAddress.set(entry.path, entry)
  if (entry.name) byAddress.set(entry.name, entry)
}

/** Finds a page by its path, with or without the leading slash, or by its name. */
export function findPage(pathOrName: string): PageEntry | undefined {
  return byAddress.get(pathOrName.replace(/^\//, ''))
}
