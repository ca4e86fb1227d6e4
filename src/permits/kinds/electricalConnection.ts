/*
 * Declares the permit for connecting temporary electrical lines, with a single guardian and no
 * analyst. The sections above the definition grow from one another: the application is extended to
 * the confirmed permit, which approvers, acceptor and the done page all share. What differs
 * between those three is added where the tasks are listed.
 */
import { area, fixed, measures, opinion, text } from '../field'
import { card, defineKind, draft, edit, only, process, show } from '../kind'
import { usualFields } from './usualFields'
import {
  acceptor,
  applicant,
  approvers,
  measuresToConfirm,
  onlyGuardian,
  validForOneDay,
} from './usualTasks'

/**
 * First part of the guardian's sheet, and through confirmed also of the later pages.
 */
const application = [
  applicant,
  show('startTime', 'endTime', '*address', '*powerPoint', '*voltage', '*powerDevice', 'power'),
  show('workerPerson', '*workerPersonNo', 'guardianPerson', '*guardianPersonNo'),
  show('riskIdentify'),
]
/**
 * The guardian does not use this list, because his sheet needs measuresToConfirm in place of the
 * plain display of the measures.
 */
const confirmed = [...application, show('safetyMeasures'), process, show('safetyDiscloserPerson')]
/**
 * Kept out of confirmed because the done page spreads confirmed without this section; approvers
 * and acceptor add it themselves.
 */
const briefed = only('passing', show('*discloserPerson'))
/**
 * For approvers and the done page. The acceptor is shown workUnitOpinion alone, since acceptance,
 * accepter and acceptTime stand in his pass section as inputs and would otherwise appear twice.
 */
const opinionAndAcceptance = show('*workUnitOpinion', '*acceptance', 'accepter', 'acceptTime')

/**
 * The guardian's and approvers' tasks replace just the sheet, so whatever else onlyGuardian and
 * approvers bring stays in force. In create, the 17 fields of the sheet are the same 17 named in
 * saves, though in a different order; a field added to one belongs in the other too.
 */
export const electricalConnection = defineKind({
  key: 'electricalConnection',
  code: 'jz',
  name: '接装电气临时线作业',
  table: 'act_biz_electrical_connect',
  form: 'electricalConnectForm',
  report: {
    id: '742845760173068288',
    refresh: '/activiti/actBizElectricalConnectTemp/updateElectricalConnect',
  },

  fields: {
    ...usualFields,
    no: fixed('编号', 'ROZ-JL-01'),
    address: area('作业地点'),
    powerPoint: area('电源接入点'),
    voltage: text('工作电压(单位：V)'),
    powerDevice: area('用电设备'),
    power: text('功率(单位：W)'),
    workerPersonNo: area('作业人电工证号'),
    guardianPersonNo: area('监护人电工证号'),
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
    workUnitOpinion: opinion('作业单位意见'),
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
    saves:
      'newPlant,depart,applicantPerson,no,startTime,endTime,address,powerPoint,voltage,powerDevice,power,workerPerson,guardianPerson,workerPersonNo,guardianPersonNo,riskIdentify,safetyDiscloserPerson',
    sendsTableId: true,
  },

  application: { differs: draft('*voltage') },

  tasks: [
    { ...onlyGuardian, sheet: [...application, measuresToConfirm, process] },
    { ...approvers, sheet: [...confirmed, briefed, opinionAndAcceptance, validForOneDay] },
    {
      ...acceptor,
      sheet: [...confirmed, briefed, show('*workUnitOpinion')],
      pass: [edit('acceptance', 'accepter', 'acceptTime'), validForOneDay],
    },
  ],

  done: { sheet: [...confirmed, opinionAndAcceptance] },
})
