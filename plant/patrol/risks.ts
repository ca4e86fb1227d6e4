/** 0 低风险, 1 一般风险, 2 较大风险, 3 重大风险 */
export type Level = '0' | '1' | '2' | '3'

/**
 * The `Record` type makes the compiler ask for a name whenever a level is added.
 */
export const levelNames: Record<Level, string> = {
  '0': '低风险',
  '1': '一般风险',
  '2': '较大风险',
  '3': '重大风险',
}

/** A place that is patrolled; the code on its wall says its id. */
export interface Risk {
  /**
   * Logs, rounds and dangers refer to the place by this id.
   */
  id: string
  name: string
  position: string
  /**
   * Decides, by way of the department's workshop, which people see the place besides its staff.
   */
  departId: string
  level: Level
  dispict: string
  result: string
  /**
   * The order matters: a log has to answer these checks one by one in the same sequence.
   */
  controls: Control[]
  /** Who takes turns, by user name; the first one answers for the place. */
  staff: string[]
  /** Days from one round to the next. */
  every: number
}

export interface Control {
  /**
   * The id of the place and the number of the check, counted from 1: FX1005-2 is the second check
   * of the fifth place.
   */
  fxgkcsid: string
  content: string
  reason: string
}

/** Dangers that were found in passing are reported for this entry, which nobody patrols. */
export const foundInPassing = '333'

/**
 * What all places of one kind have in common. In `controls` the reason comes first and the check
 * second; both are strings, so the compiler will not notice if they are swapped.
 */
interface Equipment {
  level: Level
  dispict: string
  result: string
  controls: [reason: string, content: string][]
}

/**
 * `satisfies` checks each entry but keeps the exact keys, so that `places` can name only kinds
 * that exist here. A change to an entry applies to every place of that kind.
 */
const equipment = {
  carbonDisulfide: {
    level: '3',
    dispict: '储存低闪点、易燃易爆的二硫化碳，泄漏后遇火花即燃，蒸气可使人中毒。',
    result: '火灾、爆炸、中毒和窒息',
    controls: [
      ['超装溢出', '液位在20%至80%之间，现场液位计与控制室显示一致'],
      ['法兰、阀门泄漏', '沿设备走一圈，法兰、阀门和人孔处没有滴漏，没有刺激性气味'],
      ['静电积聚放电', '静电接地线两端连接牢固，没有断股和锈蚀'],
      ['水封失效，蒸气外溢', '水封液位在刻度线以上，溢流口没有堵塞'],
      ['泄漏后不能及时发现', '可燃气体报警器显示正常，按测试键有声光报警'],
      ['初期火灾不能扑救', '消防水炮和泡沫栓前没有杂物，灭火器压力在绿区'],
    ],
  },
  reactor: {
    level: '2',
    dispict: '反应放热，搅拌或冷却中断时温度和压力会很快升高。',
    result: '爆炸、灼烫、中毒和窒息',
    controls: [
      ['冷却中断，超温超压', '釜温、釜压在工艺卡范围内，冷却水进出口温差不超过8℃'],
      ['安全阀不能起跳', '安全阀铅封完好，在检定有效期内，前后手阀全开并挂牌'],
      ['机械密封泄漏', '机械密封没有滴漏，密封液罐液位在两条刻度线之间'],
      ['联锁失效', '联锁投用指示灯亮，没有未经审批的旁路'],
      [
        '作业人员吸入有毒蒸气',
        '岗位备有两套正压式空气呼吸器，气瓶压力不低于25兆帕，面罩密封圈没有老化开裂，背带和减压阀完好；旁边的应急柜没有上锁，柜内防化服、防护手套和堵漏工具与清单一致',
      ],
    ],
  },
  acid: {
    level: '2',
    dispict: '储存浓度92.5%的硫酸，罐体和管线长期受腐蚀。',
    result: '灼烫、环境污染',
    controls: [
      ['罐体腐蚀穿孔', '罐壁、焊缝和底部没有渗漏、鼓包和新的锈迹'],
      ['法兰喷溅伤人', '法兰防喷罩齐全，没有松动'],
      ['泄漏后漫流', '围堰没有裂缝，排水阀关闭并上锁'],
      ['灼伤后不能及时冲洗', '洗眼器和淋浴器出水清澈，水压足够，周围没有杂物'],
    ],
  },
  boiler: {
    level: '2',
    dispict: '高温高压设备，缺水、超压或结焦时可能爆管。',
    result: '爆炸、灼烫',
    controls: [
      ['缺水干烧', '两只水位计显示一致，水位在正常范围'],
      ['超压', '压力表指针在绿区，检定标签在有效期内'],
      ['高温蒸汽泄漏', '阀门、法兰和保温层没有漏汽'],
      ['爆燃', '看火孔火焰稳定，炉膛负压正常'],
    ],
  },
  pump: {
    level: '1',
    dispict: '转动设备，输送有压力的液体。',
    result: '机械伤害、灼烫',
    controls: [
      ['卷入转动部位', '联轴器防护罩齐全，固定螺栓没有松动'],
      ['轴承过热抱死', '轴承温度不超过70℃，没有异响和明显振动'],
      ['介质泄漏伤人', '机封、法兰没有滴漏，地面干燥'],
      ['触电', '电机接地线连接牢固，接线盒密封完好'],
    ],
  },
  electrical: {
    level: '1',
    dispict: '室内有380伏配电柜和变频器。',
    result: '触电、火灾',
    controls: [
      ['小动物进入造成短路', '门口挡鼠板在位，电缆孔洞封堵严密'],
      ['接头过热起火', '柜内没有焦味，测温贴片没有变色'],
      ['误入带电间隔', '柜门锁好，警示牌齐全，绝缘垫没有破损'],
      ['初期火灾不能扑救', '二氧化碳灭火器在位，铅封完好'],
    ],
  },
  cylinders: {
    level: '1',
    dispict: '存放氧气、乙炔、氮气等压缩气瓶。',
    result: '爆炸、火灾、物体打击',
    controls: [
      ['气瓶倾倒', '气瓶直立，防倾倒链条全部挂好'],
      ['可燃气与助燃气混放', '氧气瓶与乙炔瓶分开存放，间距不小于5米'],
      ['瓶阀受撞击', '瓶帽和两道防震圈齐全'],
    ],
  },
  platform: {
    level: '1',
    dispict: '登高作业和巡检经过的平台，雨雪天气湿滑。',
    result: '高处坠落、物体打击',
    controls: [
      ['人员坠落', '护栏和踢脚板完整，用力推拉没有晃动'],
      ['踏空', '钢格板固定牢固，没有缺口和翘起'],
      ['滑倒', '平台和斜梯没有积水、结冰和油污'],
      ['高处落物', '平台上没有散放的工具和零件'],
    ],
  },
  daily: {
    level: '0',
    dispict: '日常使用的设施，紧急情况下必须立即可用。',
    result: '火灾、其他伤害',
    controls: [
      ['紧急时不能使用', '设施完好，前方一米内没有杂物'],
      ['标识不清', '标识清楚，指示灯亮'],
    ],
  },
} satisfies Record<string, Equipment>

