import { computed, reactive, ref, shallowRef } from 'vue'
import { http, recordsOf } from '@/shell/http'
import {
  listAccidentTypes,
  listMainClasses,
  listRectifyTypes,
  listSubclasses,
  type DictEntry,
} from './requests'

/** What a report carries for a dictionary that has not arrived. */
const unknown: DictEntry = { id: '0', name: '请选择' }

/** One of the server's dictionaries and the entry chosen from it, at first the top one. */
function useDictionary(list: typeof listSubclasses) {
  const entries = shallowRef<DictEntry[]>([])
  const position = ref(0)
  const chosen = computed(() => entries.value[position.value] ?? entries.value[0] ?? unknown)
  const loading = ref(false)
  let latest = 0

  return reactive({
    entries,
    chosen,
    /** Where the choice stands in the list; unlike the entry itself it is there before the list. */
    position,
    absent: computed(() => !loading.value && !entries.value.length),
    choose(id: DictEntry['id'] | null | undefined) {
      position.value = entries.value.findIndex((entry) => entry.id === id)
    },
    /** Drops the answer when another load has begun meanwhile. */
    async load(parentId?: DictEntry['id']) {
      const asked = ++latest
      loading.value = true
      entries.value = []
      const found = await http
        .get(list, { parentId })
        .then(recordsOf)
        .catch((): DictEntry[] => [])
      if (asked !== latest) return
      loading.value = false
      entries.value = found
    },
  })
}

/** How a danger is classified. Subclasses belong to the main class that is chosen, and to no other. */
export function useClassification() {
  const accidents = useDictionary(listAccidentTypes)
  const rectifyType = useDictionary(listRectifyTypes)
  const mainClass = useDictionary(listMainClasses)
  const subclass = useDictionary(listSubclasses)

  const loadSubclasses = () => subclass.load(mainClass.chosen.id)

  async function loadMainClasses() {
    await mainClass.load()
    if (mainClass.entries.length) await loadSubclasses()
  }

  /** Loads what is not there yet; on a weak network again whenever the user needs it. */
  function load() {
    if (accidents.absent) void accidents.load()
    if (rectifyType.absent) void rectifyType.load()
    if (mainClass.absent) void loadMainClasses()
    else if (mainClass.entries.length && subclass.absent) void loadSubclasses()
  }
  load()

  return {
    accidents,
    rectifyType,
    mainClass,
    subclass,
    load,
    /** As a report carries it. */
    fields: () => ({
      zglxId: rectifyType.chosen.id,
      zglxname: rectifyType.chosen.name,
      yhdlId: mainClass.chosen.id,
      yhdlname: mainClass.chosen.name,
      yhxlId: subclass.chosen.id,
      yhxlname: subclass.chosen.name,
    }),
    chooseMainClass(id: DictEntry['id'] | null | undefined) {
      mainClass.choose(id)
      void loadSubclasses()
    },
  }
}
