/*
 * Holds what each kind calls its table, form, report, saved fields and analysis columns against a
 * table written out by hand. The kinds are reshaped into the nesting of that table, keyed by the
 * kind's name and then by page name, and both are compared in one go. Nothing in the table is
 * derived from the kinds, so a name changed in a kind fails here until the table says the same.
 * Saved fields are compared as raw text: their order counts, and so does a comma at the end, as in
 * hotWorkCreate.
 */
import { expect, it } from 'vitest'
import { pageNames } from '../permitPages'
import { kinds } from './index'

/** What the plant's server calls things. The practice plant takes these names from the kinds and would follow a mistake. */
const server = {
  高处作业: {
    table: 'act_biz_work_high',
    form: 'workHighForm',
    report: {
      id: '743951770757451776',
      refresh: '/activiti/actBizWorkHighTemp/updateWorkHigh',
      mustBeFresh: true,
    },
    saves: {
      workAtHeightCreate:
        'newPlant,depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson',
      workAtHeightFirstGuardian: 'safetyMeasures,discloserPerson,sectionLeaderPerson',
      workAtHeightSecondGuardian:
        'newPlant,territorialDepart,territorialOfficerPerson,safetyDiscloserPerson,safetyMeasures',
      workAtHeightAcceptor: 'acceptance,acceptTime,accepter',
    },
  },
  动火作业: {
    table: 'act_biz_fire_work',
    form: 'fireWorkForm',
    report: { id: '742845706775384064', refresh: '/activiti/actBizFireWorkTemp/updateFireWork' },
    saves: {
      hotWorkCreate:
        'newPlant,depart,applicantPerson,no,telephone,content,type,fireAnalysis,generalHotWork,crossRegion,address,directorPerson,startTime,endTime,workerPerson,specialNo,riskIdentify,safetyDiscloserPerson,guardianPerson,territorialGuardianPerson,safetyOfficerPerson,',
      hotWorkFirstGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,blindPlate,disconnectPipeline,extinguisherName,extinguisherCount,discloserPerson,sectionLeaderPerson',
      hotWorkSecondGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,blindPlate,disconnectPipeline,extinguisherName,extinguisherCount,territorialDepart,territorialOfficerPerson',
      hotWorkAnalyst: 'analysis,test_time',
      hotWorkAcceptor: 'acceptance,acceptTime,accepter,tryAgain,signTime',
    },
    readings: {
      动火分析时间: 'timet',
      分析点名称: 'name',
      分析数据: 'data',
      物质含量: 'percent',
      分析人: 'analyzerid',
    },
  },
  受限空间作业: {
    table: 'act_biz_confined_space',
    form: 'confinedSpaceForm',
    report: {
      id: '742845865332658176',
      refresh: '/activiti/actBizConfinedSpaceTemp/updateConfinedSpace',
    },
    saves: {
      confinedSpaceCreate:
        'newPlant,depart,applicantPerson,no,telephone,confinedSpaceUnit,confinedSpaceName,originalMediaName,startTime,endTime,directorPerson,content,crossRegion,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson,',
      confinedSpaceFirstGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,fireFighting,lifeline,tripod,respirator,im,lighting,discloserPerson,sectionLeaderPerson',
      confinedSpaceSecondGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,fireFighting,lifeline,tripod,respirator,im,lighting,territorialDepart,territorialOfficerPerson',
      confinedSpaceAnalyst: 'analysis,test_time',
      confinedSpaceAcceptor: 'acceptance,acceptTime,accepter,tryAgain,signTime',
    },
    readings: {
      分析时间: 'timet',
      '有毒(可燃)介质名称': 'name',
      分析部位: 'position',
      介质含量: 'media',
      氧含量: 'o2',
      分析人: 'analyzerid',
    },
  },
  吊装作业: {
    table: 'act_biz_hoisting_work',
    form: 'hoistingWorkForm',
    report: {
      id: '742845658566053888',
      refresh: '/activiti/actBizHoistingWorkTemp/updateHoistingWork',
      mustBeFresh: true,
    },
    saves: {
      hoistingCreate:
        'newPlant,address,toolName,no,workerPerson,specialNo,guardianPerson,hoistingGuardianPerson,directorPerson,weight,startTime,endTime,content,riskIdentify,safetyOfficerPerson,safetyDiscloserPerson,',
      hoistingFirstGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
      hoistingAcceptor: 'acceptance,acceptTime,accepter',
    },
  },
  接装电气临时线作业: {
    table: 'act_biz_electrical_connect',
    form: 'electricalConnectForm',
    report: {
      id: '742845760173068288',
      refresh: '/activiti/actBizElectricalConnectTemp/updateElectricalConnect',
    },
    saves: {
      electricalConnectionCreate:
        'newPlant,depart,applicantPerson,no,startTime,endTime,address,powerPoint,voltage,powerDevice,power,workerPerson,guardianPerson,workerPersonNo,guardianPersonNo,riskIdentify,safetyDiscloserPerson',
      electricalConnectionFirstGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
      electricalConnectionAcceptor: 'acceptance,acceptTime,accepter',
    },
  },
  危险介质作业: {
    table: 'act_biz_hazardous_medium',
    form: 'hazardousMediumForm',
    report: {
      id: '742845897838514176',
      refresh: '/activiti/actBizHazardousMediumTemp/updateHazardousMedium',
    },
    saves: {
      hazardousMediumCreate:
        'newPlant,depart,applicantPerson,no,deviceName,medium,temperature,pressure,startTime,endTime,workerPerson,guardianPerson,content,safetyOfficerPerson,directorPerson,crossRegion,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson',
      hazardousMediumFirstGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
      hazardousMediumSecondGuardian:
        'safetyMeasures,otherSafetyMeasures,editor,territorialDepart,territorialOfficerPerson',
      hazardousMediumAcceptor: 'acceptance,acceptTime,accepter',
    },
  },
}

