/** A danger report, for pages that find dangers on their way. */
export { default as DangerReportForm } from './ReportForm.vue'
