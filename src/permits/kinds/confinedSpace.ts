/*
 * Declares the confined-space work permit as one data object handed to defineKind. Sections built
 * from show, edit and card are named once at the top, then spread into the pages of the applicant,
 * the two guardians, the analyst, the approvers and the acceptor. The strings in those sections
 * are keys of the fields object, so a renamed field must change in the sheets and in the
 * comma-separated saves lists as well. Task objects from usualTasks supply the common part of each
 * role, and properties written after the spread replace theirs.
 */
import { analyses, computed, fixed, measures, opinion, person, text, unit } from '../field'
import { card, defineKind, edit, process, show } from '../kind'
import { usualFields } from './usualFields'
import {
  acceptance,
  acceptanceToFill,
  acceptor,
  analyst,
  applicant,
  approvers,
  firstGuardian,
  reminder,
  secondGuardian,
} from './usualTasks'

/** What the guardians type into the words of the measures. */
const amounts = ['fireFighting', 'lifeline', 'tripod', 'respirator', 'im', 'lighting']
/**
 * join() without an argument puts commas between the names, giving
 * "safetyMeasures,otherSafetyMeasures,editor,fireFighting,lifeline,tripod,respirator,im,lighting".
 * Both guardians put this in front of their own two fields, so a new entry in amounts reaches
 * their sheet and their saves together.
 */
const measureFields = ['safetyMeasures', 'otherSafetyMeasures', 'editor', ...amounts].join()

/**
 * Guardians and analyst get the phone number next to the applicant, while the pages built from
 * application use the shared applicant section instead.
 */
const applicantWithPhone = show('newPlant', 'depart', 'applicantPerson', 'telephone', 'no')
/**
 * Used by the application, the guardians' sheet and the analyst's sheet, so a change here shows on
 * all of them.
 */
const space = show('confinedSpaceUnit', 'confinedSpaceName', 'originalMediaName', '*content')
/**
 * Base of the approvers', acceptor's and done pages. The guardians get a shorter sheet without
 * times and people.
 */
const application = [
  applicant,
  space,
  show(
    'startTime',
    'endTime',
    'directorPerson',
    'workerPerson',
    'safetyOfficerPerson',
    'guardianPerson',
    'crossRegion',
    'territorialDepart',
    'territorialGuardianPerson',
  ),
]
/**
 * Shared by both guardians; their tasks differ in what they save, and the second also sets its own
 * pass section. The measurements stand above the measures, so they are read before the measures
 * are filled in.
 */
const guardianSheet = [
  applicantWithPhone,
  space,
  show('analysis'),
  edit('safetyMeasures', ...amounts, 'otherSafetyMeasures', 'editor'),
  process,
]
/**
 * Spread into permitToAccept and also into the done page, so an opinion added here appears for
 * approvers, acceptor and finished permits alike. Acceptance is left out because the acceptor
 * fills it in through his pass section.
 */
const approval = [
  show('riskIdentify'),
  show('safetyMeasures'),
  process,
  show('safetyDiscloserPerson', 'discloserPerson', '*sectionLeaderPerson'),
  show(
    'safetyGridLeaderOpinion',
    'safetyOfficerPersonOpinion',
    'workshopLeaderOpinion',
    'territorialGuardianPersonOpinion',
    'safetyOpinion',
    'companyLeaderOpinion',
  ),
]
/**
 * Puts the measurements between application and approval. Approvers get this plus the acceptance
 * section, the acceptor gets it alone as his sheet.
 */
const permitToAccept = [...application, show('analysis'), ...approval]
/**
 * The line break separates two numbered points. The permit lasts 24 hours from the leader's
 * approval, yet work running beyond 2 hours needs a new analysis: a job of 3 hours is inside the
 * permit but still has to be measured again.
 */
const validity = reminder(
  '1、正式作业时间以领导审批通过之时为准，有效期24小时，作业完成后，应立即组织验收！\n2、受限空间作业超过2个小时，必须重新化验分析！',
)

/**
 * Fields declared after usualFields win where a key occurs in both. Each name in braces inside the
 * measures, such as {lifeline}, matches a field key, and {name} in the removal question matches a
 * column key of the analysis. The analysis entry list holds the same six keys as the columns in
 * another order. The computed fields take functions, so Date.now() is read when the function is
 * called and not when the module loads. In create, sheet and saves name the same 19 fields and
 * have to be changed together.
 */
