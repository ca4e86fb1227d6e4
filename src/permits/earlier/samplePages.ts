/*
 * Derives a kind for the samples from today's work at height and lays out four pages over it.
 * `toFillIn` turns each field into one that can be filled in, a few fields are then replaced, and
 * `sample` puts shared cards into a form. The hazard options are one reactive array that the kind
 * holds by reference, so they have to be changed in place; a new array would not reach the field.
 */
import { shallowReactive } from 'vue'
import { area, choice, person, text, type Field, type Option } from '../field'
import { edit, type PermitKind, type Section } from '../kind'
import { rights, workAtHeight } from '../kinds/workAtHeight'
import type { EarlierForm } from './earlierForms'

/**
 * Work at height as it was first drawn, whole and as its hands would see it. Everything can be filled in,
 * and nothing is kept.
 */

/** Come from the server when a sample is opened. */
export const accidentTypes = shallowReactive<Option[]>([])

/**
 * The position becomes the id, from 0 to 3, so a change of order changes what an id means.
 */
const classes = ['一级登高作业', '二级登高作业', '三级登高作业', '特级登高作业']

/**
 * People become a single person and opinions a plain area, both made anew from the label, so
 * settings such as `when` or `sets` are dropped. Other fields are copied with theirs, which leaves
 * the fields of `workAtHeight` untouched.
 */
function toFillIn(field: Field): Field {
  if (field.input === 'people') return person(field.label, { typed: true })
  if (field.input === 'opinion') return area(field.label)
  return { ...field, typed: true }
}

/**
 * The fields after the spread replace converted ones and do not pass through `toFillIn`; that is
 * why `territorialGuardianPerson` asks for `typed` itself.
 */
const kind: PermitKind = {
  ...workAtHeight,
  name: '高处作业(新区)',
  fields: {
    ...Object.fromEntries(
      Object.entries(workAtHeight.fields).map(([key, field]) => [key, toFillIn(field)]),
    ),
    no: text('编号'),
    height: text('作业高度'),
    type: choice(
      '作业类别',
      classes.map((name, id) => ({ id, name })),
    ),
    territorialGuardianPerson: person('属地监护人', { typed: true }),
    riskIdentify: { label: '危险辨识', input: 'hazards', options: accidentTypes },
  },
}

const application = edit('depart', 'applicantPerson', 'no', 'startTime', 'endTime')
const place = edit('*address')
const work = edit('*content', 'crossRegion', 'height', 'type')
const people = edit(
  'workerPerson',
  'guardianPerson',
  'territorialDepart',
  'territorialGuardianPerson',
)
/**
 * Two separate cards, spread into a sheet one after the other; the guardians' samples show the
 * measures alone.
 */
const checks = [edit('riskIdentify'), edit('safetyMeasures')]
const opinions = edit(
  '*safetyGridLeaderOpinion',
  '*safetyOfficerPersonOpinion',
  '*workshopLeaderOpinion',
  '*territorialGuardianPersonOpinion',
  '*safetyOpinion',
  '*companyLeaderOpinion',
)

/**
 * An empty `blank` still counts as present: `useEarlierPermit` takes a form that has one as a new
 * permit when no `zypid` is asked for.
 */
const sample = (view: string, button: string, ...sheet: Section[]): EarlierForm => ({
  kind,
  page: { banner: view, badge: `--${view}`, sheet },
  button,
  blank: {},
})

export const samplePages = {
  sampleAtHeight: sample(
    '全部样例作为参考',
    '提交作业审批表',
    application,
    work,
    people,
    edit('safetyOfficerPerson'),
    ...checks,
    edit('safetyDiscloserPerson', 'discloserPerson', 'sectionLeaderPerson'),
    opinions,
    edit('*acceptance', 'accepter', 'acceptTime'),
  ),
  sampleFirstGuardian: sample(
    '监护人视图1',
    '提交监护人视图1审批表',
    application,
    place,
    work,
    edit('safetyMeasures'),
    edit('safetyDiscloserPerson', 'discloserPerson', 'sectionLeaderPerson'),
  ),
  sampleSecondGuardian: sample(
    '监护人视图2',
    '提交监护人视图2审批表',
    application,
    place,
    work,
    edit('safetyMeasures'),
    edit('territorialDepart', 'territorialOfficerPerson', 'safetyDiscloserPerson'),
  ),
  sampleApprovers: sample(
    '总视图',
    '提交总视图审批表',
    application,
    place,
    work,
    people,
    ...checks,
    edit('safetyDiscloserPerson', 'discloserPerson'),
    opinions,
    edit('*acceptance', 'acceptTime', 'accepter'),
    rights,
  ),
}