/**
 * The position in this list makes the id, so add new places at the end. A row put in earlier or
 * taken out would shift the ids of all that follow, and printed codes would then lead to other
 * places. The first user name in `staff` is the one shown as the officer of the place.
 */
const places: [
  kind: keyof typeof equipment,
  name: string,
  position: string,
  departId: string,
  staff: string[],
  every: number,
][] = [
  ['carbonDisulfide', '二硫化碳储罐T-101', '二硫化碳罐区东侧', '81', ['ayiguli', 'zhangwei'], 1],
  ['carbonDisulfide', '二硫化碳计量槽V-302', '原液车间黄化岗位二层', '31', ['li_ming'], 1],
  ['reactor', '黄化机3号', '原液车间黄化岗位一层', '31', ['li_ming', 'maqiang'], 2],
  ['reactor', '氨纶聚合釜R-201', '氨纶聚合工段三楼', '41', ['dengkai', 'yuting'], 2],
  ['acid', '硫酸中间罐V-105', '酸站一层西侧', '33', ['tianxiaoyu', 'zhangwei'], 3],
  ['boiler', '热电车间2号锅炉', '热电车间主厂房', '50', ['jiangtao', 'guobin'], 1],
  ['pump', '原液车间碱液输送泵P-203', '碱站泵房', '31', ['li_ming', 'zhangwei'], 4],
  ['pump', '循环水泵房3号泵', '循环水泵房', '50', ['zhangwei', 'jiangtao'], 4],
  ['electrical', '酸站配电间', '酸站二层', '33', ['chen_jie', 'tianxiaoyu'], 7],
  ['electrical', '氨纶纺丝楼配电室', '氨纶纺丝楼一层', '42', ['chen_jie', 'yuting'], 7],
  ['cylinders', '机修班气瓶存放处', '机修班院内', '61', ['zhaolei', 'zhangwei'], 7],
  ['cylinders', '化验中心气瓶间', '化验中心北侧', '70', ['linxiaoyan', 'pengbo'], 7],
  [
    'platform',
    '二硫化碳储罐区西侧至纺练车间外管廊之间的检修平台（标高12.5米，靠近冷凝回收装置，雨雪天气巡检人员必经之处）',
    '二硫化碳罐区与纺练车间之间，从消防通道旁的斜梯上去',
    '81',
    ['zhangwei', 'wuxiaojun'],
    7,
  ],
  ['platform', '原液车间溶解机平台', '原液车间三层', '31', ['li_ming'], 7],
  ['pump', '纺练车间7号纺丝机', '纺练车间二层', '32', ['wangfang', 'maqiang'], 7],
  ['daily', '成品库二层安全出口', '成品库二层', '80', ['shentao', 'ayiguli'], 14],
  ['daily', '酸站加药间洗眼器', '酸站加药间', '33', ['tianxiaoyu'], 14],
  ['daily', '氨纶聚合工段三楼走廊', '氨纶聚合工段三楼', '41', ['yuting', 'dengkai'], 14],
  ['daily', '污水处理站东侧道路', '污水处理站', '20', ['luweidong', 'zhou_min'], 14],
]

/**
 * `place` is the index of the row, counted from 0.
 */
export const risks: Risk[] = places.map(([kind, name, position, departId, staff, every], place) => {
  // The checks are taken out because each still needs an id; level, description and possible harm
  // are passed on as they are.
  const { controls, ...about } = equipment[kind]
  // The first row becomes FX1001 and the seventeenth FX1017.
  const id = `FX${1001 + place}`
  // A place gets its own list of checks, even where two places share a kind, because the ids
  // inside differ.
  return {
    ...{ id, name, position, departId, staff, every },
    ...about,
    controls: controls.map(([reason, content], index) => ({
      fxgkcsid: `${id}-${index + 1}`,
      content,
      reason,
    })),
  }
})

/**
 * The id must match exactly. For an unknown one the result is undefined, and the caller has to
 * deal with that; `foundInPassing` is such an id, as it has no row above.
 */
export const findRisk = (id: string) => risks.find((risk) => risk.id === id)
