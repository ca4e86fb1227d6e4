/*
 * Declares the hot-work permit, including gas measurements by an analyst and a question to the
 * acceptor about interrupted work. Named sections are spread into the pages of two guardians,
 * analyst, approvers and acceptor, with checked as the common core of the later pages. Section
 * strings and saves lists refer to keys of the fields object, so a field has to carry the same
 * name in each place. Shared tasks give the defaults, and properties after the spread override
 * them.
 */
import {
  analyses,
  area,
  choice,
  computed,
  department,
  fixed,
  flag,
  hazards,
  measures,
  numbered,
  opinion,
  people,
  person,
  text,
} from '../field'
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
const amounts = ['blindPlate', 'disconnectPipeline', 'extinguisherName', 'extinguisherCount']
/**
 * Joined with commas to
 * "safetyMeasures,otherSafetyMeasures,editor,blindPlate,disconnectPipeline,extinguisherName,extinguisherCount".
 * The guardians' sheet spreads the same amounts, so what they can type and what they save stay
 * equal.
 */
const measureFields = ['safetyMeasures', 'otherSafetyMeasures', 'editor', ...amounts].join()

/**
 * Reaches approvers, acceptor and the done page by way of checked. The guardians see a shorter
 * extract with content, place and director.
 */
const application = [
  applicant,
  show('*content', 'type', 'fireAnalysis', 'crossRegion', 'generalHotWork', '*address'),
  show('directorPerson', 'startTime', 'endTime', 'workerPerson', '*specialNo', 'riskIdentify'),
]
/**
 * The same sheet for both guardians. They differ in the two fields that each adds to measureFields
 * when saving, and the second sets his own pass card.
 */
const guardianSheet = [
  applicant,
  show('*content', '*address', 'directorPerson'),
  edit('safetyMeasures', ...amounts, 'otherSafetyMeasures', 'editor'),
  show('analysis'),
  process,
]
/**
 * A constant of its own because the acceptor sees the opinions directly after checked, whereas
 * wholePermit puts the people involved in between.
 */
const opinions = show(
  'safetyGridLeaderOpinion',
  'safetyOfficerPersonOpinion',
  '*maintenanceDepartLeaderOpinion',
  '*territorialGuardianPersonOpinion',
  'safetyOpinion',
  'companyLeaderOpinion',
)
/**
 * Ends before people, opinions and acceptance, so that the acceptor's sheet can go on differently
 * from wholePermit.
 */
const checked = [...application, show('safetyMeasures'), show('analysis'), process]
/**
 * For approvers, who get the validity reminder after it, and for the done page. The acceptor does
 * not use it, because it ends with the acceptance that he has yet to fill in.
 */
const wholePermit = [
  ...checked,
  show(
    'safetyDiscloserPerson',
    'discloserPerson',
    'guardianPerson',
    'territorialDepart',
    'territorialGuardianPerson',
  ),
  opinions,
  acceptance,
]
/**
 * Two numbered points split by the line break. After approval the permit holds 8 hours in a
 * dangerous area and 72 hours in an ordinary one, so work on the second day is covered only in the
 * latter. Where analysis is required, a pause of 30 minutes calls for a new one, which is what the
 * tryAgain question on the acceptor's page refers to.
 */
export const validity = reminder(
  '1、正式作业时间以领导审批通过之时为准，危险区域动火有效期8小时，一般区域动火有效期72小时，作业完成后，应立即组织验收！\n2、需要化验分析的动火作业，如果作业暂停30分钟之后，必须重新化验分析！',
)

/**
 * Names in braces within the measures, such as {blindPlate}, equal the keys of the text fields
 * declared below them. The acceptor's starts spread acceptor.starts first, because a plain object
 * here would replace the shared start values instead of adding tryAgain to them; his saves are
 * extended in the same way with tryAgain and signTime. signTime is a function, so the clock is
 * read when it is called. The analyst's sheet spells out the applicant fields to include the
 * telephone. In create, the 21 fields of the sheet are also the 21 in saves, and both need any new
 * field.
 */
