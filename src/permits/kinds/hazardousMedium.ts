/*
 * Declares the permit for work on equipment holding hazardous media, with two guardians, approvers
 * and an acceptor. Small sections are combined step by step into permitToAccept and wholePermit,
 * which serve the later roles, while the guardians' sheets pick from the same small sections.
 * Properties written after a spread task replace those of the shared task.
 */
import { fixed, hazards, measures, opinion, person, text } from '../field'
import { card, defineKind, edit, process, show } from '../kind'
import { usualFields } from './usualFields'
import {
  acceptance,
  acceptor,
  applicant,
  approvers,
  firstGuardian,
  measuresToConfirm,
  secondGuardian,
  validForOneDay,
} from './usualTasks'

/**
 * Shown to both guardians and, through permitToAccept, to everyone after them.
 */
const medium = show('medium', 'temperature', 'pressure', 'startTime', 'endTime')
/**
 * Separate from the leaders because the second guardian sees this section without them.
 */
const work = show('workerPerson', 'guardianPerson', '*content')
/**
 * Wraps work and the two leaders in one card for the first guardian and for permitToAccept.
 */
const workAndLeaders = card(work, show('directorPerson', 'safetyOfficerPerson'))
/**
 * Shows territorialDepart, which the first guardian's otherwise similar section omits: it is the
 * second guardian who enters that department. The acceptance is absent, so the acceptor's sheet
 * can use this list as it stands.
 */
const permitToAccept = [
  applicant,
  medium,
  workAndLeaders,
  show('crossRegion', 'territorialDepart', 'territorialGuardianPerson', 'riskIdentify'),
  show('safetyMeasures'),
  process,
  show('safetyDiscloserPerson', 'discloserPerson'),
  show(
    'safetyGridLeaderOpinion',
    'safetyOfficerPersonOpinion',
    'workshopLeaderOpinion',
    'territorialGuardianPersonOpinion',
  ),
]
/**
 * Approvers see this with the validity reminder below it; the done page shows it without the
 * reminder.
 */
const wholePermit = [...permitToAccept, acceptance]

/**
 * The hazard list and measures are declared after usualFields and so take precedence over entries
 * of the same key. The last measure is the placeholder {otherSafetyMeasures}, which is why the
 * second guardian's saves name otherSafetyMeasures beside safetyMeasures. That guardian replaces
 * pass and saves together: the two fields he edits in pass, territorialDepart and
 * territorialOfficerPerson, are the two that end his saves. In create, sheet and saves hold the
 * same 19 fields, so an addition has to go into both.
 */
export const hazardousMedium = defineKind({
  key: 'hazardousMedium',
  code: 'wx',
  name: '危险介质作业',
  table: 'act_biz_hazardous_medium',
  form: 'hazardousMediumForm',
  report: {
    id: '742845897838514176',
    refresh: '/activiti/actBizHazardousMediumTemp/updateHazardousMedium',
  },

  fields: {
    ...usualFields,
    no: fixed('编号', 'ROZ-JL-03.3'),
    deviceName: text('设备管道名称'),
    medium: text('介质'),
    temperature: text('温度(单位：℃)'),
    pressure: text('压力(单位：MPa)'),
    directorPerson: person('作业现场负责人'),
    riskIdentify: hazards('危险辨识', [
      '高处坠落',
      '触电',
      '中毒窒息',
      '火灾爆炸',
      '机械伤害',
      '灼烫',
      '其他',
    ]),
    safetyMeasures: measures('安全措施列表', [
      '在有毒、腐蚀性、低温、高温、高压介质的管道、设备上作业时，尽可能降低系统压力，作业点应为常压。',
      '在有毒、腐蚀性、低温、高温、高压介质的管道、设备上作业时，作业人员穿戴适合的防护用具。',
      '易燃易爆场所，作业人员穿防静电工作服、工作鞋；作业时使用防爆灯具和防爆工具。',
      '易燃易爆场所，距作业地点30m内无其他动火作业。',
      '在强腐蚀性介质的管道、设备上作业时，作业人员已采取防止酸碱灼伤措施。',
      '介质温度较高、可能造成烫伤的情况下，作业人员已采取防烫措施。',
      '检修区域危险介质法兰、考克已关闭或断开，危险介质检修作业现场周围已划定警戒区域并设置警戒线或警示标识',
      '{otherSafetyMeasures}',
    ]),
    territorialOfficerPerson: person('属地负责人'),
    safetyGridLeaderOpinion: opinion('安全网格长(工组长或技术员)意见'),
    safetyOfficerPersonOpinion: opinion('安全员意见'),
    workshopLeaderOpinion: opinion('部门负责人意见'),
    territorialGuardianPersonOpinion: opinion('属地部门负责人意见'),
  },

  create: {
    sheet: [
      card(edit('newPlant'), show('*depart', '*applicantPerson', '*no')),
      edit('*deviceName', '*medium', '*temperature', '*pressure', '*startTime', '*endTime'),
      edit(
        '*workerPerson',
        '*guardianPerson',
        '*content',
        '*directorPerson',
        '*safetyOfficerPerson',
      ),
      edit('crossRegion', '*riskIdentify'),
      edit('*safetyDiscloserPerson', '*territorialGuardianPerson'),
    ],
    starts: { depart: 'my department', applicantPerson: 'me' },
    saves:
      'newPlant,depart,applicantPerson,no,deviceName,medium,temperature,pressure,startTime,endTime,workerPerson,guardianPerson,content,safetyOfficerPerson,directorPerson,crossRegion,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson',
    sendsTableId: true,
  },

  application: { banner: '发起人视图', lacks: 'deviceName', cardsAboveProcess: 4 },

  tasks: [
    {
      ...firstGuardian,
      sheet: [
        applicant,
        medium,
        workAndLeaders,
        show('crossRegion', 'territorialGuardianPerson', 'riskIdentify'),
        measuresToConfirm,
        process,
      ],
    },
    {
      ...secondGuardian,
      sheet: [applicant, medium, work, measuresToConfirm, process],
      pass: [
        card(edit('territorialDepart', 'territorialOfficerPerson'), show('safetyDiscloserPerson')),
      ],
      saves: 'safetyMeasures,otherSafetyMeasures,editor,territorialDepart,territorialOfficerPerson',
    },
    { ...approvers, sheet: [...wholePermit, validForOneDay] },
    { ...acceptor, sheet: permitToAccept },
  ],

  done: { sheet: wholePermit },
})
