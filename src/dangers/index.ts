/** A danger report, for pages that find dangers on their way. */
export { default as DangerReportForm } from './ReportForm.vue'
export { newReport } from './report'
/** How dangers are classified, for forms of their own that report one. */
export { default as ClassificationFields } from './ClassificationFields.vue'
export { useClassification } from './useClassification'
