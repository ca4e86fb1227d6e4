import type { InjectionKey, Ref } from 'vue'

/** What stands in the entry form that is open within a sheet; until it closes, nothing can be decided. */
export const entryKey: InjectionKey<Ref<Record<string, string> | undefined>> = Symbol('entry')
