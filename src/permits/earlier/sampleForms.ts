/*
 * Builds four sample forms over one shared kind, which is the high work kind with some fields
 * replaced. Cards used more than once are made first, and `sample` joins them with a banner, a
 * badge and a starting record. The pages carry no `saves`.
 */
import { area, choice, person, text } from '../field'
import { edit, type PermitKind, type Section } from '../kind'
import { rights } from '../kinds/workAtHeight'
import { accidentTypes } from './accidentTypes'
import { applicant, work, workHigh, type EarlierForm } from './earlierForms'
import SampleForm from './SampleForm.vue'

/** Work at height as it was first drawn: everything can be filled in, and nothing is kept. */

const opinionKeys = [
  'safetyGridLeaderOpinion',
  'safetyOfficerPersonOpinion',
  'workshopLeaderOpinion',
  'territorialGuardianPersonOpinion',
  'safetyOpinion',
  'companyLeaderOpinion',
]

/**
 * Later entries win: the opinions become text areas under their old labels, then the fields below
 * replace theirs. A key in `opinionKeys` that `workHigh` lacks would throw while this module
 * loads. The ids of `type` are positions from 0, so "三级登高作业" is 2.
 */
const kind: PermitKind = {
  ...workHigh,
  name: '高处作业(新区)',
  fields: {
    ...workHigh.fields,
    ...Object.fromEntries(opinionKeys.map((key) => [key, area(workHigh.fields[key]!.label)])),
    no: text('编号'),
    height: text('作业高度'),
    type: choice(
      '作业类别',
      ['一级登高作业', '二级登高作业', '三级登高作业', '特级登高作业'].map((name, id) => ({
        id,
        name,
      })),
    ),
    territorialGuardianPerson: person('属地监护人'),
    riskIdentify: { label: '危险辨识', input: 'hazards', options: accidentTypes },
  },
}

/**
 * `view` serves twice: "总视图" gives that banner and the badge "--总视图". The record's `type: 0` is
 * the id of "一级登高作业", so the first class is chosen from the start.
 */
const sample = (view: string, button: string, ...sheet: Section[]): EarlierForm => ({
  drawnBy: SampleForm,
  kind,
  page: { banner: view, badge: `--${view}`, sheet },
  record: { type: 0 },
  button,
})

const measures = edit('safetyMeasures')
const forGuardians = [applicant(edit), work(edit), measures]
const team = edit(
  'workerPerson',
  'guardianPerson',
  'territorialDepart',
  'territorialGuardianPerson',
)
const hazards = edit('riskIdentify')
/**
 * The same keys make the areas in `kind`, so both stay in step; "*safetyOpinion" becomes the field
 * `safetyOpinion` with the red mark.
 */
const opinions = edit(...opinionKeys.map((key) => `*${key}`))

export const sampleForms: Readonly<Record<string, EarlierForm>> = {
  sampleAtHeight: sample(
    '全部样例作为参考',
    '提交作业审批表',
    applicant(edit),
    edit('startTime', 'endTime', '*content', 'crossRegion', 'height', 'type'),
    team,
    edit('safetyOfficerPerson'),
    hazards,
    measures,
    edit('safetyDiscloserPerson', 'discloserPerson', 'sectionLeaderPerson'),
    opinions,
    edit('*acceptance', 'accepter', 'acceptTime'),
  ),
  sampleFirstGuardian: sample(
    '监护人视图1',
    '提交监护人视图1审批表',
    ...forGuardians,
    edit('safetyDiscloserPerson', 'discloserPerson', 'sectionLeaderPerson'),
  ),
  sampleSecondGuardian: sample(
    '监护人视图2',
    '提交监护人视图2审批表',
    ...forGuardians,
    edit('territorialDepart', 'territorialOfficerPerson', 'safetyDiscloserPerson'),
  ),
  sampleApprovers: sample(
    '总视图',
    '提交总视图审批表',
    applicant(edit),
    work(edit),
    team,
    hazards,
    measures,
    edit('safetyDiscloserPerson', 'discloserPerson'),
    opinions,
    edit('*acceptance', 'acceptTime', 'accepter'),
    rights,
  ),
}
