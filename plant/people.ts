/** Who works at the practice plant, and what each may do there. */

/**
 * What a person can be asked to do for a permit. The last eight are the approvers, named like the
 * column that holds their opinion: `safetyOpinion` is written by whoever has the duty `safety`.
 */
export type Duty =
  | 'applicant'
  | 'guardian'
  | 'territorialGuardian'
  | 'sectionLeader'
  | 'analyst'
  | 'acceptor'
  | 'workUnit'
  | 'safetyGridLeader'
  | 'safetyOfficerPerson'
  | 'workshopLeader'
  | 'maintenanceDepartLeader'
  | 'territorialGuardianPerson'
  | 'safety'
  | 'companyLeader'

/**
 * Typing it as a record over Duty makes the compiler demand a label for each duty, so a duty added
 * to the union cannot be left without a name here.
 */
export const dutyNames: Record<Duty, string> = {
  applicant: '申请人',
  guardian: '监护人',
  territorialGuardian: '属地监护人',
  sectionLeader: '工段班组长',
  analyst: '分析化验',
  acceptor: '验收人',
  workUnit: '作业单位意见',
  safetyGridLeader: '安全网格长意见',
  safetyOfficerPerson: '安全员意见',
  workshopLeader: '车间负责人意见',
  maintenanceDepartLeader: '检修部门意见',
  territorialGuardianPerson: '属地部门意见',
  safety: '安全管理部门意见',
  companyLeader: '公司领导意见',
}

export interface Department {
  id: string
  name: string
  /**
   * Grows by three characters a level and begins with the parent's code: A02A01 lies under A02. In
   * practiceDepartments it is typed by hand beside parentId, so both must be changed together.
   */
  orgCode: string
  /**
   * Id of the department above, or an empty text for one at the top.
   */
  parentId: string
}

export interface Position {
  code: string
  name: string
}

export interface Person {
  id: string
  username: string
  realname: string
  password: string
  avatar: string
  /** 1 男, 2 女; not everybody's record has it. */
  sex: number | null
  /**
   * Null is a real case among the practice people, so readers must cope with a missing date.
   */
  birthday: string | null
  workNo: string
  phone: string
  telephone: string | null
  email: string
  /** Code of a position. */
  post: string
  /**
   * Holds a department's id, such as 61, and not its orgCode.
   */
  departId: string
  /** 1 普通成员, 2 上级 */
  identity: number
  /** 1 正常, 2 冻结 */
  status: number
  /**
   * One person may have several, and several people may share one.
   */
  duties: Duty[]
}

/**
 * Given to each person that practicePeople builds, so one sign-in text works for them all.
 */
export const practicePassword = '123456'

export function practiceDepartments(): Department[] {
  // The labelled tuple fixes the order of the columns: the parent comes before the code, and the
  // map below unpacks them in that same order.
  const rows: [id: string, parentId: string, orgCode: string, name: string][] = [
    ['10', '', 'A01', '公司领导'],
    ['20', '', 'A02', '安全环保部'],
    ['21', '20', 'A02A01', '消防气防站'],
    ['22', '20', 'A02A02', '安全监察科'],
    ['30', '', 'A03', '粘胶车间'],
    ['31', '30', 'A03A01', '原液工段'],
    ['32', '30', 'A03A02', '纺练工段'],
    ['33', '30', 'A03A03', '酸站工段'],
    ['40', '', 'A04', '氨纶车间'],
    ['41', '40', 'A04A01', '聚合工段'],
    ['42', '40', 'A04A02', '纺丝工段'],
    ['50', '', 'A05', '热电车间'],
    ['60', '', 'A06', '检维修中心'],
    ['61', '60', 'A06A01', '机修班'],
    ['62', '60', 'A06A02', '电仪班'],
    ['63', '60', 'A06A03', '起重班'],
    ['70', '', 'A07', '质检化验中心'],
    ['80', '', 'A08', '仓储物流部'],
    ['81', '80', 'A08A01', '二硫化碳及危险化学品罐区值守班'],
  ]
  return rows.map(([id, parentId, orgCode, name]) => ({ id, parentId, orgCode, name }))
}

/**
 * The order counts, because a position's code is made from its place in this list. Add new names
 * at the end: one put in the middle shifts the codes of all that follow it.
 */
const positionNames = [
  '总经理',
  '安全副总经理',
  '部长',
  '安全监察员',
  '气防站站长',
  '车间主任',
  '车间安全员',
  '工段长',
  '班长',
  '操作工',
  '检修工',
  '电工',
  '起重工',
  '化验主管',
  '化验员',
  '仓库管理员',
]

