/*
 * Describes each earlier form as data: the component that draws it, the kind that supplies its
 * fields, and a page saying what is shown, edited and saved. The layouts are functions that take
 * show, edit or draft, so the same rows serve for reading and for filling in. Task forms go
 * through taken, which uses one object as both page and task, while handledBy builds the view of a
 * finished permit from a role. Changing a shared section changes each form that includes it, and
 * the lists of saved fields have to be kept in step by hand.
 */
import type { Component } from 'vue'
import { noData } from '@/ui/shown'
import ApplicationPage from '../ApplicationPage.vue'
import DonePage from '../DonePage.vue'
import { people, person, type Values } from '../field'
import {
  card,
  draft,
  edit,
  process,
  show,
  type Card,
  type PermitKind,
  type PermitRole,
  type Section,
  type Task,
} from '../kind'
import { hotWork, validity } from '../kinds/hotWork'
import { rights, workAtHeight } from '../kinds/workAtHeight'
import type { PermitPage, PermitQuery } from '../permitPages'
import TaskPage from '../TaskPage.vue'
import ViewPage from '../ViewPage.vue'
import FramedTask from './FramedTask.vue'
import NewPermit from './NewPermit.vue'

/**
 * Forms from before today's. No list leads to them, but stored links and the menu of samples do. Their
 * fields are those of today's kinds; which of them they show and save stands here.
 */
export interface EarlierForm extends PermitPage {
  /**
   * The page component for this form; it gets its fields and layout from the other members.
   */
  drawnBy: Component
  /** What the button of a sample says. */
  button?: string
  /** What it holds when it is opened for no permit. */
  record?: Values
  /** Whether "通过" is chosen from the start. */
  passing?: boolean
  /** The task that it takes for its own, whatever the address says. */
  query?: Partial<PermitQuery>
}

/**
 * The type of show also stands for edit and draft. A layout written against it is given the access
 * by its caller, as in application(show) and application(edit).
 */
type Rows = typeof show

/** One person stands where lists stand today. */
export const workHigh: PermitKind = {
  ...workAtHeight,
  fields: {
    ...workAtHeight.fields,
    workerPerson: person('作业人'),
    safetyDiscloserPerson: person('安全交底人'),
    discloserPerson: person('接受交底人'),
    territorialGuardianPerson: person('属地监护人(跨区域作业)', { when: 'crossRegion' }),
  },
}
/**
 * Here three fields take several people, and the one for the territorial guardian has no
 * condition, whereas in workHigh it depends on crossRegion. The spread comes first so that these
 * definitions replace today's.
 */
const newWorkHigh: PermitKind = {
  ...workAtHeight,
  fields: {
    ...workAtHeight.fields,
    guardianPerson: people('监护人'),
    safetyOfficerPerson: people('安全员'),
    territorialGuardianPerson: people('属地监护人(跨区域作业)'),
  },
}
/**
 * Differs from today's hot work in a single field, which takes one person.
 */
const newHotWork: PermitKind = {
  ...hotWork,
  fields: { ...hotWork.fields, safetyDiscloserPerson: person('安全交底人') },
}

export const applicant = (rows: Rows) => rows('depart', 'applicantPerson', 'no')
/**
 * The star is not part of a field's name: the lists of saved fields give the same field as
 * "address".
 */
export const work = (rows: Rows) =>
  rows('startTime', 'endTime', '*address', '*content', 'crossRegion', 'height', 'type')
/**
 * The extra cards go to the top of the first card, above the applicant. Without them, as in
 * earlierHoisting, that card starts with the department.
 */
const application = (rows: Rows, ...head: Card[]) => [
  card(...head, applicant(rows)),
  work(rows),
  rows('workerPerson', 'guardianPerson', 'safetyOfficerPerson'),
  rows('riskIdentify', 'safetyDiscloserPerson', 'territorialGuardianPerson'),
]
/**
 * Has to name each field that application makes editable, plus newPlant, which the callers add. A
 * field added to the layout but not here could be filled in and would not be saved.
 */
const applied =
  'newPlant,depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson'
