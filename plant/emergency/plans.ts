/*
 * Holds the practice drills and responses and turns them into plans with real times. The outlines
 * give only ages in days and log times in minutes after the beginning; `plans` counts both from
 * the moment it is called. The two functions at the end build new plans on each call, so marks
 * written to one set do not show up in another. The lists of steps are shared between plans and
 * must not be changed in place.
 */
import { dateTime, day, minute } from '../dates.ts'

/** What a drill or a response asks of those who take part. */
export interface Plan {
  id: string
  /**
   * May be empty, as one drill shows; the list of plans then sends null.
   */
  name: string
  info: string
  /**
   * Written by `dateTime`, so that plans can be sorted by it as text.
   */
  time: string
  /** Who takes part: the people of these units, or everybody. */
  units?: string[]
  steps: string[]
  /** What has been written down while it ran, in the order of time. */
  log: { operateAt: string; nodeType: string; subNodeInfo: string }[]
  /**
   * A closed plan counts as done for everybody who takes part in it.
   */
  closed: boolean
}

/** A plan as it is written down here. */
type Outline = Pick<Plan, 'name' | 'info' | 'units'> & {
  /** Days since it began. */
  began: number
  steps: string[]
  /** Minutes after the beginning, what was done, and how. */
  log?: [minute: number, node: string, words: string][]
  closed?: boolean
}

const leakOfCarbonDisulfide = [
  '发现人立即用防爆对讲机报告罐区值守班长和中控室，说清位置、泄漏大小、有无人员受伤。现场不得使用手机，不得开关任何电器。',
  '中控室关闭V-301储罐进出料切断阀，停送料泵，启动罐区声光报警，通知消防气防站。',
  '停掉罐区周边全部动火和临时用电，切断邻近蒸汽伴热。二硫化碳自燃点约90℃，碰到热管线就会着火。',
  '气防站两人一组，佩戴正压式空气呼吸器、穿防静电服，从上风向进入，先找人后查漏。',
  '以泄漏点为中心拉警戒线，无关人员沿上风向撤到2号集合点，班长清点人数。',
  '开启喷淋，用雾状水稀释蒸气；向防火堤内注水，让水层盖住泄漏液体。',
  '用铜质无火花工具紧固法兰，紧不住时装上堵漏夹具。',
  '每十分钟检测一次，空气中浓度连续两次低于10mg/m³后解除警戒。',
  '清点器材和人数，现场讲评，填写演练记录。',
]

const rescueFromConfinedSpace = [
  '监护人发现罐内人员没有应答，立即吹哨、呼救，并报告中控室。任何人不得直接进罐救人。',
  '向罐内强制送风，确认黄化机进料阀、氮气阀已经关闭并挂牌。',
  '检测罐口、罐中、罐底：氧含量19.5%至21%，硫化氢低于10mg/m³。',
  '两名救援人员佩戴正压式空气呼吸器，系好安全绳，罐口留两人拉绳。',
  '用三脚架和救生吊带把伤员垂直提出，保护颈部。',
  '伤员移到上风向平地，没有呼吸心跳时马上做心肺复苏，30次按压、2次人工呼吸，直到医生接手。',
  '封闭罐口，保护现场，清点人数。',
]

/**
 * Used by a drill and by the response to the smoking cabinet, so a change here shows in both.
 */
const fireInSpinningHall = [
  '发现火情的人按下最近的手动报警按钮，大声呼喊“着火了”，并报告中控室。',
  '当班操作工按下纺丝机急停，关闭油剂泵和热媒阀门，切断着火机台电源。',
  '两人用干粉灭火器从上风侧对准火焰根部灭火。电气设备断电之前不得用水。',
  '火势一分钟内控制不住，立即放弃灭火，全部撤离。',
  '沿绿色疏散指示走楼梯，弯腰捂住口鼻，不乘电梯，不返回取物品。',
  '班长最后离开，关上防火门，在北门集合点点名，少一个人就立即报告。',
  '派一人到厂区东门引导消防车，说明着火机台和没有撤出的人员。',
]

const hydrogenSulfideAlarm = [
  '听到报警，立即停止作业，屏住呼吸，向上风向撤离。不要弯腰，硫化氢比空气重。',
  '中控室核对探头读数，启动酸站事故风机，通知气防站。',
  '气防站佩戴空气呼吸器进入，用便携式检测仪找到泄漏点。',
  '关闭酸浴循环泵和脱气塔进口阀门，喷淋碱液吸收。',
  '浓度低于10mg/m³并保持十五分钟后，恢复通行。',
]

