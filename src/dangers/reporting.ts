import { reactive, type Ref } from 'vue'
import type { ContactEntry, DepartEntry } from '@/directory'
import type ReportForm from './ReportForm.vue'

/** Where a danger is to be mended, by whom, and who accepts that. */
export interface Handlers {
  depart: DepartEntry | undefined
  rectifier: ContactEntry | undefined
  acceptor: ContactEntry | undefined
}

export const noHandlers = () =>
  reactive<Handlers>({ depart: undefined, rectifier: undefined, acceptor: undefined })

/** How a page submits the danger report that it holds. */
export const reporting = (form: Readonly<Ref<InstanceType<typeof ReportForm> | null>>) => {
  type Entries = ReturnType<InstanceType<typeof ReportForm>['entries']>
  return {
    entries: () => form.value?.entries(),
    restore: (kept: Entries) => form.value!.restore(kept),
    check: () => form.value!.check(),
    steps: () => [form.value!.send],
    arrived: (sent: Entries) => form.value!.arrived(sent),
    inWords: (entries: Entries) => form.value?.inWords(entries) ?? {},
    another: '另报一条隐患',
    list: 'dangers',
    changes: 'dangers',
  } as const
}