/**
 * Counts from one and pads to two digits: the first name gives P01 and 电工, at index 11, gives P12.
 * A name that is not in the list gives P00 instead of an error, so the titles in practicePeople
 * must match the list exactly.
 */
const positionCode = (name: string) =>
  `P${String(positionNames.indexOf(name) + 1).padStart(2, '0')}`

export function practicePositions(): Position[] {
  return positionNames.map((name) => ({ code: positionCode(name), name }))
}

export function practicePeople(): Person[] {
  // The row's place decides the person's id, work number, phone and birthday, so a row put in the
  // middle changes those of everybody below it. The usernames are also written out in the permit
  // tests, which count on the duties given here.
  const rows: [
    username: string,
    realname: string,
    sex: '男' | '女',
    departId: string,
    position: string,
    duties: Duty[],
  ][] = [
    ['zhangwei', '张伟', '男', '61', '检修工', ['applicant']],
    ['li_ming', '李明', '男', '31', '操作工', ['applicant', 'territorialGuardian']],
    ['chen_jie', '陈杰', '男', '62', '电工', ['applicant']],
    ['zhaolei', '赵磊', '男', '61', '检修工', ['guardian']],
    ['tianxiaoyu', '田小雨', '女', '33', '操作工', ['guardian', 'territorialGuardian']],
    ['linxiaoyan', '林晓燕', '女', '70', '化验员', ['analyst']],
    ['liuyang', '刘洋', '男', '61', '班长', ['sectionLeader', 'workUnit']],
    ['maqiang', '马强', '男', '31', '工段长', ['safetyGridLeader', 'sectionLeader']],
    ['sunli', '孙丽', '女', '30', '车间安全员', ['safetyOfficerPerson']],
    ['hejian', '何健', '男', '30', '车间主任', ['workshopLeader']],
    ['songhaibo', '宋海波', '男', '60', '部长', ['maintenanceDepartLeader']],
    ['gaofeng', '高峰', '男', '40', '车间主任', ['territorialGuardianPerson', 'workshopLeader']],
    ['qinzhiyuan', '秦志远', '男', '20', '部长', ['safety']],
    ['fanyulan', '范玉兰', '女', '10', '安全副总经理', ['companyLeader']],
    ['wangfang', '王芳', '女', '32', '工段长', ['acceptor', 'safetyGridLeader']],
    ['chengguoliang', '程国梁', '男', '10', '总经理', ['companyLeader']],
    ['zhou_min', '周敏', '女', '22', '安全监察员', ['safetyOfficerPerson', 'acceptor']],
    ['luweidong', '陆卫东', '男', '21', '气防站站长', ['guardian', 'safetyGridLeader']],
    ['xumeng', '许梦', '女', '40', '车间安全员', ['safetyOfficerPerson']],
    ['dengkai', '邓凯', '男', '41', '班长', ['sectionLeader']],
    ['yuting', '余婷', '女', '42', '操作工', ['applicant']],
    ['guobin', '郭斌', '男', '50', '车间主任', ['workshopLeader', 'territorialGuardianPerson']],
    ['jiangtao', '蒋涛', '男', '50', '班长', ['sectionLeader', 'guardian']],
    ['wuxiaojun', '吴小军', '男', '63', '起重工', ['applicant']],
    ['pengbo', '彭波', '男', '70', '化验主管', ['analyst', 'acceptor']],
    ['shentao', '沈涛', '男', '80', '仓库管理员', ['applicant']],
    ['ayiguli', '阿依古丽·买买提艾力', '女', '81', '操作工', ['guardian']],
  ]
  // Compared with the whole title, so a new leading position must be entered here too, or its
  // holder gets identity 1.
  const leaders = ['总经理', '安全副总经理', '部长', '车间主任', '工段长', '班长']
  // Everything the rows leave out is worked out from the index, so each start gives the same
  // people. The second row, index 1, becomes id 1002, work number LZ2002 and birthday 1979-02-15.
  // Each fifth person has no birthday. The month is index % 9 + 1, which stays within 1 to 9 and
  // therefore fits behind the fixed zero.
  return rows.map(([username, realname, sex, departId, position, duties], index) => ({
    id: String(1001 + index),
    username,
    realname,
    password: practicePassword,
    avatar: '',
    sex: sex === '女' ? 2 : 1,
    birthday: index % 5 === 4 ? null : `${1972 + ((index * 7) % 28)}-0${(index % 9) + 1}-15`,
    workNo: `LZ${String(2001 + index)}`,
    phone: `139000${String(10001 + index * 37)}`,
    telephone: null,
    email: `${username}@lanze.example.com`,
    post: positionCode(position),
    departId,
    identity: leaders.includes(position) ? 2 : 1,
    status: 1,
    duties,
  }))
}
