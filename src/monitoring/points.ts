interface EmissionPoint {
  id: number
  name: string
  /** Where the overview calls it otherwise. */
  fullName?: string
  /** The server's table of its latest readings. */
  table: string
}

export const emissionPoints: readonly EmissionPoint[] = [
  { id: 0, name: '1#2#锅炉', table: 'ZXJC_GLXQ_SEC' },
  { id: 1, name: '3#锅炉', table: 'ZXJC_GLXQ34_SEC' },
  { id: 2, name: '4#锅炉', table: 'ZXJC_GLXQ5_SEC' },
  { id: 3, name: '5#锅炉', table: 'ZXJC_GLXQ55_SEC' },
  { id: 4, name: '二动锅炉东', table: 'ZXJC_VOCSGL1_SEC' },
  { id: 5, name: '二动锅炉西', table: 'ZXJC_VOCSGL2_SEC' },
  // The tables of these two are numbered the other way round.
  { id: 6, name: '氨纶有组织1号', fullName: '氨纶有组织1号VOC', table: 'ZXJC_VOCS2_SEC' },
  { id: 7, name: '氨纶有组织2号', fullName: '氨纶有组织2号VOC', table: 'ZXJC_VOCS1_SEC' },
  { id: 8, name: '东厂界', fullName: '东厂界VOC', table: 'ZXJC_VOCSDCJ_SEC' },
  { id: 9, name: '西厂界', fullName: '西厂界VOC', table: 'ZXJC_VOCSXCJ_SEC' },
  { id: 10, name: '污水', table: 'ZXJC_VOCSAL5Q_SEC' },
]
