import { computed, reactive, ref, shallowRef, toRef, watch } from 'vue'
import { useEvent } from '@/shell/events'
import { http, recordsOf } from '@/shell/http'
import {
  listAccidentTypes,
  listMainClasses,
  listRectifyTypes,
  listSubclasses,
  type DictEntry,
} from './requests'
import { newReport, type Choice, type Report } from './report'

/** What a report says where the list has not come. */
const none: DictEntry = { id: '0', name: '请选择' }

/** One of the server's dictionaries, and its chosen entry: the top one, until the user says otherwise. */
function useDictionary(list: typeof listSubclasses, choice = ref<Choice | null>(null)) {
  const entries = shallowRef<DictEntry[]>([])
  const parent = ref<DictEntry['id']>()
  let failed = false

  const dictionary = reactive({
    entries,
    chosen: computed<DictEntry>(() => {
      const { value: last } = choice
      if (last && last.parentId === parent.value) return last
      return entries.value[last?.place ?? 0] ?? entries.value[0] ?? none
    }),
    choose(id: DictEntry['id'] | null | undefined) {
      const place = entries.value.findIndex((entry) => entry.id === id)
      const entry = entries.value[place]
      if (entry) choice.value = { ...entry, place, parentId: parent.value }
    },
    /** Drops the answer when another parent has been chosen meanwhile. */
    async load(parentId?: DictEntry['id']) {
      parent.value = parentId
      entries.value = []
      const answer = http.get(list, { parentId }, { speaks: true }).then(recordsOf)
      const found = await answer.catch(() => undefined)
      if (parent.value !== parentId) return
      failed = !found
      entries.value = found?.filter(({ name }) => name) ?? []
    },
    /** Asks again for a list that did not come. */
    retry() {
      if (failed) void dictionary.load(parent.value)
    },
  })
  useEvent('signedIn', dictionary.retry)
  return dictionary
}

/** How a danger is classified. */
export function useClassification(
  report: Pick<Report, 'rectifyType' | 'mainClass' | 'subclass'> = reactive(newReport()),
) {
  const accidents = useDictionary(listAccidentTypes)
  const rectifyType = useDictionary(listRectifyTypes, toRef(report, 'rectifyType'))
  const mainClass = useDictionary(listMainClasses, toRef(report, 'mainClass'))
  const subclass = useDictionary(listSubclasses, toRef(report, 'subclass'))
  for (const { load } of [accidents, rectifyType, mainClass]) void load()
  watch(
    () => mainClass.chosen.id,
    (id) => subclass.load(id),
  )
  // Who chooses a subclass means its main class, too.
  watch(
    () => report.subclass && !report.mainClass,
    (isAlone) => isAlone && mainClass.choose(mainClass.chosen.id),
  )

  return {
    accidents,
    rectifyType,
    mainClass,
    subclass,
    /** As a report carries it. */
    fields: () => ({
      zglxId: rectifyType.chosen.id,
      zglxname: rectifyType.chosen.name,
      yhdlId: mainClass.chosen.id,
      yhdlname: mainClass.chosen.name,
      yhxlId: subclass.chosen.id,
      yhxlname: subclass.chosen.name,
    }),
  }
}