export const hotWork = defineKind({
  key: 'hotWork',
  code: 'dh',
  name: '动火作业',
  table: 'act_biz_fire_work',
  form: 'fireWorkForm',
  report: { id: '742845706775384064', refresh: '/activiti/actBizFireWorkTemp/updateFireWork' },

  fields: {
    ...usualFields,
    depart: department('负责检修部门', { shownBy: 'createByDept' }),
    no: fixed('编号', 'ROZ-JL-03.1'),
    telephone: text('联系方式'),
    content: area('检修内容'),
    type: choice('动火方式', numbered(['电焊', '气焊', '气割', '电焊+气割', '塑料焊', '其他']), {
      none: 0,
    }),
    fireAnalysis: flag('是否进行动火分析', 0),
    generalHotWork: flag('是否一般动火', 0),
    crossRegion: flag('是否跨区动火', 0),
    address: area('动火地点'),
    directorPerson: person('动火负责人'),
    workerPerson: people('动火人'),
    specialNo: area('特种作业证件号'),
    riskIdentify: hazards('危险辨识', [
      '灼烫',
      '触电',
      '中毒窒息',
      '火灾爆炸',
      '机械伤害',
      '起重伤害',
      '其他',
    ]),
    safetyMeasures: measures('安全措施列表', [
      '动火设备内部构件清理干净，蒸汽吹扫或水洗合格，达到用火条件。',
      '断开与动火设备相连接的所有管线，加盲板（{blindPlate}）块，或断开管线（{disconnectPipeline}）根。（注：盲板数量等请在列表最下面输入）',
      '动火点10m范围内及动火点下部区域严禁同时进行可燃溶剂清洗和喷漆等作业。在受限空间内进行动火作业、临时用电作业时，不得同时进行刷漆、喷漆作业或使用可燃溶剂清洗等其他可能散发易燃气体、可燃液体的作业。',
      '动火点周围的地漏、地沟、电缆沟等已清除易燃物，并已采取覆盖、铺沙、水封等手段进行隔离。',
      '动火点周围易燃物已清除。距动火点30m内严禁排放可燃气体，15m内严禁排放各类可燃液体。',
      '电焊回路线已接在焊件上，把线未与其他设备搭接，焊机二次接线没有裸露。',
      '现场动火人员正确穿戴劳保用品，高处焊接时做好防护，防止焊渣、火花飞溅。',
      '氧气瓶、乙炔气瓶（ 直立放置 ）与火源间的距离大于10m，二者间距不应小于5m。',
      '消防队专人到场监护，现场配备消防水带等其他措施。',
      '动火现场配备灭火器名称（{extinguisherName}），\n灭火器数量（{extinguisherCount}）个，\n以及其他个体防护设施。',
      '{otherSafetyMeasures}',
    ]),
    blindPlate: text('盲板数量'),
    disconnectPipeline: text('断开管线数量'),
    extinguisherName: text('灭火器名称'),
    extinguisherCount: text('灭火器数量'),
    analysis: analyses('分析化验列表', {
      columns: [
        { key: 'timet', label: '动火分析时间', input: 'time' },
        { key: 'name', label: '分析点名称' },
        {
          key: 'data',
          label: '分析数据',
          input: 'choice',
          options: [
            '硫化氢(mg/m³)',
            '二硫化碳(mg/m³)',
            'DMAC(mg/m³)',
            '氨浓度(mg/m³)',
            '氧含量(%)',
            '一氧化碳(mg/m³)',
          ],
        },
        { key: 'percent', label: '物质含量' },
        { key: 'analyzerid', nameKey: 'analyzer', label: '分析人', input: 'person' },
      ],
      removal: '是否删除分析点名称为{name}的数据？',
    }),
    test_time: computed(() => 0),
    safetyGridLeaderOpinion: opinion('安全网格长(工组长或技术员)意见'),
    safetyOfficerPersonOpinion: opinion('安全员意见'),
    maintenanceDepartLeaderOpinion: opinion('检修部门负责人意见'),
    territorialGuardianPersonOpinion: opinion('属地部门负责人意见'),
    safetyOpinion: opinion('安全管理部门意见'),
    companyLeaderOpinion: opinion('公司领导意见'),
    tryAgain: flag('动火作业是否暂停30分钟是否需要再次化验', 0),
    signTime: computed(() => Date.now()),
  },

  create: {
    sheet: [
      card(edit('newPlant'), show('*depart', '*applicantPerson', '*no'), edit('*telephone')),
      edit('*content', '*type', 'fireAnalysis', 'crossRegion', 'generalHotWork', '*address'),
      edit('*directorPerson', '*startTime', '*endTime', '*workerPerson', '*specialNo'),
      edit(
        '*riskIdentify',
        '*safetyDiscloserPerson',
        '*guardianPerson',
        '*safetyOfficerPerson',
        '*territorialGuardianPerson',
      ),
    ],
    starts: { depart: 'my department', applicantPerson: 'me' },
    saves:
      'newPlant,depart,applicantPerson,no,telephone,content,type,fireAnalysis,generalHotWork,crossRegion,address,directorPerson,startTime,endTime,workerPerson,specialNo,riskIdentify,safetyDiscloserPerson,guardianPerson,territorialGuardianPerson,safetyOfficerPerson,',
  },

  application: { differs: show('depart') },

  tasks: [
    {
      ...firstGuardian,
      sheet: guardianSheet,
      saves: `${measureFields},discloserPerson,sectionLeaderPerson`,
    },
    {
      ...secondGuardian,
      sheet: guardianSheet,
      pass: [
        card(show('safetyDiscloserPerson'), edit('territorialDepart', 'territorialOfficerPerson')),
      ],
      saves: `${measureFields},territorialDepart,territorialOfficerPerson`,
    },
    {
      ...analyst,
      banner: '分析化验视图',
      sheet: [
        show('newPlant', 'depart', 'applicantPerson', 'no', 'telephone'),
        show('*content', '*address', 'directorPerson'),
        process,
      ],
      comment: 'free',
    },
    { ...approvers, sheet: [...wholePermit, validity] },
    {
      ...acceptor,
      badge: '验收人视图',
      sheet: [...checked, opinions],
      pass: [card(edit('tryAgain'), acceptanceToFill), validity],
      starts: { ...acceptor.starts, tryAgain: 'empty' },
      saves: `${acceptor.saves},tryAgain,signTime`,
    },
  ],

  done: { sheet: wholePermit },
})
