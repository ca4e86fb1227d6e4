/** A hidden danger as the plant keeps it; persons are user names. */
export interface Danger {
  id: string
  /** The place on the plant's risk list at which it was found, '' elsewhere. */
  riskId: string
  departId: string
  riskName: string
  dispict: string
  /** 1 一般事故隐患, 2 疑似重大事故隐患 */
  dangerDegree: '1' | '2'
  result: string
  rectifyType: string
  dangerClass: string
  dangerSubclass: string
  findTime: string
  rectifyCloseTime: string
  /** What the finder demands, by the name under which his report sends it. */
  zgyqinfo: string
  /** Up to three stored pictures, joined by commas. */
  dangerImage: string
  finder: string
  rectifier: string
  acceptor: string
  /** 1 未整改, 2 未验收, 3 已验收 */
  state: '1' | '2' | '3'
  /** The newest entry comes first. */
  rectify: Handling[]
  check: (Handling & { type: '1' | '2' })[]
}

/** What the rectifier or the acceptor has handed in. */
export interface Handling {
  image: string
  suggestions: string
  handleTime: string
  officer: string
  signature: string
}
