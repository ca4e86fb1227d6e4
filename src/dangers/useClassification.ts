import { computed, reactive, ref, shallowRef, toRef, watch } from 'vue'
import { http, recordsOf } from '@/shell/http'
import {
  listAccidentTypes,
  listMainClasses,
  listRectifyTypes,
  listSubclasses,
  type DictEntry,
} from './requests'

/** What a report says where the list has not come. */
const none: DictEntry = { id: '0', name: '请选择' }

/** One of the server's dictionaries, and the entry that stands at the chosen place in it. */
function useDictionary(list: typeof listSubclasses, place = ref(0)) {
  const entries = shallowRef<DictEntry[]>([])
  let latest = 0

  return reactive({
    entries,
    chosen: computed(() => entries.value[place.value] ?? entries.value[0] ?? none),
    choose(id: DictEntry['id'] | null | undefined) {
      place.value = entries.value.findIndex((entry) => entry.id === id)
    },
    /** Drops the answer when another load has begun meanwhile. */
    async load(parentId?: DictEntry['id']) {
      const asked = ++latest
      entries.value = []
      const answer = http.get(list, { parentId }, { speaks: true }).then(recordsOf)
      const found = await answer.catch(() => [])
      if (asked === latest) entries.value = found
    },
  })
}

/** How a danger is classified: by the top entry of each list, until another place in it is chosen. */
export function useClassification(
  places = reactive({ rectifyType: 0, mainClass: 0, subclass: 0 }),
) {
  const accidents = useDictionary(listAccidentTypes)
  const rectifyType = useDictionary(listRectifyTypes, toRef(places, 'rectifyType'))
  const mainClass = useDictionary(listMainClasses, toRef(places, 'mainClass'))
  const subclass = useDictionary(listSubclasses, toRef(places, 'subclass'))
  for (const { load } of [accidents, rectifyType, mainClass]) void load()
  watch(
    () => mainClass.chosen.id,
    (id) => subclass.load(id),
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
