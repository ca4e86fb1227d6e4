import type { PageTaking } from '@/pages'
import type { ExamClass, Paper } from './requests'
import { examServer } from './server'
import type { SittingQuery } from './sitting'

/** What the pages differ in on which exams are sat. */
export interface ExamKind {
  clazz: ExamClass
  /** What the user is told first. */
  notice: string[]
  /** Each answer is final, and told at once whether it was right. */
  judges?: boolean
  paper: (examId?: string) => Promise<Paper | undefined> | undefined
}

export type ExamPageName = PageTaking<SittingQuery>

/** By the name of their page. */
export const examKinds: Record<ExamPageName, ExamKind> = {
  formalExam: {
    clazz: 1,
    notice: [
      '1 、正式考试为规定时间内正式考试，随机抽取一定数量的题目（比如 20 分钟 10 道题）， 题型为选择题和判断题。超出规定时间，自动交卷。',
      '2 、正式考试能修改答案，但是不能展示答案解析。左滑下一题，右滑上一题。',
      '3 、考试中点击右上角答题卡按钮可查看当前答题情况，已答题为灰色，未答题为白色线框， 选中为蓝色，当前题默认选中，点击答题卡内标签可快速跳转对应题目。',
      '4 、考试结束后可在考试记录中查看正式考试记录，此外正式考试成绩纳入统计。',
    ],
    paper: (examId) => (examId ? examServer.paperOfExam(examId) : undefined),
  },

  mockExam: {
    clazz: 2,
    notice: [
      '1 、模拟考试为规定时间内考试，随机抽取一定数量的题目（比如 20 分钟 18 道题），题型为选择题和判断题。超出规定时间，自动交卷。',
      '2 、模拟考试选中答案后会自动展示答案解析，但是不能修改答案；多选题点击确定按钮前，可以修改。左滑下一题，右滑上一题。',
      '3 、考试中点击右上角答题卡按钮可查看当前答题情况，答对题为绿色，答错为红色，未答题为白色线框，选中为蓝色，当前题默认选中，点击答题卡内标签可快速跳转对应题目。',
      '4 、考试结束后可在考试记录中查看模拟考试记录，此外模拟考试成绩不纳入统计。',
    ],
    judges: true,
    paper: () => examServer.drawPaper(2),
  },

  dailyQuiz: {
    clazz: 3,
    notice: [
      '1 、日常答题为规定时间内日常答题，随机抽取一定数量的题目（比如 20 分钟 10 道题），题型为选择题和判断题。超出规定时间，自动交卷。',
      '2 、日常答题能修改答案，但是不能展示答案解析。左滑下一题，右滑上一题。',
      '3 、考试中点击右上角答题卡按钮可查看当前答题情况，已答题为灰色，未答题为白色线框，选中为蓝色，当前题默认选中，点击答题卡内标签可快速跳转对应题目。',
      '4 、考试结束后可在考试记录中查看日常答题记录，此外日常答题成绩纳入统计。',
    ],
    paper: () => examServer.drawPaper(3),
  },
}
