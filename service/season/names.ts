/*
 * Makes up the names of clubs and people from fixed word lists and shortens names for boards. A
 * country's entry in `places` points to the word lists in `people` that its persons are named
 * from. Whoever draws hands in the Random, so one more draw here would shift what he draws
 * afterwards.
 */
import { people, places } from './places'
import type { Random } from './Random'

const clubForms =
  'Harriers, Corinthians, Union, Olympic, Albion, Racing, Pioneers, Mariners, Alliance, Vale, Dynamos, Wanderers'
const franchises =
  'Lanterns, Comets, Badgers, Pilots, Foxes, Anchors, Otters, Beacons, Herons, Summits, Engineers, Foresters, Millers, Drummers, Corsairs, Bisons'
const forms = { club: clubForms.split(', '), franchise: franchises.split(', ') }

/** "Norwich Harriers"; sides of one league differ by their city. */
export function clubName(city: string, place: number, country: string): string {
  // Twelve endings for clubs, sixteen for franchises; the place wraps round. Place 13 in England
  // gives 13 % 12 = 1, Corinthians, in the USA 13 % 16 = 13, Drummers.
  const endings = country === 'USA' ? forms.franchise : forms.club
  return `${city} ${endings[place % endings.length]}`
}

/** What the first letters don't tell. */
const codes: Readonly<Record<string, string>> = {
  Spain: 'ESP',
  Netherlands: 'NED',
  'Saudi-Arabia': 'KSA',
  Japan: 'JPN',
  'South-Korea': 'KOR',
  'South-Africa': 'RSA',
  'New-Zealand': 'NZL',
  Phoenix: 'PHX',
  'Salt Lake': 'SLC',
  'New Orleans': 'NOL',
  'Team Liquid': 'TL',
  'Team Spirit': 'TS',
  'Team Vitality': 'VIT',
}

/** How boards write a country, an American city or an esports organisation: "ENG", "STL", "TL". */
export const boardCode = (name: string): string =>
  codes[name] ?? name.replace(/\P{L}/gu, '').slice(0, 3).toUpperCase()

export interface PersonName {
  given: string
  family: string
}

export function personName(random: Random, country: string, isWoman = false): PersonName {
  // The country has to be a key of `places`, spelt as there ("South-Korea"); another one throws
  // here.
  const { men, women, families } = people[places[country]!.people]
  return { given: random.pick(isWoman ? women : men), family: random.pick(families) }
}

const beginnings = 'ka zo vex ni ryu fro bla mi tor eli qua sho dre pix no lum'.split(' ')
const endings = 'ro zen x ko nyx ste ber ra vik ly dan th ki sar mo per'.split(' ')

/** What an esports player goes by. */
export function handle(random: Random): string {
  const name = random.pick(beginnings) + random.pick(endings)
  // "kazo" and "Kazo" can both come up, which is why squads compare names in lower case.
  return random.chance(0.6) ? name[0]!.toUpperCase() + name.slice(1) : name
}
