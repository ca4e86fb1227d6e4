import type { PermitKind } from '../kind'
import { workAtHeight } from './workAtHeight'

export const kinds: readonly PermitKind[] = [workAtHeight]

export const kindOfTable = (table: unknown): PermitKind | undefined =>
  kinds.find((kind) => kind.table === table)
