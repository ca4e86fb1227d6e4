import { expect, it } from 'vitest'
import { findPage } from '@/pages'
import { readNames } from '../codecs'
import { rowsOf } from '../kind'
import { earlierForms } from './earlierForms'
import { samplePages } from './samplePages'

/** In the server's words. */
const workHigh =
  'newPlant,depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson'
const saves = {
  earlierApplication: workHigh,
  earlierView: workHigh,
  earlierFirstGuardian:
    'newPlant,safetyMeasures,safetyDiscloserPerson,discloserPerson,sectionLeaderPerson',
  earlierSecondGuardian:
    'newPlant,territorialDepart,territorialOfficerPerson,safetyDiscloserPerson,safetyMeasures',
  earlierDone:
    'depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson,territorialDepart,safetyMeasures,discloserPerson,safetyGridLeaderOpinion,safetyOfficerPersonOpinion,workshopLeaderOpinion,safetyOpinion,companyLeaderOpinion,acceptance,acceptTime,accepter,sectionLeaderPerson,territorialOfficerPerson,actStatus',
  earlierNewPermit: workHigh,
  earlierHotWork:
    'newPlant,depart,applicantPerson,no,telephone,content,type,fireAnalysis,generalHotWork,crossRegion,address,directorPerson,startTime,endTime,workerPerson,specialNo,riskIdentify,safetyDiscloserPerson,guardianPerson,territorialGuardianPerson,safetyOfficerPerson,',
  earlierElectricalConnection: 'acceptance,acceptTime,accepter,tryAgain,signTime',
}

it('every form names the fields that it saves as the server does', () => {
  const named = Object.entries(earlierForms).flatMap(([name, { page }]) =>
    page.saves ? [[name, page.saves]] : [],
  )
  expect(Object.fromEntries(named)).toEqual(saves)
})

it.each(Object.entries(earlierForms))('%s shows and saves what it can', (name, form) => {
  const { kind, page, task } = form
  const rows = rowsOf([...page.sheet, ...(task?.pass ?? [])])
  const saved = readNames(page.saves)
  expect(findPage(name)).toBeDefined()
  expect(
    [...rows.map(({ field }) => field), ...saved].filter((key) => !(key in kind.fields)),
  ).toEqual([])
  if (name in samplePages) return
  const changeable = rows.filter(({ access }) => access !== 'show').map(({ field }) => field)
  expect(changeable.filter((key) => !saved.includes(key))).toEqual([])
})
