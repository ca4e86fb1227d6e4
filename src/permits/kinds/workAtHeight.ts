/*
 * Defines the permit for work at height, from its fields and the page for a new permit through
 * four tasks to the finished page. The height entered determines the class through classOfHeight,
 * which is why the new permit shows type without letting the applicant edit it. The sheets are put
 * together from shared cards: guardians get a short one, approvers and acceptor the longer permit
 * with the opinions.
 */
import {
  area,
  choice,
  decimal,
  fixed,
  measures,
  numbered,
  opinion,
  people,
  type Values,
} from '../field'
import { card, defineKind, edit, notes, only, process, show } from '../kind'
import { usualFields } from './usualFields'
import {
  acceptance,
  acceptanceToFill,
  acceptor,
  applicant,
  approvers,
  firstGuardian,
  secondGuardian,
} from './usualTasks'

/**
 * The order is tied to classOfHeight, which returns a position from 1 to 4; a moved or added entry
 * needs its limits changed too.
 */
const classes = numbered([
  '一级(2至5米)登高作业',
  '二级(5至15米)登高作业',
  '三级(15至30米)登高作业',
  '特级(30米以上)登高作业',
])

/** Without a height in figures the stored class holds. */
function classOfHeight(height: unknown): Values {
  // Number('') would be 0 and so give the lowest class; going through NaN makes an empty or
  // missing height, and the number 0, count as none.
  const metres = Number(height || NaN)
  if (Number.isNaN(metres)) return {}
  // Counts the limits reached, each belonging to the class above it: 4.9 gives 1, 5 gives 2, 15
  // gives 3 and 30 gives 4.
  return { type: 1 + [5, 15, 30].filter((limit) => metres >= limit).length }
}

const work = show('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type')
/**
 * Leaves out the safety measures because both guardians edit them: the first in his pass, the
 * second in a card added after this sheet.
 */
const guardianSheet = [
  applicant,
  work,
  show('workerPerson', 'guardianPerson', 'safetyOfficerPerson', 'territorialGuardianPerson'),
  show('firstApprover'),
  process,
]
/**
 * Has no safetyOfficerPerson, which the tests list as the one exemption of this kind.
 */
const permit = [
  applicant,
  work,
  show('workerPerson', 'guardianPerson', 'territorialDepart', 'territorialGuardianPerson'),
  only('zst', show('riskIdentify')),
  show('firstApprover'),
  process,
  show('safetyDiscloserPerson', 'discloserPerson'),
  show('safetyMeasures'),
]
/**
 * Follows the order of the opinion fields below, which the tests compare. The company leader's
 * opinion stays apart because approvers see it starred and the acceptor does not.
 */
const opinions = show(
  'safetyGridLeaderOpinion',
  'safetyOfficerPersonOpinion',
  'workshopLeaderOpinion',
  'territorialGuardianPersonOpinion',
  'safetyOpinion',
)
/**
 * The acceptor cannot use this one, since he fills in the acceptance in his pass.
 */
const wholePermit = [...permit, card(opinions, show('*companyLeaderOpinion')), acceptance]
/**
 * The limits repeat those in classes and classOfHeight, so all three must change together. The
 * acceptor gets this in place of the usual reminder, which speaks of 24 hours instead of 7 days.
 */
export const rights = notes(
  { title: '备注：', red: true },
  { title: '车间审批权限：', text: '一级(2至5米)、二级(5至15米)高处作业;' },
  { title: '安全管理部门审批权限：', text: '三级(15至30米)高处作业；' },
  { title: '公司领导审批权限：', text: '特级(30米以上)高处作业；' },
  {
    title: '重要提示：',
    text: '正式作业时间以领导审批通过之时为准，有效期7天，作业完成后，应立即组织验收。',
    red: true,
  },
)

export const workAtHeight = defineKind({
  key: 'workAtHeight',
  code: 'gc',
  name: '高处作业',
  table: 'act_biz_work_high',
  form: 'workHighForm',
  doneByRole: true,
  report: {
    id: '743951770757451776',
    refresh: '/activiti/actBizWorkHighTemp/updateWorkHigh',
    mustBeFresh: true,
  },

  fields: {
    ...usualFields,
    no: fixed('编号', 'ROZ-JL-11'),
    address: area('作业地点'),
    height: decimal('作业高度(单位:米)', { sets: classOfHeight }),
    type: choice('作业类别', classes, { none: '' }),
    territorialGuardianPerson: people('属地监护人(跨区域作业)', { when: 'crossRegion' }),
    safetyMeasures: measures('安全措施列表', [
      '作业人员身体条件符合要求，着装符合要求。',
      '现场作业人员正确穿戴劳保用品，佩戴合格的安全帽、携带有工具袋及安全绳，安全带高挂低用。',
      '作业人员是否需要佩戴过滤式防毒面具或口罩或空气呼吸器。',
      '现场搭设脚手架、防护网、围栏符合安全规定。',
      '垂直分层作业中间有隔离设施，梯子、绳子符合安全规定。',
      '石棉瓦等轻型棚的承重梁、柱能承重负荷的要求。',
      '作业人员在石棉瓦等不承重物作业所搭设的承重板稳定牢固。',
      '采光、夜间作业照明符合作业要求，（需采用并已采用/无需采用）防爆灯。',
      '作业区域内避免同带电线路接触，保持安全距离；作业区域存在酸、碱、二硫化碳、蒸汽等危险介质检修时，做好个体防护。',
      '30m以上高处作业配备通讯、联络工具。',
    ]),
    safetyGridLeaderOpinion: opinion('安全网格长(工组长或技术员)意见'),
    safetyOfficerPersonOpinion: opinion('安全员意见'),
    workshopLeaderOpinion: opinion('车间负责人意见'),
    territorialGuardianPersonOpinion: opinion('属地负责人意见(必要时填写)'),
    safetyOpinion: opinion('安全管理部门意见'),
    companyLeaderOpinion: opinion('公司领导意见'),
  },

  create: {
    sheet: [
      card(edit('newPlant'), show('*depart', '*applicantPerson', '*no')),
      card(
        edit('*startTime', '*endTime', '*address', '*content', 'crossRegion', '*height'),
        show('type'),
      ),
      edit('*workerPerson', '*guardianPerson', '*safetyOfficerPerson'),
      edit('*riskIdentify', '*safetyDiscloserPerson', '*territorialGuardianPerson'),
    ],
    starts: { depart: 'my department', applicantPerson: 'me' },
    saves:
      'newPlant,depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson',
  },

  tasks: [
    {
      ...firstGuardian,
      sheet: guardianSheet,
      pass: [edit('safetyMeasures'), ...firstGuardian.pass],
      saves: 'safetyMeasures,discloserPerson,sectionLeaderPerson',
    },
    {
      ...secondGuardian,
      sheet: [...guardianSheet, edit('safetyMeasures')],
      pass: [
        card(edit('territorialDepart', 'territorialOfficerPerson'), show('safetyDiscloserPerson')),
      ],
      saves:
        'newPlant,territorialDepart,territorialOfficerPerson,safetyDiscloserPerson,safetyMeasures',
    },
    { ...approvers, sheet: [...wholePermit, rights], comment: 'required' },
    {
      ...acceptor,
      sheet: [...permit, card(opinions, show('companyLeaderOpinion'))],
      pass: [acceptanceToFill, rights],
    },
  ],

  done: { banner: '发起人视图', sheet: wholePermit },
})
