import { computed, reactive, ref, shallowRef, toRef } from 'vue'
import { http, recordsOf } from '@/shell/http'
import {
  listAccidentTypes,
  listMainClasses,
  listRectifyTypes,
  listSubclasses,
  type DictEntry,
} from './requests'

/** What a report carries for a dictionary that did not arrive. */
const none: DictEntry = { id: '', name: '' }

/** One of the server's dictionaries and the entry chosen from it, at first the top one. */
function useDictionary(list: typeof listSubclasses) {
  const entries = shallowRef<DictEntry[]>([])
  const position = ref(0)
  const at = (place: number) => entries.value[place] ?? entries.value[0] ?? none
  let underWay: Promise<void> | undefined

  /** Drops the answer when another load has begun meanwhile. */
  function load(parentId?: DictEntry['id']) {
    entries.value = []
    const asked = http
      .get(list, { parentId })
      .then(recordsOf)
      .catch((): DictEntry[] => [])
      .then((found) => {
        if (asked !== underWay) return
        underWay = undefined
        entries.value = found
      })
    return (underWay = asked)
  }

  return reactive({
    entries,
    chosen: computed(() => at(position.value)),
    /** Where the choice stands in the list; unlike the entry itself it is there before the list. */
    position,
    at,
    choose(id: DictEntry['id'] | null | undefined) {
      position.value = entries.value.findIndex((entry) => entry.id === id)
    },
    load,
    /** Waits for the list, and asks again for one that did not arrive. */
    async complete(parentId?: DictEntry['id']) {
      if (!entries.value.length) await (underWay ?? load(parentId))
    },
  })
}

/** How a danger is classified. Subclasses belong to the main class that is chosen, and to no other. */
export function useClassification() {
  const accidents = useDictionary(listAccidentTypes)
  const rectifyType = useDictionary(listRectifyTypes)
  const mainClass = useDictionary(listMainClasses)
  const subclass = useDictionary(listSubclasses)

  async function completeClasses() {
    await mainClass.complete()
    if (mainClass.entries.length) await subclass.complete(mainClass.chosen.id)
  }

  /** Loads what is not there yet; on a weak network again whenever the user needs it. */
  const load = () => Promise.all([accidents.complete(), rectifyType.complete(), completeClasses()])
  void load()

  /** Where each choice stands in its list. */
  const places = reactive({
    rectifyType: toRef(rectifyType, 'position'),
    mainClass: toRef(mainClass, 'position'),
    subclass: toRef(subclass, 'position'),
  })

  return {
    accidents,
    rectifyType,
    mainClass,
    subclass,
    load,
    places,
    /** As a report carries it. */
    fields(chosen = places) {
      const type = rectifyType.at(chosen.rectifyType)
      const main = mainClass.at(chosen.mainClass)
      const sub = subclass.at(chosen.subclass)
      return {
        zglxId: type.id,
        zglxname: type.name,
        yhdlId: main.id,
        yhdlname: main.name,
        yhxlId: sub.id,
        yhxlname: sub.name,
      }
    },
    chooseMainClass(id: DictEntry['id'] | null | undefined) {
      mainClass.choose(id)
      void subclass.load(mainClass.chosen.id)
    },
  }
}
