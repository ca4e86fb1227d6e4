import {
  area,
  card,
  defineKind,
  department,
  draft,
  edit,
  fixed,
  flag,
  hazards,
  measures,
  only,
  opinion,
  people,
  person,
  process,
  show,
  text,
  time,
} from '../kind'
import { acceptor, approvers, onlyGuardian, validForOneDay } from './roles'

const applicantFields =
  'newPlant,depart,applicantPerson,no,startTime,endTime,address,powerPoint,voltage,powerDevice,power,workerPerson,guardianPerson,workerPersonNo,guardianPersonNo,riskIdentify,safetyDiscloserPerson'

const line = show(
  'startTime',
  'endTime',
  '*address',
  '*powerPoint',
  '*voltage',
  '*powerDevice',
  'power',
)
const electricians = show('workerPerson', '*workerPersonNo', 'guardianPerson', '*guardianPersonNo')
const permit = [
  show('newPlant', 'depart', 'applicantPerson', 'no'),
  line,
  electricians,
  show('riskIdentify'),
]

export const electricalConnection = defineKind({
  code: 'jz',
  name: '接装作业',
  bannerName: '接装电气临时线作业',
  table: 'act_biz_electrical_connect',
  form: 'electricalConnectForm',
  report: {
    id: '742845760173068288',
    refresh: '/activiti/actBizElectricalConnectTemp/updateElectricalConnect',
  },

  fields: {
    newPlant: flag('是否新区', 1),
    depart: department('申请单位', { shownBy: 'createByDept' }),
    applicantPerson: person('申请人'),
    no: fixed('编号', 'ROZ-JL-01'),
    startTime: time('预计作业开始时间'),
    endTime: time('预计作业结束时间'),
    address: area('作业地点'),
    powerPoint: area('电源接入点'),
    voltage: text('工作电压(单位：V)', { hint: '工作电压' }),
    powerDevice: area('用电设备'),
    power: text('功率(单位：W)', { hint: '功率', empty: '0' }),
    workerPerson: people('作业人'),
    guardianPerson: person('监护人'),
    workerPersonNo: area('作业人电工证号'),
    guardianPersonNo: area('监护人电工证号'),
    riskIdentify: hazards('危险辨识'),
    safetyDiscloserPerson: people('安全交底人'),
    safetyMeasures: measures('安全措施列表', [
      '安装临时线路人员持有电工作业操作证。',
      '临时用电线路采用三相四线制，用电设备、线路容量、负荷符合要求。',
      '临时用电线路必须架空敷设，室内不低于2.5m，道路不低于5m。',
      '现场临时用配电盘、箱有防雨措施；行灯电压不得超过36V，在特殊潮湿场所或金属设备内，不得超过12V。',
      '临时用电设施装有漏电保护器，移动工具、手持工具“一机一闸一保护”。',
      '在防爆场所使用的临时电源、元器件和线路达到相应的防爆等级要求。',
      '暗管埋设及地下电缆线路设有”走向标志“和“安全标志”，电缆埋深大于0.7m。',
      '{otherSafetyMeasures}',
    ]),
    otherSafetyMeasures: area('其他安全措施'),
    editor: person('编制人'),
    discloserPerson: people('接受交底人'),
    sectionLeaderPerson: person('工段班组长'),
    workUnitOpinion: opinion('作业单位意见'),
    acceptance: area('验收情况'),
    accepter: person('验收人'),
    acceptTime: time('验收时间'),
  },

  create: {
    sheet: [
      card(edit('newPlant'), show('*depart', '*applicantPerson', '*no')),
      edit(
        '*startTime',
        '*endTime',
        '*address',
        '*powerPoint',
        '*voltage',
        '*powerDevice',
        '*power',
      ),
      edit('*workerPerson', '*workerPersonNo', '*guardianPerson', '*guardianPersonNo'),
      edit('*riskIdentify', '*safetyDiscloserPerson'),
    ],
    starts: { depart: 'my department', applicantPerson: 'me' },
    saves: applicantFields,
    sendsTableId: true,
  },

  application: {
    sheet: [
      card(
        draft('newPlant'),
        show('applicationStatus', 'applicationResult', '*depart', '*applicantPerson', '*no'),
      ),
      draft('startTime', 'endTime', '*address', '*powerPoint', '*voltage', '*powerDevice', 'power'),
      card(edit('workerPerson'), draft('*workerPersonNo', 'guardianPerson', '*guardianPersonNo')),
      card(draft('riskIdentify'), edit('safetyDiscloserPerson')),
    ],
    saves: applicantFields,
  },

  tasks: [
    {
      ...onlyGuardian,
      sheet: [...permit, edit('safetyMeasures', 'otherSafetyMeasures', 'editor'), process],
    },
    {
      ...approvers,
      sheet: [
        ...permit,
        show('safetyMeasures'),
        process,
        show('safetyDiscloserPerson'),
        only('passing', show('*discloserPerson')),
        show('*workUnitOpinion', '*acceptance', 'accepter', 'acceptTime'),
        validForOneDay,
      ],
    },
    {
      ...acceptor,
      form: '3',
      sheet: [
        ...permit,
        show('safetyMeasures'),
        process,
        show('safetyDiscloserPerson'),
        only('passing', show('*discloserPerson')),
        show('*workUnitOpinion'),
      ],
      pass: [edit('acceptance', 'accepter', 'acceptTime'), validForOneDay],
    },
  ],

  done: {
    sheet: [
      ...permit,
      show('safetyMeasures'),
      process,
      show('safetyDiscloserPerson'),
      show('*workUnitOpinion', '*acceptance', 'accepter', 'acceptTime'),
    ],
  },
})
