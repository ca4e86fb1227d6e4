/*
 * Loads the permit kinds before the modules importing them run.
 */
import { loadKinds } from '../../src/permits/kinds/index.ts'

export const kinds = await loadKinds()
