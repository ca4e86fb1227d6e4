/*
 * Builds the practice jobs of contractors together with the papers they refer to. Short outlines
 * are written down by hand; practiceJobs expands each into a full record, with dates counted back
 * from today and texts joined as the app expects them. On the way it draws licences, work cards
 * and plan pages and collects them in one map by path. The caller has to store that map, or the
 * paths in the records lead nowhere.
 */
import { dateAgo } from '../dates.ts'
import { licence, planPage, workCard } from './papers.ts'

/** A job that a contractor's people do in the plant. */
interface Job {
  /**
   * Counted up from 601 in the order of the outlines.
   */
  id: string
  rpName: string
  job: string
  /**
   * Empty when the outline names no department; so is operator when nobody looks after the job.
   */
  departId: string
  /** The user name of the plant's own person who looks after the job. */
  operator: string
  operateTime: string
  workers: string
  /**
   * Each person with trade and card number in brackets, joined by "、".
   */
  specials: string
  /** Stored files, joined by commas. */
  attachments: string
  /**
   * The steps of the plan, joined by "；".
   */
  scheme: string
  schemeAttachments: string
}

/**
 * One job with its lists of training, dangers found and drills. A list is empty when the outline
 * has nothing for it.
 */
export interface JobRecord {
  rp: Job
  edu: { id: string; timeT: string; content: string; teacher: string; qualified: string }[]
  danger: {
    id: string
    timeT: string
    description: string
    rectify: string
    checkTime: string
    officer: string
  }[]
  emer: { id: string; timeT: string; content: string; assess: string; qualified: string }[]
}

/**
 * What the licences print about a company. The head is also named as the officer of each danger
 * found on its jobs.
 */
interface Party {
  name: string
  head: string
  founded: string
  scope: string
}

/**
 * Checked with satisfies, not annotated, so the keys stay known and an outline can name only a
 * company that exists here.
 */
const parties = {
  coating: {
    name: '北岭防腐工程有限公司',
    head: '冯建业',
    founded: '2009年04月12日',
    scope: '防腐保温工程、脚手架搭设、设备清洗',
  },
  lifting: {
    name: '云川设备安装有限公司',
    head: '陶大鹏',
    founded: '2013年09月03日',
    scope: '机电设备安装、起重吊装、压力管道安装',
  },
  cleaning: {
    name: '清源工业清洗服务部',
    head: '邱小红',
    founded: '2018年01月22日',
    scope: '工业设备清洗、管道疏通、污水池清淤',
  },
  electric: {
    name: '赛恩电气技术有限公司',
    head: '罗一鸣',
    founded: '2011年11月08日',
    scope: '电气设备检修、仪表调试、防雷检测',
  },
} satisfies Record<string, Party>

/**
 * Everybody listed under specials in an outline needs an entry here, because the work card and the
 * job's text read the trade without a check.
 */
const trades: Record<string, string> = {
  周建国: '焊接与热切割作业',
  韩志刚: '高处作业',
  陶永胜: '起重机指挥',
  钱学礼: '起重机司机',
  罗小东: '高压电工作业',
  丁海燕: '低压电工作业',
  雷长河: '有限空间作业',
}

/**
 * Worked out from the first two characters of the name, so the same person has the same number on
 * the card and in the job. A remainder of 7 from the second character gives 1982. A name of one
 * character would give NaN.
 */
const numberOf = (name: string) =>
  `T41****${1975 + (name.charCodeAt(1) % 25)}0${1 + (name.charCodeAt(0) % 9)}15****`

/** A job as it is written down here. */
interface Outline {
  /**
   * Without a company the job has no papers, and its name and officer stay empty.
   */
  party?: keyof typeof parties
  job: string
  departId?: string
  operator?: string
  /** Days since the job. */
  days: number
  workers?: string[]
  specials?: string[]
  /** How many qualification papers were handed in: first the company's, then the people's. */
  papers?: number
  scheme?: string[]
  /** How many pages the plan has. */
  pages?: number
  /** A stored document that belongs to the plan. */
  document?: string
  /**
   * In order of time: the first lesson is dated three days before the job, the second two days
   * before.
   */
  taught?: { what: string; failed?: boolean }[]
  found?: [what: string, mended: string][]
  drilled?: [what: string, verdict: string][]
}

/** As offices name their scans. */
export const scannedRules = 'upload/practice/受限空间作业须知 [盖章].pdf'

/**
 * Ordered from the newest job to the oldest, and nothing sorts them later. Ids and paper paths
 * follow from the position, so an outline put in between changes those of all that come after it.
 */