// One comparison covers all kinds, so a single wrong name fails the whole test. The printed
// difference leads to it through the kind's Chinese name and, for saved fields, the name of the
// page.
it('every kind names its table, forms, report and fields as the server does', () => {
  const named = kinds.map((kind) => {
    const { name, table, form, report, create, tasks } = kind
    const page = pageNames(kind)
    // Pairs of a page name and its saves, ready for Object.fromEntries. The page for a new permit
    // has a fixed name, while page.task makes one from each role. A task without saves, such as
    // that of the approvers in workAtHeight, still gets a key, but with undefined as its value.
    // The pages application, view and done are not compared here.
    const saves = [
      [page.create, create.saves],
      ...tasks.map((task) => [page.task(task.role), task.saves]),
    ]
    const { analysis } = kind.fields
    // Only a field whose input is 'analyses' has columns, so this test has to come before they are
    // read. Label and key are both pinned down: a column labelled 分析人 with the key analyzerid
    // becomes { 分析人: 'analyzerid' }. Two columns with the same label would collapse into one, the
    // later winning. A kind without analysis gets undefined, and its entry above has no readings.
    const readings =
      analysis?.input === 'analyses'
        ? Object.fromEntries(analysis.columns.map(({ label, key }) => [label, key]))
        : undefined
    // The report goes in whole, so mustBeFresh set to true in a kind has to stand in the table as
    // well. Two kinds of the same name would overwrite each other and leave an entry of the table
    // unmatched.
    return [name, { table, form, report, saves: Object.fromEntries(saves), readings }]
  })
  // Works both ways: a kind without an entry fails, and so does an entry without a kind. The order
  // of kinds and pages is free. toEqual takes a key with undefined for a missing one, which lets
  // the table leave out absent saves and readings; toStrictEqual would fail on them.
  expect(Object.fromEntries(named)).toEqual(server)
})
