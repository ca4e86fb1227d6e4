/**
 * One request that the plant's server knows: its path, the names of all that may be sent along, and what
 * it answers with. Each feature lists its own in `requests.ts`, for the app and the practice plant alike.
 * A part of the path that begins with ":" is filled from what is sent under its name.
 */
export interface Request<Field extends string = string, Result = unknown> {
  readonly path: string
  readonly fields: readonly Field[]
  /** Stands for the type of the answer alone. */
  readonly result?: Result
}

export function request<Field extends string = never>(path: string, ...fields: Field[]) {
  const known: Request<Field> = { path, fields }
  return { ...known, gives: <Result>() => known as Request<Field, Result> }
}
