import { computed, people, person } from '../field'
import {
  card,
  defineKind,
  draft,
  edit,
  only,
  process,
  show,
  type Card,
  type PermitKind,
  type PermitRole,
  type Section,
  type Task,
} from '../kind'
import { hotWork } from '../kinds/hotWork'
import { workAtHeight } from '../kinds/workAtHeight'
import type { PermitPage, PermitQuery } from '../permitPages'
import type { BackTarget } from '../requests'
import { samplePages } from './samplePages'

/**
 * Forms from before today's. No list leads to them, but stored links and the menu of samples do. They
 * speak to the server as their successors, and differ in what stands here and in `useEarlierPermit.ts`.
 * Two that only show name what they would save all the same.
 */
export interface EarlierForm extends PermitPage {
  /** "通过" or "驳回" is still to be chosen. */
  undecided?: boolean
  /** No comment is proposed. */
  wordless?: boolean
  /** Where it goes back to; the server is not asked. */
  backTo?: BackTarget
  /** It can be opened for no permit: empty then, it sends these ids. */
  blank?: Partial<PermitQuery>
  /** What its button says, where it says something else. */
  button?: string
}

const task = (kind: PermitKind, role: PermitRole) => kind.tasks.find((one) => one.role === role)!

const applied = (newPlant: Card): Section[] => [
  card(newPlant, show('depart', 'applicantPerson', 'no')),
  show('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type'),
]
const team = show('workerPerson', 'guardianPerson', 'safetyOfficerPerson')
const underWay = [
  show('territorialGuardianPerson'),
  show('firstApprover'),
  show('safetyDiscloserPerson'),
]
const territory = show('territorialDepart', 'territorialOfficerPerson')
const briefed = show('discloserPerson', 'sectionLeaderPerson')

/** One person stood where lists stand today. */
const workHighToday = defineKind({
  ...workAtHeight,
  fields: {
    ...workAtHeight.fields,
    workerPerson: person('作业人'),
    safetyDiscloserPerson: person('安全交底人'),
    discloserPerson: person('接受交底人'),
    territorialGuardianPerson: person('属地监护人(跨区域作业)', { when: 'crossRegion' }),
    actStatus: computed(() => ''),
  },

  view: {
    badge: '',
    sheet: [
      show('newPlant', 'applicationStatus', 'applicationResult'),
      show('depart', 'applicantPerson', 'no'),
      show('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type'),
      team,
      show('riskIdentify', 'safetyDiscloserPerson', 'territorialGuardianPerson'),
      process,
    ],
    saves: workAtHeight.create.saves,
  },

  tasks: [
    {
      ...task(workAtHeight, 'jhr1'),
      sheet: [...applied(edit('newPlant')), ...underWay],
      pass: [edit('safetyMeasures'), edit('discloserPerson', 'sectionLeaderPerson')],
      comment: 'free',
      checks: [],
      saves: 'newPlant,safetyMeasures,safetyDiscloserPerson,discloserPerson,sectionLeaderPerson',
    },
    {
      ...task(workAtHeight, 'jhr2'),
      sheet: [...applied(edit('newPlant')), ...underWay, edit('safetyMeasures')],
      pass: [edit('territorialDepart', 'territorialOfficerPerson')],
      comment: 'free',
    },
    { ...task(workAtHeight, 'zst'), comment: 'free' },
  ],

  done: {
    sheet: [
      ...applied(show('newPlant')),
      only('zst', team),
      only('zst', show('riskIdentify')),
      ...underWay,
      process,
      only('zst', show('safetyMeasures')),
      only('jhr2', show('safetyMeasures')),
      only('zst', territory),
      only('jhr2', territory),
      only('zst', briefed),
      only('jhr1', briefed),
    ],
    saves:
      'depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson,territorialDepart,safetyMeasures,discloserPerson,safetyGridLeaderOpinion,safetyOfficerPersonOpinion,workshopLeaderOpinion,safetyOpinion,companyLeaderOpinion,acceptance,acceptTime,accepter,sectionLeaderPerson,territorialOfficerPerson,actStatus',
  },
})
const workHigh: PermitKind = {
  ...workHighToday,
  application: {
    badge: '发起人视图',
    saves: workAtHeight.create.saves,
    sheet: [
      card(
        edit('newPlant'),
        show('applicationStatus', 'applicationResult'),
        draft('depart', 'applicantPerson', 'no'),
      ),
      draft('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type'),
      draft('workerPerson', 'guardianPerson', 'safetyOfficerPerson'),
      draft('riskIdentify', 'safetyDiscloserPerson', 'territorialGuardianPerson'),
    ],
  },
}