/**
 * The state of the application is only shown, so these two fields are absent from the list above.
 */
const states = show('applicationStatus', 'applicationResult')
/**
 * Starting values for a form that is opened new: the department and the person are given as words
 * and not as concrete data.
 */
const mine = { depart: 'my department', applicantPerson: 'me' } as const

/**
 * Filled in on earlierHotWork and only shown on earlierElectricalConnection, so a change to these
 * rows reaches both.
 */
const hotWorkPlan = (rows: Rows) => [
  rows('*content', 'type', 'fireAnalysis', 'crossRegion', 'generalHotWork', '*address'),
  rows('directorPerson', 'startTime', 'endTime', 'workerPerson', '*specialNo', 'riskIdentify'),
]

/**
 * Used by the guardians' forms and by the view of a handled permit. The process stands between the
 * rows, so this order is also the order on the page.
 */
const underWay = [
  show('territorialGuardianPerson', 'firstApprover'),
  process,
  show('safetyDiscloserPerson'),
]
/**
 * Of these rows only newPlant can be edited, which is why both guardians' forms list it among the
 * fields they save.
 */
const guardianSheet = [card(edit('newPlant'), applicant(show)), work(show), ...underWay]
const measures = show('safetyMeasures')
const territory = show('territorialDepart', 'territorialOfficerPerson')
const briefed = show('discloserPerson', 'sectionLeaderPerson')

/**
 * For each role the name of its view, followed by the sections that it sees beyond the common
 * ones. "fqr" has a name and no extra sections; a role that isn't listed has neither.
 */
const views: Partial<Record<PermitRole, [name: string, ...Section[]]>> = {
  zst: ['总视图', measures, territory, briefed],
  fqr: ['发起人视图'],
  jhr1: ['监护人视图1', briefed],
  jhr2: ['监护人视图2', measures, territory],
}
/**
 * Added to the view of "zst" only, between the work and the sections on its progress.
 */
const team = show('workerPerson', 'guardianPerson', 'safetyOfficerPerson', 'riskIdentify')

/** What a hand sees of a permit that it has handled. */
export function handledBy(role: PermitRole = 'ys'): EarlierForm {
  // For "jhr1" the name is "监护人视图1" and the rest holds the one section briefed. For the default
  // "ys" there is no entry, so the name is undefined, no section is added, and badge and banner
  // both fall back to noData.
  const [name, ...own] = views[role] ?? []
  const head = [card(show('newPlant'), applicant(show)), work(show)]
  return {
    drawnBy: DonePage,
    kind: { ...workHigh, name: '' },
    page: {
      badge: name ?? noData,
      banner: name ? `高处作业(新区)${name}` : noData,
      sheet: [...head, ...(role === 'zst' ? [team] : []), ...underWay, ...own],
    },
  }
}

/**
 * The task doubles as the page, so the sheet that is drawn and the fields that are saved can't
 * drift apart. What is passed as more is spread last and may replace the defaults, as
 * earlierElectricalConnection does with its component and its kind.
 */
const taken = (task: Task, more?: Partial<EarlierForm>): EarlierForm => ({
  drawnBy: TaskPage,
  kind: workHigh,
  page: task,
  task,
  ...more,
})

/**
 * The keys are names of pages, so a renamed entry needs its page renamed as well. In the lists of
 * saved fields a comma at the end makes no difference, because readNames drops empty parts. A
 * field may be saved without being editable, as safetyDiscloserPerson is for both guardians, but
 * an editable field must be listed. Forms with a record can be opened without a permit and start
 * from those values.
 */
