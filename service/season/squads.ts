import { Memo } from '../../src/core/base/Memo'
import { EntityID } from '../../src/core/model/EntityID'
import { Participant } from '../../src/core/model/Participant'
import type { Player } from '../../src/core/model/Player'
import type { BySport } from '../../src/core/model/Sport'
import { countryName } from '../../src/core/text/countryName'
import { handle, personName } from './names'
import { places } from './places'
import { Random } from './Random'
import type { Team } from './World'

/** How many play where; a sport without positions has just a number of players. */
const positions: BySport<Readonly<Record<string, number>>> = {
  football: { Goalkeeper: 2, Defender: 7, Midfielder: 6, Attacker: 5 },
  esports: { '': 5 },
  cricket: { Batter: 5, 'All-rounder': 2, Bowler: 4 },
}
const others = { '': 12 }

const squads = new Memo<string, readonly Player[]>(5000)

/** The players of a team, the same ones whenever they are asked for. */
export function squadOf(team: Team): readonly Player[] {
  return squads.value(team.id, () => {
    const random = new Random('squad', team.id)
    const shirts = random.shuffled(Array.from({ length: 40 }, (_, index) => index + 2))
    const taken = new Set<string>()
    return Object.entries(positions[team.sport] ?? others)
      .flatMap(([position, count]) => Array.from({ length: count }, () => position))
      .map((position, index) => playerOf(team, position, index, shirts[index]!, random, taken))
  })
}

/** A player's id is his team's with his place in the squad behind it. */
export function teamIdOf(playerId: string): string {
  return playerId.replace(':pl:', ':tm:').slice(0, -2)
}

/** The player that a side consists of, in sports that are played alone. */
export function soloist(side: Team): Player {
  const { id, sport, name, title, country } = side
  const age = new Random('age', id).whole(18, 36)
  return {
    id,
    sport,
    name,
    ...(title !== undefined && { title }),
    ...(country !== undefined && { country }),
    age,
    teams: [],
    participant: true,
  }
}

export const isSoloist = ({ id }: Pick<Team, 'id'>): boolean => id.includes(':pl:')

function playerOf(
  team: Team,
  position: string,
  index: number,
  shirt: number,
  random: Random,
  taken: Set<string>,
): Player {
  const { sport, title, national } = team
  const isAtHome = national || random.chance(0.65)
  const country = isAtHome ? team.home : random.pick(Object.keys(places))
  const id = `${team.id.replace(':tm:', ':pl:')}${String(index + 10)}`
  const isEsports = EntityID.sport(team.id) === 'esports'
  const draw = (from: Random) => {
    const { given, family } = personName(from, country)
    return isEsports ? handle(from) : `${given} ${family}`
  }
  let name = draw(random)
  // Drawn again elsewhere, so that the players after him stay who they are.
  const others = new Random('namesake', id)
  while (taken.has(name.toLowerCase())) name = draw(others)
  taken.add(name.toLowerCase())
  return {
    id,
    sport,
    name,
    ...(title !== undefined && { title }),
    country: countryName(country),
    ...(position !== '' && { position }),
    ...(!isEsports && { number: position === 'Goalkeeper' && index === 0 ? 1 : shirt }),
    age: random.whole(17, 37),
    teams: [Participant.ref(team)],
    participant: false,
  }
}