/**
 * Shared by the acid drill, all monthly drills and the response to the lye leak.
 */
const acidBurn = [
  '马上脱去沾酸的衣服，就近到洗眼器用大量清水冲洗，至少十五分钟。',
  '同伴关闭泄漏管线上下游阀门，拉警戒线，用石灰覆盖地面酸液。',
  '报告班长和气防站，说清灼伤部位和硫酸浓度。',
  '边冲洗边等待救护车，不涂任何药膏。',
]

/**
 * Ages are fractions of a day: 0.02 is about 29 minutes. A plan without `closed` is still running,
 * and the log minutes of such a plan must stay below its age, or its entries would lie in the
 * future. One drill has neither name, text nor steps, which lets the empty case be seen.
 */
const drills: Outline[] = [
  {
    name: '二硫化碳储罐泄漏应急演练',
    info: '模拟V-301储罐出料法兰垫片损坏，二硫化碳向防火堤内泄漏，一名巡检人员吸入蒸气后头晕。检验值守班、中控室和气防站的联动。',
    began: 0.02,
    steps: leakOfCarbonDisulfide,
    log: [[0, '演练启动', '总指挥范玉兰宣布演练开始，各组就位。']],
  },
  {
    name: '黄化机受限空间中毒窒息救援演练',
    info: '模拟检修人员在3号黄化机内晕倒，监护人呼救，气防站组织救援。',
    began: 1.1,
    units: ['20', '30', '60'],
    steps: rescueFromConfinedSpace,
    log: [[0, '演练启动', '现场指挥陆卫东宣布演练开始。']],
  },
  {
    name: '纺丝车间火灾疏散演练',
    info: '模拟7号纺丝机油剂起火，全楼疏散，三分钟内到达北门集合点。',
    began: 2.3,
    units: ['30', '40', '10', '20'],
    steps: fireInSpinningHall,
  },
  {
    name: '',
    info: '',
    began: 5.2,
    units: ['60', '80'],
    steps: [],
  },

  {
    name: '酸站硫化氢报警处置演练',
    info: '夜班桌面推演和现场演练，四人参加。',
    began: 12,
    steps: hydrogenSulfideAlarm,
    closed: true,
    log: [
      [0, '演练启动', '中控室模拟2号探头读数28mg/m³，声光报警。'],
      [1, '人员撤离', '酸站四人全部撤到上风向集合点，用时55秒。'],
      [4, '气防站到达', '两人佩戴空气呼吸器进入，携带便携式检测仪。'],
      [11, '查明泄漏点', '脱气塔视镜密封处，关闭进口阀门。'],
      [27, '解除警戒', '连续两次检测低于3mg/m³。'],
      [40, '讲评', '对讲机通话顺畅；一人没有先看风向标，班后补训。'],
    ],
  },
  {
    name: '硫酸灼烫急救演练',
    info: '模拟加酸软管脱落，操作工前臂沾酸。',
    began: 33,
    steps: acidBurn,
    closed: true,
    log: [
      [0, '演练启动', '操作工呼救，同伴关闭阀门。'],
      [1, '冲洗', '在加药间洗眼器冲洗，水压正常，持续十五分钟。'],
      [17, '送医', '救护车从东门进入，用时六分钟。'],
      [30, '讲评', '急救药箱缺少一卷纱布，当天补齐。'],
    ],
  },
  {
    name: '氨纶聚合工段停电停车演练',
    info: '模拟外线晃电，聚合釜搅拌停止，按停车卡处理。',
    began: 61,
    steps: [
      '中控室确认应急电源已经投入。',
      '关闭聚合釜进料阀，打开夹套冷却水。',
      '每五分钟记录一次釜温，超过90℃时加入终止剂。',
    ],
    closed: true,
    log: [
      [0, '演练启动', ''],
      [2, '应急电源投入', '柴油发电机11秒自动启动。'],
      [9, '', '釜温稳定在72℃。'],
    ],
  },
]

