import { type NamedRow, roundTheClock } from './competitionRows'

/** An esports title with its league, its tournament and the organisations that play it. */
export interface TitleRow {
  slug: string
  league: string
  tournament: string
  /** By their curated names. Without any, players play for themselves. */
  organisations: readonly string[]
  /** How a series is decided; without either, a match is one game of which only the result is known. */
  bestOf?: number
  firstTo?: number
  /** The maps of a title that is played on maps. */
  maps?: readonly string[]
  /** The fewest and the most rounds or goals that win a map or a game, where they are counted. */
  won?: readonly [number, number]
  /** The fewest and the most minutes that one takes. */
  minutes: readonly [number, number]
}

const maps = 'Harbour, Quarry, Old Town, Refinery, Station, Canal, Observatory'.split(', ')

const row = (
  slug: string,
  league: string,
  tournament: string,
  organisations: string,
  more: Partial<TitleRow> = {},
): TitleRow => ({
  slug,
  league,
  tournament,
  organisations: organisations.split(', ').filter((name) => name !== ''),
  bestOf: 3,
  minutes: [27, 46],
  ...more,
})

export const titleRows: readonly TitleRow[] = [
  row(
    'cs-go',
    'Northern Pro Circuit',
    'Cologne Masters',
    'Natus Vincere, FaZe Clan, Team Vitality, Astralis, Heroic, MOUZ, Virtus.pro, FURIA',
    { maps, won: [13, 13] },
  ),
  row(
    'league-of-legends',
    'Summer Championship Series',
    'Mid-Season Crown',
    'T1, Gen.G, G2 Esports, Fnatic, JD Gaming, Bilibili Gaming, Cloud9, Karmine Corp',
  ),
  row(
    'dota-2',
    'Ancients League',
    'Riverside Major',
    'Team Spirit, Team Liquid, OG, Tundra Esports, Gaimin Gladiators, Evil Geniuses, Natus Vincere, Virtus.pro',
  ),
  row(
    'valorant',
    'Champions Circuit',
    'Lisbon Masters',
    'Sentinels, 100 Thieves, LOUD, Paper Rex, DRX, EDward Gaming, NRG, Fnatic',
    { maps, won: [13, 13] },
  ),
  row(
    'r6-siege',
    'Operators League',
    'Harbour Invitational',
    'G2 Esports, FaZe Clan, Team Liquid, FURIA, Heroic, Virtus.pro, Astralis, DRX',
    { maps, won: [7, 7] },
  ),
  row(
    'ow',
    'Payload League',
    'World Payload Cup',
    'Gen.G, NRG, T1, Team Liquid, Sentinels, Paper Rex, LOUD, Cloud9',
    { firstTo: 3, bestOf: undefined, maps, won: [2, 3], minutes: [12, 20] },
  ),
  row(
    'rl',
    'Boost Championship',
    'Boost World Cup',
    'Karmine Corp, Team Vitality, G2 Esports, NRG, FURIA, Gen.G, Team Liquid, FaZe Clan',
    { bestOf: 5, won: [1, 6], minutes: [6, 9] },
  ),
  row(
    'cod-mw',
    'Frontline League',
    'Frontline Finals',
    '100 Thieves, FaZe Clan, Cloud9, Heroic, Evil Geniuses, Team Vitality, NRG, LOUD',
    { bestOf: 5, maps, won: [6, 6], minutes: [10, 18] },
  ),
  row(
    'mlbb',
    'Archipelago League',
    'Archipelago World Series',
    'Team Spirit, Team Liquid, Evil Geniuses, Team Vitality, Natus Vincere, Paper Rex, OG, FURIA',
    { minutes: [13, 22] },
  ),
  row(
    'kog',
    'Crown Pro League',
    'Crown Invitational',
    'JD Gaming, Bilibili Gaming, EDward Gaming, LOUD, DRX, Team Spirit, T1, Gaimin Gladiators',
    { bestOf: 5, minutes: [13, 22] },
  ),
  row('starcraft-2', 'Ladder League', 'Ladder Grand Prix', '', { bestOf: 5, minutes: [8, 20] }),
  row(
    'fifa',
    'Virtual Football League',
    'Virtual Football Cup',
    'Fnatic, MOUZ, Astralis, Tundra Esports, Team Vitality, Heroic, G2 Esports, FURIA',
    { bestOf: undefined, minutes: [13, 18] },
  ),
]

/** The league of each title and its tournament, in which the same sides meet later in the day. */
export function esportsRows(): NamedRow[] {
  return titleRows.flatMap((game, index): NamedRow[] => {
    const id = `es:lg:${index * 2 + 1}`
    const isSolo = game.organisations.length === 0
    const shared = { game, size: 8, isSolo, playoffs: 4, hours: roundTheClock }
    return [
      {
        ...shared,
        id,
        name: game.league,
        clubs: game.organisations,
        group: 8,
        rounds: [1, 0, 0.5],
        tier: index < 4 ? 'A' : 'B',
      },
      {
        ...shared,
        id: `es:lg:${index * 2 + 2}`,
        name: game.tournament,
        from: [[id, 0, 8]],
        group: 4,
        rounds: [1, 0.5, 0.5],
        tier: index < 6 ? 'S' : 'A',
      },
    ]
  })
}
