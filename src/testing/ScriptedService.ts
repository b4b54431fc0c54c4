import type { Fetch } from '../core/desktop/Fetch'
import { Event } from '../core/model/Event'
import type { Sport } from '../core/model/Sport'
import { SportInfo } from '../core/model/SportInfo'
import type { ServerNotice } from '../core/networking/Envelope'
import { kickOff } from './match'

interface Person {
  next?: readonly Event[]
  last?: readonly Event[]
  teams?: readonly { id: string; name: string }[]
}

/** A service that says what a test lays out, address by address, and remembers what it was asked. */
export class ScriptedService {
  /** The paths asked for, without "v1/" and without the list of sports: "live?events=fb:m:1". */
  asked: string[] = []
  live: readonly Event[] = []
  /** Every match that can be read by its id or day. */
  matches: readonly Event[] = []
  teams: Record<string, Person> = {}
  competitions: Record<string, { upcoming?: readonly Event[]; recent?: readonly Event[] }> = {}
  players: Record<string, Person> = {}
  moments: Record<string, readonly Event[]> = {}
  sports: readonly Sport[] = ['football', 'esports']
  /** By sport. */
  catalogue: Partial<Record<Sport, readonly object[]>> = {}
  packs: readonly object[] = []
  rewards: readonly object[] = []
  replays: readonly object[] = []
  aliasVersion = '1'
  aliases: readonly object[] = []
  artwork: readonly string[] = []
  notice?: ServerNotice
  /** When it last refreshed what it says. */
  updatedAt = kickOff
  /** The football generation. */
  generation?: number
  /** Paths that fail, by their beginning: with a status, a broken connection, or a text that is no answer. */
  failures: Record<string, number | Error | string> = {}
  /** Runs before each answer is given, with what was asked; an answer waits for it. */
  beforeAnswer: (asked: string) => Promise<void> | void = () => {}

  readonly fetch: Fetch = async (url) => {
    const { pathname, searchParams } = new URL(url)
    searchParams.delete('sports')
    const path = decodeURIComponent(pathname.replace(/^\/v1\//, ''))
    const query = decodeURIComponent(searchParams.toString())
    const asked = query === '' ? path : `${path}?${query}`
    this.asked.push(asked)
    await this.beforeAnswer(asked)
    const failing = Object.keys(this.failures).find((start) => asked.startsWith(start))
    const failure = failing === undefined ? undefined : this.failures[failing]
    if (failure instanceof Error) throw failure
    if (typeof failure === 'string') return new Response(failure)
    if (failure !== undefined) return new Response('', { status: failure })
    const data = this.answer(path, searchParams)
    return data === undefined ? new Response('', { status: 404 }) : new Response(this.envelope(data))
  }

  /** What was asked since the last look, of these paths only if any are named. */
  takeAsked(...starts: string[]): string[] {
    const asked = this.asked.filter(
      (path) => starts.length === 0 || starts.some((start) => path.startsWith(start)),
    )
    this.asked = []
    return asked
  }

  private envelope(data: unknown): string {
    const { artwork, generation, notice, updatedAt } = this
    return JSON.stringify({
      data,
      updatedAt: new Date(updatedAt).toISOString(),
      stale: false,
      sources: ['feed'],
      artwork,
      notice,
      ...(generation !== undefined && { generation: { football: generation } }),
    })
  }

  private answer(path: string, query: URLSearchParams): unknown {
    const [kind = '', id = ''] = path.split(/\/(.*)/)
    switch (kind) {
      case 'live':
        return rows(this.live)
      case 'event':
        return rows(this.matches.filter((match) => match.id === id))[0]
      case 'events': {
        const ids = query.get('events')?.split(',')
        const isAsked = (match: Event) =>
          ids
            ? ids.includes(match.id)
            : match.sport === query.get('sport') &&
              new Date(match.startTime).toISOString().startsWith(query.get('date')!)
        return rows(this.matches.filter(isAsked))
      }
      case 'team':
        return this.teams[id] && { team: participant(id), competitions: [], ...lists(this.teams[id]) }
      case 'player': {
        const player = this.players[id]
        const facts = { id, name: id, sport: 'football', teams: player?.teams ?? [], participant: false }
        return player && { player: facts, ...lists(player) }
      }
      case 'competition':
        return this.competitions[id] && competitionDetail(id, this.competitions[id])
      case 'moments':
        return this.moments[`${query.get('kind')}:${query.get('scope')}`]?.map((match) => Event.encode(match))
      case 'sports':
        return this.sports.map((key) => SportInfo.encode({ key, name: key, titles: [] }))
      case 'competitions':
        return this.catalogue[query.get('sport') as Sport] ?? []
      case 'packs':
      case 'rewards':
      case 'replays':
        return this[kind]
      case 'aliases':
        return { version: this.aliasVersion, rows: this.aliases }
      default:
        return undefined
    }
  }
}

function rows(matches: readonly Event[]): unknown[] {
  return matches.map((match) => Event.encode(match))
}

function lists({ next = [], last = [] }: Person) {
  return { next: rows(next), last: rows(last) }
}

function participant(id: string) {
  return { id, name: id, sport: 'football' }
}

function competitionDetail(
  id: string,
  { upcoming = [], recent = [] }: { upcoming?: readonly Event[]; recent?: readonly Event[] },
) {
  const season = { id: 's', label: '2026', current: true, stages: [] }
  return {
    competition: catalogueRow(id),
    seasons: [season],
    season,
    standings: [],
    bracket: [],
    upcoming: rows(upcoming),
    recent: rows(recent),
  }
}

/** A competition as the catalogue lists it, in one line. */
export function catalogueRow(
  id: string,
  capabilities: { live?: boolean; lineups?: boolean } = {},
): Record<string, unknown> {
  return {
    id,
    sport: 'football',
    name: `League ${id}`,
    type: 'league',
    capabilities: {
      live: true,
      events: true,
      standings: true,
      bracket: false,
      lineups: true,
      ...capabilities,
    },
  }
}
