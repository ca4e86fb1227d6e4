/*
 * Each record in a table is fed to a page in place of the server's answer, and the page must show
 * the values beside the right labels and in the right order. Most values are simply the names of
 * their own fields, so a value that lands in the wrong place can be told from the text. One test
 * is made for each entry: it signs in, sets the answers, opens the address and, where `then` is
 * given, taps the record and reads the page behind it.
 */
import { expect, test } from './app'
import { top } from './permitSteps'
import { answerWith, nameEach } from './steps'

/**
 * The keys of `answers` become part of a regular expression, so a question mark in them must be
 * escaped. In `says` and `then` a space means that anything may stand between two words, while
 * words written together must follow each other directly.
 */
interface Shown {
  page: string
  /** What the server gives, by the path of the question. */
  answers: Record<string, unknown>
  /** What the page says, from one place to the next. */
  says: string
  /** What the page says to which a tap on the record leads. */
  then?: string
}

/**
 * `nameEach` makes an object whose values are the given names, so `realname` is shown as
 * "realname". Codes such as `sex` need a real value, because the page turns them into words: 2
 * becomes 女.
 */
const person = {
  ...nameEach('id username realname birthday orgCode post phone telephone email departName'),
  sex: 2,
}
const message = {
  ...nameEach('id anntId titile msgAbstract msgContent sender'),
  sendTime: '2026-03-07 08:05:10',
}
const plan = nameEach('id drillId accidentId nodeType subNodeInfo operateTime')
const exam = { ...nameEach('id title content createTime startTime endTime'), clazz: 3 }
/**
 * All nine numbers differ, so two figures that were exchanged would show. The five scores are the
 * heads in the bands: `score20` appears as 0-20分：共1人.
 */
const figures = {
  ...{ totalUserCount: 55, passed: 21, unPassed: 22, notPresentExam: 12 },
  ...{ score20: 1, score40: 2, score60: 3, score80: 4, score100: 5 },
}
const application = nameEach('id title processName currTaskName createTime applyTime')
/**
 * The duration is in milliseconds: 61,000 make 61 seconds, which the page writes as 1 分钟 1 秒. The
 * value was chosen past one minute, so both units appear.
 */
const task = {
  ...nameEach('id name processName owner applyer createTime deleteReason comment procInstId'),
  ...{ priority: 2, duration: 61_000, routeName: '@/views/qelv_kmrt/activiti/form/workHighForm' },
}
const step = {
  ...nameEach('name deleteReason comment createTime endTime'),
  ...{ assignees: [{ realname: 'realname' }], duration: 61_000 },
}

