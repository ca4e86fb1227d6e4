/** The entries of a danger report, for pages that find dangers on their way. */
export { default as DangerReportForm } from './ReportForm.vue'
export { reporting } from './reporting'
/** How dangers are classified, for forms of their own that report one. */
export { default as ClassificationFields } from './ClassificationFields.vue'
export { useClassification } from './useClassification'