/** Here they say for which area they are, as does the earliest view of what an applicant has sent. */
const inNewArea: PermitKind = {
  ...workHigh,
  bannerName: '高处作业(新区)',
  view: {
    badge: '',
    sheet: [
      ...applied(show()),
      team,
      show('riskIdentify', 'safetyDiscloserPerson', 'territorialGuardianPerson'),
      show('firstApprover'),
    ],
  },
}

const newWorkHigh: PermitKind = {
  ...workAtHeight,
  fields: {
    ...workAtHeight.fields,
    guardianPerson: people('监护人'),
    safetyOfficerPerson: people('安全员'),
    territorialGuardianPerson: people('属地监护人(跨区域作业)'),
  },
  create: {
    ...workAtHeight.create,
    checks: [],
    sheet: [
      edit('newPlant', 'depart', 'applicantPerson', 'no'),
      edit('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type'),
      edit('workerPerson', 'guardianPerson', 'safetyOfficerPerson', 'riskIdentify'),
      edit('safetyDiscloserPerson', 'territorialGuardianPerson'),
    ],
  },
}

const newHotWork: PermitKind = {
  ...hotWork,
  fields: { ...hotWork.fields, safetyDiscloserPerson: person('安全交底人') },
  create: {
    ...hotWork.create,
    checks: [],
    sheet: [
      edit('newPlant', 'depart', 'applicantPerson', 'no', 'telephone'),
      edit('*content', 'type', 'fireAnalysis', 'crossRegion', 'generalHotWork', '*address'),
      edit('directorPerson', 'startTime', 'endTime', 'workerPerson', '*specialNo'),
      edit(
        'riskIdentify',
        'safetyDiscloserPerson',
        'guardianPerson',
        'safetyOfficerPerson',
        'territorialGuardianPerson',
      ),
    ],
  },
}

/** Hot work is accepted beneath a web page. The form belongs to no task, so the server refuses it. */
const framed: PermitKind = {
  ...hotWork,
  bannerName: '接装电器临时线老区视图  接装作业老区',
  create: { ...hotWork.create, sendsTableId: true },
}
const acceptance = task(hotWork, 'ys')
const framedAcceptance = {
  ...acceptance,
  banner: '',
  sheet: [{ type: 'frame' } as const, ...acceptance.sheet],
  starts: {
    ...acceptance.starts,
    acceptTime: 'empty',
    depart: 'my department',
    applicantPerson: 'me',
  } as const,
  checks: [],
}

const taken = (task: Task, kind = workHigh): PermitPage => ({ kind, page: task, task })
const [guardian1, guardian2, approver] = workHigh.tasks.map((one) => taken(one))

export const earlierForms: Readonly<Record<string, EarlierForm>> = {
  earlierApplication: { kind: workHigh, page: workHigh.application },
  earlierView: { kind: workHigh, page: workHigh.view },
  earlierFirstGuardian: { ...guardian1!, undecided: true, wordless: true },
  earlierSecondGuardian: { ...guardian2!, wordless: true },
  earlierApprovers: { ...approver!, undecided: true, wordless: true },
  earlierDone: { kind: inNewArea, page: inNewArea.done },
  earlierHoisting: { kind: inNewArea, page: inNewArea.view, blank: {} },
  earlierNewPermit: { kind: newWorkHigh, page: newWorkHigh.create, button: '提交发起人视图审批表' },
  earlierHotWork: { kind: newHotWork, page: newHotWork.create, button: '提交发起人视图审批表' },
  earlierElectricalConnection: {
    ...taken(framedAcceptance, framed),
    blank: {
      procdefid: 'work_high:8:47506',
      zypmbname: '动火作业',
      zypid: '',
      procInstId: '',
      youxianji: 0,
    },
    backTo: { key: '-8', name: '请选择' },
  },
  ...samplePages,
}
