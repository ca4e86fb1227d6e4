/*
 * Fills the practice plant with learning materials, their files and covers, then answers three
 * requests: list materials, start a study, stop one. The materials are built once, so listing and
 * starting read the same array. Starting hands out a study's id, which the same user must send
 * back to stop it.
 */
import { randomUUID } from 'node:crypto'
import { listMaterials, startStudy, stopStudy } from '../src/training/requests.ts'
import { dateTime } from './dates.ts'
import { ok, refuse, type Plant, type Study } from './plant.ts'
import { drawnCovers } from './training/covers.ts'
import { practiceFiles, practiceMaterials } from './training/materials.ts'

/** Films and documents to learn from, and who studied them from when to when. */
export function training(plant: Plant): void {
  const materials = practiceMaterials()
  for (const [path, content] of practiceFiles()) plant.files.set(path, content)
  plant.storeDrawings(drawnCovers())

  plant.get(listMaterials, (call) => {
    const type = call.number('type')
    const words = call.optional('serchname')
    // Empty search words are part of every title, so then only the type narrows the list.
    const found = materials.filter(
      (one) => one.type === type && (one.title.includes(words) || one.keyWord.includes(words)),
    )
    return ok(call.records(found))
  })

  plant.post(startStudy, (call) => {
    call.mine()
    const docId = call.text('docId')
    if (!materials.some(({ id }) => id === docId)) refuse('学习资料不存在')
    const study: Study = { id: randomUUID(), userId: call.me.id, docId, startTime: dateTime() }
    plant.studies.push(study)
    return ok(study.id)
  })

  plant.post(stopStudy, (call) => {
    const id = call.text('studyId')
    const study =
      plant.studies.find((one) => one.id === id && one.userId === call.me.id) ??
      refuse('学习记录不存在')
    // A repeated stop keeps the first end time.
    study.endTime ??= dateTime()
    return ok(null)
  })
}
