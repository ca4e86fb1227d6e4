/** What was found at one check; the last two are new dangers. */
export const results = [
  { id: 0, name: '已检查无隐患', short: '无隐患', colour: 'green' },
  { id: 1, name: '已存在未整改隐患', short: '未整改', colour: 'orange' },
  { id: 2, name: '一般事故隐患', short: '一般隐患', colour: 'orange' },
  { id: 3, name: '疑似重大事故隐患', short: '重大隐患', colour: 'red', urgent: true },
] as const

export type ResultCode = (typeof results)[number]['id']

/** Stored codes come as numbers or as texts; an unknown one has no meaning. */
export const resultWithCode = (code: unknown) =>
  results.find(({ id }) => String(id) === String(code))

/** Whether a log says that nobody made a check. */
export const isLeftOut = (fxradio: unknown) => ['false', '0'].includes(String(fxradio))

/** What a log says of one check. Those that nobody made stand there, too, with the code of "no danger". */
export const loggedResult = ({ fxradio, xjresult }: { fxradio?: unknown; xjresult?: unknown }) =>
  isLeftOut(fxradio) ? { name: '未检查', colour: 'orange' } : resultWithCode(xjresult)

/** New dangers are reported where they are found. */
export const isDanger = (code: ResultCode) => code > 1