const outlines: Outline[] = [
  {
    party: 'coating',
    job: '二硫化碳储罐区管廊防腐刷漆',
    departId: '81',
    operator: 'ayiguli',
    days: 0,
    workers: ['周建国', '韩志刚', '冯小军', '彭立新', '孟庆祥'],
    specials: ['周建国', '韩志刚'],
    papers: 5,
    scheme: [
      '搭设脚手架，验收合格后挂绿牌',
      '罐区内只用铜刷和手工除锈',
      '检测可燃气体，每小时一次',
      '涂刷底漆两道，面漆一道',
      '拆除脚手架，清点工具和人数',
    ],
    pages: 3,
    taught: [
      { what: '二硫化碳的燃爆特性、罐区禁止事项、逃生路线和集合点。' },
      { what: '脚手架作业要求，安全带高挂低用。' },
    ],
    found: [
      [
        '脚手架第二层缺少踢脚板，工具直接放在架板边缘。',
        '当场补装踢脚板，工具放入工具袋，班组重新交底。',
      ],
    ],
    drilled: [
      ['罐区报警后撤离到2号集合点。', '五人用时1分50秒，路线正确，一人没有带对讲机，已经纠正。'],
    ],
  },
  {
    party: 'lifting',
    job: '3号黄化机减速箱吊装更换',
    departId: '31',
    operator: 'liuyang',
    days: 1,
    workers: ['陶永胜', '钱学礼', '石磊'],
    specials: ['陶永胜', '钱学礼'],
    papers: 1,
    scheme: ['切断电源并挂牌上锁', '设警戒区，专人看护', '试吊离地20厘米，停留五分钟', '就位找正'],
    pages: 1,
    taught: [{ what: '吊装“十不吊”、指挥手势、现场警戒。' }],
  },
  {
    party: 'cleaning',
    job: '污水处理站沉淀池清淤',
    departId: '20',
    operator: 'luweidong',
    days: 3,
    workers: ['雷长河', '邱大勇', '向前进', '向东方', '田万里', '何家宝', '苏木'],
    specials: ['雷长河'],
    papers: 2,
    scheme: ['强制通风三十分钟', '检测氧含量、硫化氢', '系安全绳下池，池上两人监护'],
    pages: 2,
    document: scannedRules,
    taught: [
      { what: '有限空间先通风、再检测、后作业。', failed: true },
      { what: '补考：有限空间作业。' },
    ],
    found: [
      ['监护人短时离开池口。', '停工十分钟，更换监护人并扣分。'],
      ['送风机软管没有伸到池底。', '软管接长，重新检测合格。'],
    ],
    drilled: [['池内人员晕倒的救援。', '先送风后施救，三脚架使用熟练。']],
  },
  {
    party: 'electric',
    job: '热电车间6kV开关柜预防性试验',
    departId: '50',
    operator: 'jiangtao',
    days: 6,
    workers: ['罗小东', '丁海燕'],
    specials: ['罗小东', '丁海燕'],
    papers: 4,
    scheme: ['办理停电工作票', '验电、放电、挂接地线', '逐柜试验并记录'],
    pages: 4,
    taught: [{ what: '倒闸操作、验电接地、与带电部位的安全距离。' }],
  },
  { job: '零星维修', days: 8 },
  {
    party: 'lifting',
    job: '氨纶纺丝楼货梯导轨更换和配重调整，含机房主机底座加固、层门联动装置检修以及试运行前的限速器校验',
    departId: '42',
    operator: 'yuting',
    days: 11,
    workers: ['陶永胜', '石磊', '钱学礼', '欧阳振华'],
    specials: ['陶永胜', '钱学礼'],
    papers: 3,
    scheme: ['每层层门加锁并挂牌', '井道内系双钩安全带', '试运行二十次无异常后交付'],
    pages: 1,
  },
  {
    party: 'cleaning',
    job: '酸站换热器化学清洗',
    departId: '33',
    operator: 'tianxiaoyu',
    days: 16,
    workers: ['邱大勇', '何家宝'],
    papers: 1,
    scheme: ['隔离换热器并加盲板', '配制清洗液，穿防酸服', '废液送污水处理站中和'],
    taught: [{ what: '酸液灼伤急救，洗眼器位置和使用。' }],
  },
  {
    party: 'coating',
    job: '原液车间楼顶保温层修补',
    departId: '31',
    operator: 'li_ming',
    days: 22,
    workers: ['韩志刚', '冯小军', '彭立新'],
    specials: ['韩志刚'],
    papers: 2,
  },
  {
    party: 'electric',
    job: '全厂防雷接地检测',
    departId: '60',
    operator: 'chen_jie',
    days: 27,
    workers: ['罗小东', '丁海燕', '罗一凡'],
    specials: ['罗小东'],
    papers: 1,
    pages: 1,
    scheme: ['雷雨天气停止作业', '逐点测量并记录接地电阻'],
  },
  {
    party: 'lifting',
    job: '循环水泵房3号泵整体更换',
    departId: '50',
    operator: 'zhangwei',
    days: 39,
    workers: ['陶永胜', '钱学礼', '石磊'],
    specials: ['陶永胜'],
    papers: 2,
  },
  {
    party: 'cleaning',
    job: '雨水管网疏通',
    departId: '20',
    operator: 'luweidong',
    days: 52,
    workers: ['向前进', '向东方'],
  },
  {
    party: 'coating',
    job: '硫酸罐V-105外壁防腐',
    departId: '33',
    operator: 'tianxiaoyu',
    days: 70,
    workers: ['周建国', '孟庆祥'],
    specials: ['周建国'],
    papers: 3,
  },
]