export const confinedSpace = defineKind({
  key: 'confinedSpace',
  code: 'sx',
  name: '受限空间作业',
  table: 'act_biz_confined_space',
  form: 'confinedSpaceForm',
  report: {
    id: '742845865332658176',
    refresh: '/activiti/actBizConfinedSpaceTemp/updateConfinedSpace',
  },

  fields: {
    ...usualFields,
    no: fixed('编号', 'ROZ-JL-03.2'),
    telephone: text('联系方式'),
    confinedSpaceUnit: unit('受限空间所在单位'),
    confinedSpaceName: text('受限空间名称'),
    originalMediaName: text('原有介质名称'),
    directorPerson: person('作业现场负责人'),
    safetyMeasures: measures(
      '安全措施列表',
      [
        '对进入受限空间危险性进行分析，设备经过置换、吹扫、清洗等。',
        '所有与受限空间联系的阀门、管线加盲板隔离，列出盲板清单，落实了盲板抽堵负责人。',
        '设备打开通风孔进行自然通风，温度适宜人员作业；必要时采用强制通风或佩戴隔离正压防护面具，不得用通氧气或富氧空气的方法补充氧气。',
        '相关设备进行处理，带搅拌机的设备已切断电源，电源开关处加锁或挂“禁止合闸”标志牌，设专人监护。',
        '检查受限空间内部已具备作业条件，作业是（无需要/已采用）防爆工具。',
        '检查受限空间进出口通道，无阻碍人员进出的障碍物。',
        '分析盛装过可燃有毒液体、气体的受限空间内可燃、有毒有害气体含量',
        '作业人员、监护人员清楚受限空间内存在的危险有害因素，明确作业风险，如内部附件、集渣坑等。',
        '现场作业人员正确穿戴劳保用品，对受限空间有毒有害物质进行置换或放空。作业监护措施：\n1、消防器材（{fireFighting}）套\n2、救生绳（{lifeline}）套\n3、救生三脚架（{tripod}）套\n4、呼吸设备（{respirator}）套\n5、通讯工具（{im}）套\n6、低压照明工具（{lighting}）套',
        '{otherSafetyMeasures}',
      ],
      11,
    ),
    fireFighting: text('消防器材数量'),
    lifeline: text('救生绳数量'),
    tripod: text('救生三脚架数量'),
    respirator: text('呼吸装备数量'),
    im: text('通讯工具数量'),
    lighting: text('低压照明工具数量'),
    analysis: analyses('分析化验列表', {
      columns: [
        { key: 'timet', label: '分析时间', input: 'time' },
        { key: 'name', label: '有毒(可燃)介质名称', entryLabel: '有毒（可燃）介质名称' },
        { key: 'position', label: '分析部位' },
        { key: 'media', label: '介质含量' },
        { key: 'o2', label: '氧含量' },
        { key: 'analyzerid', nameKey: 'analyzername', label: '分析人', input: 'person' },
      ],
      entry: ['name', 'media', 'o2', 'timet', 'position', 'analyzerid'],
      removal: '是否删除有毒(可燃)介质名称为{name}的数据？',
    }),
    test_time: computed(() => Date.now()),
    safetyGridLeaderOpinion: opinion('安全网格长(工组长或技术员)意见'),
    safetyOfficerPersonOpinion: opinion('安全员意见'),
    workshopLeaderOpinion: opinion('申请部门负责人意见'),
    territorialGuardianPersonOpinion: opinion('属地部门负责人意见'),
    safetyOpinion: opinion('安全管理部门意见'),
    companyLeaderOpinion: opinion('公司领导意见'),
    tryAgain: computed(() => 0),
    signTime: computed(() => Date.now()),
  },

  create: {
    sheet: [
      card(edit('newPlant'), show('*depart', '*applicantPerson'), edit('*telephone'), show('*no')),
      edit('*confinedSpaceUnit', '*confinedSpaceName', '*originalMediaName', '*content'),
      edit(
        '*startTime',
        '*endTime',
        '*directorPerson',
        '*workerPerson',
        '*safetyOfficerPerson',
        '*guardianPerson',
        'crossRegion',
        '*territorialGuardianPerson',
      ),
      edit('*riskIdentify', '*safetyDiscloserPerson'),
    ],
    starts: { depart: 'my department', applicantPerson: 'me' },
    saves:
      'newPlant,depart,applicantPerson,no,telephone,confinedSpaceUnit,confinedSpaceName,originalMediaName,startTime,endTime,directorPerson,content,crossRegion,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson,',
    sendsTableId: true,
  },

  application: { differs: edit('telephone') },

  tasks: [
    {
      ...firstGuardian,
      sheet: guardianSheet,
      saves: `${measureFields},discloserPerson,sectionLeaderPerson`,
    },
    {
      ...secondGuardian,
      sheet: guardianSheet,
      pass: [edit('territorialDepart', 'territorialOfficerPerson')],
      saves: `${measureFields},territorialDepart,territorialOfficerPerson`,
    },
    { ...analyst, sheet: [applicantWithPhone, space, process] },
    { ...approvers, sheet: [...permitToAccept, acceptance, validity] },
    {
      ...acceptor,
      sheet: permitToAccept,
      pass: [acceptanceToFill, validity],
      saves: `${acceptor.saves},tryAgain,signTime`,
    },
  ],

  done: { sheet: [...application, ...approval, acceptance] },
})
