import { expect, it } from 'vitest'
import { competitionOf, Fortnight } from './Fortnight'
import { busyPeople, followsOf, people } from './people'
import { Resident } from './Resident'
import { verdict } from './verdict'
import { Witness } from './Witness'

// Two weeks of every sport in a few homes, with all that happens to computers and services meanwhile. Each number is
// another fortnight; FORTNIGHTS=50 plays so many to their end, also for busy people.

const { FORTNIGHTS } = process.env
const numbers = Array.from({ length: Number(FORTNIGHTS ?? 1) }, (_, number) => number)
const days = FORTNIGHTS === undefined ? 3 : 14
const residents = FORTNIGHTS === undefined ? people : [...people, ...busyPeople]
const lives = numbers.flatMap((number) => residents.map((person) => [person.name, number, person] as const))

it.each(lives)('is fair to somebody %s: fortnight %i', async (name, number, person) => {
  const { sides, competitions, settings, journey } = person
  const seed = `fortnight ${number}`
  const fortnight = new Fortnight(seed, sides, competitions.map(competitionOf))
  const resident = new Resident(`${seed} ${name}`, fortnight, followsOf(person), settings, journey)
  await resident.live(days)
  expect(verdict(new Witness(resident, fortnight))).toEqual([])
})
