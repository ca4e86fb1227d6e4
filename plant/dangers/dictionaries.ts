/**
 * Numbers lists of names so that forms can send ids, and nests each main class's subclasses under
 * its id.
 */
interface Entry {
  id: string
  name: string
}

/**
 * The ids are strings: from 10, the second name gets "11".
 */
const numbered = (first: number, names: string[]): Entry[] =>
  names.map((name, index) => ({ id: String(first + index), name }))

export const accidentTypes = numbered(1, [
  '火灾',
  '爆炸',
  '中毒和窒息',
  '灼烫',
  '触电',
  '机械伤害',
  '高处坠落',
  '物体打击',
  '车辆伤害',
  '起重伤害',
  '淹溺',
  '环境污染',
])

export const rectifyTypes = numbered(1, ['限期整改', '立即整改', '停产停用整改'])

const classes: [name: string, subclasses: string[]][] = [
  ['设备设施', ['跑冒滴漏', '安全防护缺失', '腐蚀变形', '仪表失灵', '保温脱落']],
  ['电气安全', ['线路裸露', '接地不良', '防爆失效', '临时用电不规范']],
  ['消防安全', ['通道堵塞', '消防器材缺失', '报警装置故障']],
  ['危险化学品', ['存放不规范', '标识缺失', '泄漏收集不足']],
  ['作业环境', ['临边洞口无防护', '照明不足', '地面湿滑']],
  ['作业行为', ['未佩戴防护用品', '违章操作']],
]

export const mainClasses = numbered(
  10,
  classes.map(([name]) => name),
)

/** The subclasses of each main class, by its id. */
export const subclasses = new Map(
  classes.map(([, names], index) => {
    // Class 10 numbers from 101, class 11 from 111. More than ten subclasses would run into the
    // next class's ids.
    const main = mainClasses[index]!.id
    return [main, numbered(Number(main) * 10 + 1, names)]
  }),
)

/**
 * Gives undefined for a missing list as well as for an unknown id.
 */
export const named = (entries: Entry[] | undefined, id: string) =>
  entries?.find((entry) => entry.id === id)?.name
