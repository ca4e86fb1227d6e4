/** How far back a list goes; the server knows the codes. */
export const dateFilter = {
  code: 'riqiquj',
  label: '日期区间',
  tone: 'red',
  options: [
    { id: '1', name: '全部' },
    { id: '2', name: '近一周' },
    { id: '3', name: '近一月' },
  ],
} as const
