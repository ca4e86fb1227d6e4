import { readNames } from '../../src/permits/codecs.ts'
import type { Values } from '../../src/permits/field.ts'
import type { PermitKind } from '../../src/permits/kind.ts'
import type { Duty, Person } from '../people.ts'
import type { Plant } from '../plant.ts'
import type { PermitNode } from './nodes.ts'

/** The field with which somebody on the way of the permit names the person for a duty. */
const namedIn: Partial<Record<Duty, string>> = {
  guardian: 'guardianPerson',
  territorialGuardian: 'territorialGuardianPerson',
  safetyOfficerPerson: 'safetyOfficerPerson',
  territorialGuardianPerson: 'territorialOfficerPerson',
}

function dutyOf(node: PermitNode): Duty {
  switch (node.role) {
    case 'fqr':
      return 'applicant'
    case 'jhr1':
      return 'guardian'
    case 'jhr2':
      return 'territorialGuardian'
    case 'hy':
      return 'analyst'
    case 'ys':
      return 'acceptor'
    case 'zst':
      return (node.opinion?.field ?? '').replace(/Opinion$/, '') as Duty
  }
}

function named(plant: Plant, duty: Duty, kind: PermitKind, values: Values): Person[] {
  const key = namedIn[duty]
  const field = key ? kind.fields[key] : undefined
  if (!key || !field || (field.when && !Number(values[field.when]))) return []
  return readNames(values[key]).flatMap((name) => plant.person(name) ?? [])
}

/**
 * Who gets the task of a node: whom the permit names, else everybody with that duty in the
 * applicant's workshop, else everybody with that duty. Any one of them can then handle it. A duty that
 * nobody has yet falls to the safety department.
 */
export function handlersOf(
  plant: Plant,
  node: PermitNode,
  permit: { kind: PermitKind; values?: Values; applicant?: Person },
): Person[] {
  const duty = dutyOf(node)
  const chosen = named(plant, duty, permit.kind, permit.values ?? {})
  if (chosen.length) return chosen
  const trained = plant.withDuty(duty)
  const able = trained.length ? trained : plant.withDuty('safety')
  const workshop = permit.applicant && plant.workshopOf(permit.applicant.departId)
  const near = able.filter((person) => plant.workshopOf(person.departId) === workshop)
  return near.length ? near : able
}