export const earlierForms: Readonly<Record<string, EarlierForm>> = {
  earlierApplication: {
    drawnBy: ApplicationPage,
    kind: workHigh,
    page: {
      badge: '发起人视图',
      sheet: application(draft, edit('newPlant'), states),
      saves: applied,
    },
  },
  earlierView: {
    drawnBy: ViewPage,
    kind: workHigh,
    page: { badge: '', sheet: [...application(show, show('newPlant'), states), process] },
  },
  earlierHoisting: {
    drawnBy: ViewPage,
    kind: { ...workHigh, name: '高处作业(新区)' },
    page: { badge: '', sheet: [...application(show), show('firstApprover')] },
    record: { type: 1 },
  },
  earlierNewPermit: {
    drawnBy: NewPermit,
    kind: newWorkHigh,
    page: {
      badge: '发起人视图',
      sheet: application(edit, edit('newPlant')),
      starts: mine,
      saves: applied,
    },
    record: { type: 1 },
  },
  earlierHotWork: {
    drawnBy: NewPermit,
    kind: newHotWork,
    page: {
      badge: '发起人视图',
      sheet: [
        card(edit('newPlant'), applicant(edit), edit('telephone')),
        ...hotWorkPlan(edit),
        edit('safetyDiscloserPerson', 'guardianPerson', 'safetyOfficerPerson'),
        edit('territorialGuardianPerson'),
      ],
      starts: mine,
      saves:
        'newPlant,depart,applicantPerson,no,telephone,content,type,fireAnalysis,generalHotWork,crossRegion,address,directorPerson,startTime,endTime,workerPerson,specialNo,riskIdentify,safetyDiscloserPerson,guardianPerson,territorialGuardianPerson,safetyOfficerPerson,',
    },
    record: {},
  },

  earlierFirstGuardian: taken({
    role: 'jhr1',
    badge: '监护人视图1',
    sheet: guardianSheet,
    pass: [edit('safetyMeasures'), edit('discloserPerson', 'sectionLeaderPerson')],
    comment: 'free',
    saves: 'newPlant,safetyMeasures,safetyDiscloserPerson,discloserPerson,sectionLeaderPerson',
  }),
  earlierSecondGuardian: taken(
    {
      role: 'jhr2',
      badge: '监护人视图2',
      sheet: [...guardianSheet, edit('safetyMeasures')],
      pass: [edit('territorialDepart', 'territorialOfficerPerson')],
      comment: 'free',
      saves:
        'newPlant,territorialDepart,territorialOfficerPerson,safetyDiscloserPerson,safetyMeasures',
    },
    { passing: true },
  ),
  earlierApprovers: taken({
    role: 'zst',
    badge: '总视图',
    sheet: [
      card(show('newPlant'), applicant(show)),
      work(show),
      show('workerPerson', 'guardianPerson', 'territorialDepart', 'territorialGuardianPerson'),
      show('riskIdentify', 'firstApprover'),
      process,
      show('safetyDiscloserPerson', 'discloserPerson'),
      measures,
      show(
        'safetyGridLeaderOpinion',
        'safetyOfficerPersonOpinion',
        'workshopLeaderOpinion',
        'territorialGuardianPersonOpinion',
        'safetyOpinion',
        '*companyLeaderOpinion',
      ),
      show('acceptance', 'accepter', 'acceptTime'),
      rights,
    ],
    comment: 'free',
  }),
  /** Hot work, in spite of its name. It belongs to no task, so the server refuses what it sends. */
  earlierElectricalConnection: taken(
    {
      role: 'ys',
      badge: '验收人视图',
      banner: '接装电器临时线老区视图  接装作业老区',
      sheet: [
        card(show('newPlant'), applicant(show)),
        ...hotWorkPlan(show),
        measures,
        show('analysis'),
        process,
        show(
          'safetyGridLeaderOpinion',
          'safetyOfficerPersonOpinion',
          '*maintenanceDepartLeaderOpinion',
          '*territorialGuardianPersonOpinion',
          'safetyOpinion',
          'companyLeaderOpinion',
        ),
      ],
      pass: [edit('tryAgain', '*acceptance', 'accepter', 'acceptTime'), validity],
      starts: { ...mine, accepter: 'me' },
      saves: 'acceptance,acceptTime,accepter,tryAgain,signTime',
    },
    {
      drawnBy: FramedTask,
      kind: { ...hotWork, name: '' },
      record: { id: '' },
      passing: true,
      query: {
        procdefid: 'work_high:8:47506',
        zypmbname: '动火作业',
        zypid: '',
        procInstId: '',
        youxianji: 0,
      },
    },
  ),
}