/** Each month another unit goes through its emergency card. */
const monthlyDrills = Array.from({ length: 10 }, (_, month): Outline => {
  // Ten drills over five units, so each unit comes twice, five steps apart. They begin 75, 105 and
  // so on up to 345 days ago, which puts them behind the drills above.
  const unit = ['原液工段', '纺练工段', '热电车间', '仓储物流部', '检维修中心'][month % 5]!
  return {
    name: `${unit}应急处置卡演练`,
    info: '按岗位应急处置卡逐条演练，班长提问，全员签到。',
    began: 75 + month * 30,
    steps: acidBurn,
    closed: true,
    log: [
      [0, '演练启动', `${unit}当班人员全部到场。`],
      [25, '演练结束', '处置卡内容人人过关。'],
    ],
  }
})

/**
 * The first began 0.014 days ago, about 20 minutes, and its last entry is at minute 3, so it is
 * already in the past.
 */
const responses: Outline[] = [
  {
    name: '酸站硫化氢浓度报警应急响应',
    info: '酸站脱气塔2号探头读数18mg/m³并继续上升，现场三人已经撤离。启动车间级响应。',
    began: 0.014,
    steps: hydrogenSulfideAlarm,
    log: [
      [0, '响应启动', '中控室确认报警有效，何健启动车间级响应。'],
      [3, '人员撤离', '酸站三人撤到上风向集合点，没有人受伤。'],
    ],
  },
  {
    name: '寒潮大风蓝色预警应急响应',
    info: '气象台预报今夜降温12℃，阵风8级。检查防冻、防风，停止一切高处和吊装作业。',
    began: 0.4,
    steps: [
      '停止露天高处作业和吊装作业，收回脚手架上的散料。',
      '检查消防水、软水和碱液管线伴热，排空停用管线。',
      '固定罐区和屋面的彩钢板、标识牌。',
      '夜班每两小时巡查一次室外阀门井，发现结冰立即报告。',
    ],
  },

  {
    name: '纺练车间配电柜冒烟应急响应',
    info: '4号纺丝机配电柜冒烟，操作工断电后用二氧化碳灭火器扑灭，没有人员受伤。',
    began: 9.3,
    units: ['30', '60', '20', '10'],
    steps: fireInSpinningHall,
    closed: true,
    log: [
      [0, '发现火情', '操作工看到柜门缝隙冒烟，按下急停并报告中控室。'],
      [1, '断电', '电仪班远程切断4号机电源。'],
      [3, '灭火', '使用两具二氧化碳灭火器，明火熄灭。'],
      [8, '气防站到达', '热像仪检查，没有复燃点。'],
      [46, '响应结束', '更换烧损的接触器，排查同批次柜体六台。'],
    ],
  },
  {
    name: '碱液输送泵法兰泄漏应急响应',
    info: '原液车间P-203出口法兰喷碱，一名操作工手背轻微灼伤，冲洗后返岗。',
    began: 41,
    steps: acidBurn,
    closed: true,
    log: [
      [0, '发现泄漏', '停泵，关闭上下游阀门。'],
      [1, '冲洗', '就近洗眼器冲洗二十分钟，皮肤轻度发红。'],
      [35, '响应结束', '更换垫片，地面碱液中和后冲洗。'],
    ],
  },
]

/** Plans begin at full minutes, so many days before now that they never grow old. */
function plans(outlines: Outline[], firstId: number): Plan[] {
  // Outlines may leave out the log and the closing mark. What stays in `plan` is copied as it is:
  // name, info, units and steps.
  return outlines.map(({ began, log = [], closed = false, ...plan }, index) => {
    // Called at 10:00:00, an age of 0.02 days gives 09:31:12, which is rounded to 09:31:00. Log
    // entries add whole minutes to this and so end in :00 as well.
    const beginning = Math.round((Date.now() - began * day) / minute) * minute
    return {
      ...plan,
      id: String(firstId + index),
      time: dateTime(beginning),
      log: log.map(([after, nodeType, subNodeInfo]) => ({
        operateAt: dateTime(beginning + after * minute),
        nodeType,
        subNodeInfo,
      })),
      closed,
    }
  })
}

/**
 * The ids follow the order of the outlines: 301 to 307 for the drills written out and 308 to 317
 * for the monthly ones. Inserting one in the middle shifts the ids after it.
 */
export const practiceDrills = () => plans([...drills, ...monthlyDrills], 301)
export const practiceResponses = () => plans(responses, 401)