/** A record goes in, and these words are on the screen. */
const records: Shown[] = [
  {
    page: 'user/userdetail',
    answers: { '/sys/user/queryById': person },
    says: '姓名realname 性别女 生日birthday 手机phone 邮箱email',
  },
  {
    page: 'addressbook/member',
    answers: { '/sys/user/queryByOrgCodeForAddressList': [person], '/sys/position/list': [] },
    says: 'realnamepost',
    then: 'realname post 手机phone 邮箱email 部门departName',
  },
  {
    page: 'annotation/annotationList',
    answers: {
      '/sysAnnouncementSend/getMyAnnouncementSend': [message],
      '/sysAnnouncementSend/editByAnntIdAndUserId': {},
    },
    says: 'titile msgAbstract 2026-03-07',
    then: 'titile sender 2026-03-07 08:05:10 msgContent',
  },
  {
    page: 'tavix/pdflist',
    answers: { '/getDocList': [{ ...nameEach('id title keyWord createTime'), fileUrl: 'a.doc' }] },
    says: 'title keyWor...createTime',
    then: '此文件不能在这里查看',
  },
  {
    page: 'tavix/yjyanlian',
    answers: {
      '/getDrillPlanLogList': [plan],
      '/getDrillPlan': [{ indexN: 4, step: 'step' }],
    },
    says: 'nodeTypesubNodeInfooperateTime',
    then: '演练名称nodeType 演练详情subNodeInfo 演练时间operateTime 第4步 step',
  },
  {
    page: 'tavix/zhshkslist',
    answers: {
      '/onlinePhone': [{ ...exam, totalScore: 90, qualifyScore: 70, totalTime: 45, state: 0 }],
    },
    says: `考试名称：title 考试内容：content 考试满分：90 及格线：70 考试时长(单位:分钟)：45
      开始日期：startTime 截止日期：endTime 考试状态：可以考试`,
  },
  {
    page: 'tavix/kaoshijl',
    answers: {
      '/getMyExamHistory': {
        records: [{ ...exam, examId: '7', userScore: 70, qualifyScore: 70 }],
      },
      '/getExamData\\?examId=7&quizDate=createTime': figures,
    },
    says: '考试名称：title 考试时间：createTime 考试得分：70 考试结果：考试合格',
    then: '考试名称title 考试时间createTime 考试类型：正式考试 总考试人数：55',
  },
  {
    page: 'tavix/kstongji',
    answers: { '/exam/paging': [exam], '/getExamData': figures },
    says: `考试名称：title 考试类型：日常答题 开始时间：startTime 截止时间：endTime
      考试时间：createTime 考试内容：content`,
    then: `考试名称title 开始时间startTime 结束时间endTime 考试内容content 考试类型：日常答题
      0-20分：共1人 总考试人数：55 20-40分：共2人 通过考试：21 40-60分：共3人 未通过考试：22
      60-80分：共4人 未参加考试：12 80-100分：共5人`,
  },
  {
    page: 'tavix/zypmblist',
    answers: {
      '/activiti_process/listData': [
        { ...nameEach('id name description createTime updateTime'), version: 3, status: 1 },
      ],
    },
    says: `模板名称：name 模板描述：description 版本号码：v.3 模板状态：已激活
      创建时间：createTime 更新时间：updateTime`,
  },
  {
    page: 'tavix/zypsqlist',
    answers: { '/actBusiness/listData': [{ ...application, status: 1, result: 3 }] },
    says: `作业标题：title 所属流程：processName 当前环节：currTaskName 审批状态：处理中
      审批结果：驳回 创建时间：createTime 申请时间：applyTime`,
  },
  {
    page: 'tavix/zypdblist',
    answers: { '/actTask/todoList': [task] },
    says: `任务名称：name 所属流程：processName 委托人：owner 发起人：applyer 优先级：紧急
      流程状态：已激活 创建时间：createTime`,
  },
  {
    page: 'tavix/zypyiblist',
    answers: {
      '/actTask/doneList': [task],
      '/actBusiness/getForm': { id: 1 },
      '/actTask/historicFlow/procInstId': [step],
    },
    says: `任务名称：name 所属流程：processName 委托人：owner 发起人：applyer 优先级：紧急
      审批操作：deleteReason 审批意见：comment 流程耗时：1 分钟 1 秒 创建时间：createTime`,
    then: `name 处理人：realname 审批操作：deleteReason 审批意见：comment 流程耗时：1 分钟 1 秒
      创建时间：createTime 完成时间：endTime`,
  },
]

for (const { page: address, answers, says, then } of records)
  test(`${address} shows each value in its place`, async ({ as }) => {
    // Signing in comes first and the page under test is opened last, so the answers are in place
    // before that page asks for anything.
    const page = await as('zhangwei')
    // The path must end there or go on with a query. Without this, `/getDrillPlan` would also
    // answer `/getDrillPlanLogList`, and the list would receive the steps of a drill.
    for (const [path, result] of Object.entries(answers))
      await answerWith(page, new RegExp(`${path}(\\?|$)`), result)
    // Brackets and dots are escaped first, as in `v.3`; then each gap becomes `.*`. In the other
    // order the dots of the inserted `.*` would be escaped too and match nothing but a real dot.
    const inTurn = (words: string) =>
      new RegExp(words.replace(/[().]/g, '\\$&').replace(/\s+/g, '.*'))
    await page.goto(`/#/pages/${address}`)
    await expect(top(page)).toHaveText(inTurn(says))
    if (!then) return
    // The first word of `says` finds the button to tap. It must fit a single button, since
    // Playwright refuses to click when several match.
    await top(page)
      .locator('button', { hasText: says.split(' ')[0] })
      .click()
    await expect(top(page)).toHaveText(inTurn(then))
  })
