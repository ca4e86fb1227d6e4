import { area, department, flag, hazards, people, person, time } from '../field'

/** What most kinds record in the same words; a kind adds its own fields and replaces what differs. */
export const usualFields = {
  newPlant: flag('是否新区', 1),
  depart: department('申请单位', { shownBy: 'createByDept' }),
  applicantPerson: person('申请人'),
  startTime: time('预计作业开始时间'),
  endTime: time('预计作业结束时间', 'startTime'),
  content: area('作业内容'),
  workerPerson: people('作业人'),
  guardianPerson: person('监护人'),
  safetyOfficerPerson: person('安全员'),
  riskIdentify: hazards('危险辨识'),
  safetyDiscloserPerson: people('安全交底人'),
  crossRegion: flag('是否跨区作业', 0),
  territorialGuardianPerson: person('属地监护人(跨区域作业)', { when: 'crossRegion' }),

  otherSafetyMeasures: area('其他安全措施'),
  editor: person('编制人'),
  discloserPerson: people('接受交底人'),
  sectionLeaderPerson: person('工段班组长'),
  territorialDepart: department('属地部门'),
  territorialOfficerPerson: person('属地部门负责人'),

  acceptance: area('验收情况'),
  accepter: person('验收人'),
  acceptTime: time('验收时间'),
}
