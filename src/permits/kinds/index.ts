/*
 * Gathers the kinds of permit in one ordered list and looks a kind up by its table.
 */
import type { PermitKind } from '../kind'
import { confinedSpace } from './confinedSpace'
import { electricalConnection } from './electricalConnection'
import { hazardousMedium } from './hazardousMedium'
import { hoisting } from './hoisting'
import { hotWork } from './hotWork'
import { workAtHeight } from './workAtHeight'

export const kinds: readonly PermitKind[] = [
  workAtHeight,
  hotWork,
  confinedSpace,
  hoisting,
  electricalConnection,
  hazardousMedium,
]

/**
 * Compares strictly; a table of no listed kind gives undefined, which callers must handle.
 */
export const kindOfTable = (table: unknown) => kinds.find((kind) => kind.table === table)
