/*
 * Declares the hoisting permit, which has one guardian, approvers and an acceptor. Its pages open
 * with equipment and worker instead of a department and applicant, and the person who creates the
 * permit is entered as the worker. The constants build up to permitToAccept and wholePermit, from
 * which the pages after the guardian are made.
 */
import { area, fixed, measures, opinion, person, text } from '../field'
import { card, defineKind, edit, process, show } from '../kind'
import { usualFields } from './usualFields'
import {
  acceptance,
  acceptor,
  approvers,
  measuresToConfirm,
  onlyGuardian,
  validForOneDay,
} from './usualTasks'

/**
 * Takes the place that the applicant section has in other kinds, and therefore carries newPlant
 * itself.
 */
const equipment = show('newPlant', '*address', '*toolName', 'workerPerson', '*specialNo')
/**
 * Separate from equipment because a section naming the people goes between them, and that section
 * differs for the guardian.
 */
const lift = show('weight', 'startTime', 'endTime', '*content', 'riskIdentify')
/**
 * The acceptor's whole sheet, and the beginning of wholePermit. The four opinions shown here are
 * the four that the fields below declare with hoisting's own labels.
 */
const permitToAccept = [
  equipment,
  show('guardianPerson', 'safetyOfficerPerson', 'directorPerson'),
  lift,
  show('safetyMeasures'),
  process,
  show('safetyDiscloserPerson', 'discloserPerson'),
  show(
    'safetyGridLeaderOpinion',
    'safetyOfficerPersonOpinion',
    'workshopLeaderOpinion',
    'safetyOpinion',
  ),
]
/**
 * Adds the acceptance for approvers and for finished permits; the acceptor's sheet stops before
 * it.
 */
const wholePermit = [...permitToAccept, acceptance]

/**
 * The guardian's sheet shows the safety officer and director without guardianPerson, because his
 * pass card shows that name beside the person giving the briefing; adding it above would repeat
 * it. His pass replaces the one from onlyGuardian, while the properties not named here are kept.
 * In create, workerPerson is only shown, so its value comes from starts, where it is 'me'. Sheet
 * and saves there list the same 16 fields and must stay in step.
 */
export const hoisting = defineKind({
  key: 'hoisting',
  code: 'dz',
  name: '吊装作业',
  table: 'act_biz_hoisting_work',
  form: 'hoistingWorkForm',
  report: {
    id: '742845658566053888',
    refresh: '/activiti/actBizHoistingWorkTemp/updateHoistingWork',
    mustBeFresh: true,
  },

  fields: {
    ...usualFields,
    address: area('吊装地点'),
    toolName: area('吊装工具名称'),
    no: fixed('编号', 'ROZ-JL-03.4'),
    workerPerson: person('吊装人'),
    specialNo: area('特殊工种作业证号'),
    hoistingGuardianPerson: person('吊装组监护人'),
    directorPerson: person('吊装指挥'),
    weight: text('起吊物重量（单位：kg）'),
    content: area('吊装内容'),
    safetyMeasures: measures('安全措施列表', [
      '吊装物形状复杂、刚度小、长径比大、精密贵重，作业条件特殊，已编制吊装作业方案。',
      '吊装作业人员持有法定的有效的证件，指派专人监护，并监守岗位，非作业人员禁止入内。',
      '作业人员已按规定佩戴防护器具和个体防护用品。',
      '已与分厂（车间）负责人取得联系，建立联系信号，明确分工、坚守岗位，并按规定的联络信号，统一指挥。',
      '吊装现场围栏、警戒线、警告牌、夜间警示灯已按要求设置，无关人员不许进入作业现场。室内光线昏暗吊装现场，已按要求设置照明。',
      '室外作业遇到（大雪/暴雪/大雾/六级以上大风），严禁作业；检查起重吊装设备、钢丝绳、缆风绳、链条、吊钩等各种机具，保证安全可靠；吊装绳索、缆风绳、拖拉绳等避免同带电线路接触，并保持安全距离；作业高度和转臂范围内，无架空线路。',
      '利用管道、管架、电杆、机电设备等作吊装锚点，不准吊装；悬吊重物下方站人、通行和工作，不准吊装；超负荷或重物质量不明，不准吊装；斜拉重物、重物埋在地下或重物坚固不牢，绳打结、绳不齐，不准吊装；棱角重物没有衬垫措施，不准吊装；安全装置失灵，不准吊装。',
      '用定型起重吊装机械（履带吊车/轮胎吊车/矫式吊车等）进行吊装作业，遵守该定型机械的操作规程；作业过程中应先用低高度、短行程试吊。',
      '{otherSafetyMeasures}',
    ]),
    safetyGridLeaderOpinion: opinion('安全网格长(工组长或技术员)意见'),
    safetyOfficerPersonOpinion: opinion('安全员意见'),
    workshopLeaderOpinion: opinion('吊装现场负责人意见'),
    safetyOpinion: opinion('吊装管理部门意见'),
  },

  create: {
    sheet: [
      card(
        edit('newPlant', '*address', '*toolName'),
        show('*no', '*workerPerson'),
        edit('*specialNo'),
      ),
      edit('*guardianPerson', '*hoistingGuardianPerson', '*directorPerson'),
      edit('*weight', '*startTime', '*endTime', '*content'),
      edit('*riskIdentify', '*safetyDiscloserPerson', '*safetyOfficerPerson'),
    ],
    starts: { workerPerson: 'me' },
    saves:
      'newPlant,address,toolName,no,workerPerson,specialNo,guardianPerson,hoistingGuardianPerson,directorPerson,weight,startTime,endTime,content,riskIdentify,safetyOfficerPerson,safetyDiscloserPerson,',
    sendsTableId: true,
  },

  application: { banner: '发起人视图' },

  tasks: [
    {
      ...onlyGuardian,
      sheet: [
        equipment,
        show('safetyOfficerPerson', 'directorPerson'),
        lift,
        measuresToConfirm,
        process,
      ],
      pass: [
        card(
          show('safetyDiscloserPerson', 'guardianPerson'),
          edit('*discloserPerson', '*sectionLeaderPerson'),
        ),
      ],
    },
    { ...approvers, sheet: [...wholePermit, validForOneDay] },
    { ...acceptor, sheet: permitToAccept },
  ],

  done: { sheet: wholePermit },
})
