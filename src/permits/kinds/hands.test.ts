/*
 * Checks every permit kind that loadKinds returns against hand-written lists of "field label"
 * pairs. One test row is made per kind and page, and the page's sections are flattened to the same
 * pair format, so plain string comparison finds what is missing or doubled. A second test compares
 * the applicant's view with the form he filled in.
 */
import { expect, it } from 'vitest'
import { rowsOf, type Page, type PermitKind, type Task } from '../kind'
import { loadKinds } from './index'

/** What nobody may decide without: what, where, when, who and which hazards, by the server's names. */
const everywhere = `
  startTime 预计作业开始时间 endTime 预计作业结束时间 riskIdentify 危险辨识 guardianPerson 监护人`

/**
 * Looked up by the kind's name, so a key has to equal that name exactly. Labels are compared too:
 * a reworded label in a kind must be reworded here.
 */
const work: Record<string, string> = {
  高处作业: `content 作业内容 address 作业地点 height 作业高度(单位:米) type 作业类别
    depart 申请单位 applicantPerson 申请人 workerPerson 作业人 safetyOfficerPerson 安全员
    territorialGuardianPerson 属地监护人(跨区域作业)`,
  动火作业: `content 检修内容 address 动火地点 type 动火方式 generalHotWork 是否一般动火
    fireAnalysis 是否进行动火分析 depart 负责检修部门 applicantPerson 申请人 workerPerson 动火人
    directorPerson 动火负责人 specialNo 特种作业证件号 safetyOfficerPerson 安全员
    territorialGuardianPerson 属地监护人(跨区域作业)`,
  受限空间作业: `content 作业内容 confinedSpaceUnit 受限空间所在单位 confinedSpaceName 受限空间名称
    originalMediaName 原有介质名称 depart 申请单位 applicantPerson 申请人 workerPerson 作业人
    directorPerson 作业现场负责人 safetyOfficerPerson 安全员
    territorialGuardianPerson 属地监护人(跨区域作业)`,
  吊装作业: `content 吊装内容 address 吊装地点 weight 起吊物重量（单位：kg） toolName 吊装工具名称
    workerPerson 吊装人 specialNo 特殊工种作业证号 directorPerson 吊装指挥
    hoistingGuardianPerson 吊装组监护人 safetyOfficerPerson 安全员`,
  接装作业: `address 作业地点 powerPoint 电源接入点 voltage 工作电压(单位：V) powerDevice 用电设备
    power 功率(单位：W) depart 申请单位 applicantPerson 申请人 workerPerson 作业人
    workerPersonNo 作业人电工证号 guardianPersonNo 监护人电工证号`,
  危险介质作业: `content 作业内容 deviceName 设备管道名称 medium 介质 temperature 温度(单位：℃)
    pressure 压力(单位：MPa) depart 申请单位 applicantPerson 申请人 workerPerson 作业人
    directorPerson 作业现场负责人 safetyOfficerPerson 安全员
    territorialGuardianPerson 属地监护人(跨区域作业)`,
}

/**
 * Kept as a single pair because it is also compared by itself, to drop it for kinds without an
 * analyst.
 */
const measured = 'analysis 分析化验列表'
const measures = 'safetyMeasures 安全措施列表'
const briefed = `safetyDiscloserPerson 安全交底人 discloserPerson 接受交底人
  sectionLeaderPerson 工段班组长`

/** What a hand sees beside the work; what was measured only where there is somebody who measures. */
const beside: Record<Task['role'] | 'done', string> = {
  jhr1: `${measured} ${measures} ${briefed}`,
  jhr2: `${measured} ${measures} safetyDiscloserPerson 安全交底人 territorialDepart 属地部门`,
  hy: measured,
  zst: `${measured} ${measures} ${briefed}`,
  ys: `${measured} ${measures} ${briefed} acceptance 验收情况`,
  done: `${measured} ${measures} ${briefed} acceptance 验收情况`,
}

/**
 * A pair is a word, one space, and everything up to the next white space, so a label may not
 * contain spaces. "power 功率(单位：W) depart 申请单位" gives two pairs; text without a match gives an
 * empty list.
 */
const pairs = (text: string) => text.match(/\w+ \S+/g) ?? []

/**
 * Awaited at the top level, since it.each needs its rows before the tests are registered. The done
 * page has no role of its own and is given one, to look up beside like a task.
 */
const hands = (await loadKinds()).flatMap((kind) =>
  [...kind.tasks, { ...kind.done, role: 'done' as const }].map(
    (page: Page & Pick<Task, 'pass'> & { role: Task['role'] | 'done' }) =>
      [kind.name, page.role, kind, page] as const,
  ),
)

/**
 * Sheet and pass count as one page, so a field shown in one and edited in the other is a repeat. A
 * field that the kind does not declare throws here.
 */
const seen = (kind: PermitKind, { sheet, pass = [] }: Page & Pick<Task, 'pass'>) =>
  rowsOf([...sheet, ...pass]).map(({ field }) => `${field} ${kind.fields[field]!.label}`)

it.each(hands)(
  '%s: %s sees all that he decides on, and nothing twice',
  (name, role, kind, page) => {
    const rows = seen(kind, page)
    const wanted = pairs(`${everywhere} ${work[name]} ${beside[role]}`)
    // Without the role hy nobody measures, so the analysis is not demanded.
    const here = kind.hands.includes('hy') ? wanted : wanted.filter((pair) => pair !== measured)
    // Comparing the missing pairs with an empty list makes a failure print them. Extra rows pass.
    expect(here.filter((pair) => !rows.includes(pair))).toEqual([])
    // Keeps a row whose first occurrence lies further up: for a, b, a the last a has index 0 and
    // place 2, so it is reported.
    expect(rows.filter((row, place) => rows.indexOf(row) < place)).toEqual([])
  },
)

it('the applicant reads all that he has entered', async () => {
  // The first kind that fails ends the loop, so later kinds go unchecked in that run.
  for (const kind of await loadKinds()) {
    const own = seen(kind, kind.view)
    const entered = seen(kind, kind.create)
    // Order does not matter, and the view may show more than was entered.
    expect(entered.filter((row) => !own.includes(row))).toEqual([])
  }
})
