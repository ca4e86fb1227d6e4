/**
 * The app's charts:
 *
 *   <BarChart title="雷达液位柱状图(单位:mm)" :items="[{ name: '1#罐', value: 820 }]" />
 *   <LineChart title="VOC氧气曲线图(单位:%)" :times="times" :series="[{ name: '氧气', values }]" />
 *   <ShareChart title="考试分数分布环形图" shape="ring" unit="人" :items="items" :middle="{ label: '及格率', text: '50.00%' }" />
 */
export { default as BarChart } from './BarChart.vue'
export { default as LineChart } from './LineChart.vue'
export { default as ShareChart } from './ShareChart.vue'
export type { NamedValue, Series } from './chart'