/**
 * The order matters, because the caller keeps only the first few: two licences, one card for each
 * special worker, then the insurance. With two such workers, 4 papers leave out the insurance and
 * 5 are the full set. The negative days lie ahead: cards run out 200 days from now, then 290 and
 * so on, so none has expired when the plant starts.
 */
function papersOf({ name, head, founded, scope }: Party, specials: string[]): string[] {
  return [
    licence('营业执照', name, [
      ['法定代表人', head],
      ['成立日期', founded],
      ['经营范围', scope],
    ]),
    licence('安全生产许可证', name, [
      ['主要负责人', head],
      ['许可范围', scope],
      ['有效期至', `${dateAgo(-400)}`],
    ]),
    ...specials.map((who, index) =>
      workCard(who, trades[who]!, numberOf(who), dateAgo(-200 - 90 * index)),
    ),
    licence('工伤保险参保证明', name, [['参保人数', '26人']]),
  ]
}

/** Jobs of the last months, with their drawn papers by path. */
export function practiceJobs(): { jobs: JobRecord[]; papers: Map<string, string> } {
  // Filled by store while the jobs are being built, so it is complete only after the map below has
  // run.
  const papers = new Map<string, string>()

  // Keeps the drawings and gives their paths joined by commas, or '' for none. Two plan pages of
  // job 603 become party-603-plan1.svg and party-603-plan2.svg under upload/practice. Neither id
  // nor kind may hold a comma, since that separates the paths.
  function store(id: string, kind: string, drawings: string[]): string {
    return drawings
      .map((svg, index) => {
        const path = `upload/practice/party-${id}-${kind}${index + 1}.svg`
        papers.set(path, svg)
        return path
      })
      .join()
  }

  const jobs = outlines.map((one, index): JobRecord => {
    const id = String(601 + index)
    const { days, specials = [], scheme = [] } = one
    const party = one.party && parties[one.party]
    const officer = party?.head ?? ''
    // Every page shows the whole plan; only the page number in the title differs. The job's name
    // is cut to 14 characters there.
    const plan = Array.from({ length: one.pages ?? 0 }, (_, page) =>
      planPage(`${one.job.slice(0, 14)}方案（${page + 1}）`, party?.name ?? '', scheme),
    )
    // What an outline leaves out becomes '' here, not undefined. Plan pages come before the plan's
    // own document, and filter drops whichever is missing, so that no stray comma remains: job 603
    // gets three paths, two pages and the scan. The scan itself is not in papers; parties stores
    // it.
    const rp = {
      id,
      rpName: party?.name ?? '',
      job: one.job,
      departId: one.departId ?? '',
      operator: one.operator ?? '',
      operateTime: dateAgo(days),
      workers: one.workers?.join('、') ?? '',
      specials: specials.map((who) => `${who}（${trades[who]}，${numberOf(who)}）`).join('、'),
      attachments: store(
        id,
        'paper',
        party ? papersOf(party, specials).slice(0, one.papers ?? 0) : [],
      ),
      scheme: scheme.join('；'),
      schemeAttachments: [store(id, 'plan', plan), one.document].filter(Boolean).join(),
    }
    // The digit after the job's id tells the lists apart: for job 601 the first lesson is 60110,
    // the first danger 60120 and the first drill 60130. Lessons and drills are dated before the
    // job, dangers and their check on its day.
    return {
      rp,
      edu: (one.taught ?? []).map(({ what, failed }, nth) => ({
        id: `${id}1${nth}`,
        timeT: dateAgo(days + 3 - nth),
        content: what,
        teacher: '周敏',
        qualified: failed ? '不合格' : '合格',
      })),
      danger: (one.found ?? []).map(([description, rectify], nth) => ({
        id: `${id}2${nth}`,
        timeT: dateAgo(days),
        description,
        rectify,
        checkTime: dateAgo(days),
        officer,
      })),
      emer: (one.drilled ?? []).map(([content, assess], nth) => ({
        id: `${id}3${nth}`,
        timeT: dateAgo(days + 1),
        content,
        assess,
        qualified: '合格',
      })),
    }
  })
  return { jobs, papers }
}
