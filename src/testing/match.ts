import type { Event, Phase } from '../core/model/Event'
import type { ParticipantRef } from '../core/model/Participant'
import type { Sport } from '../core/model/Sport'

/** Saturday 17 October 2026, 15:00 UTC: when every made match starts unless told otherwise. */
export const kickOff = Date.UTC(2026, 9, 17, 15)

const prefix: Record<Sport, string> = {
  football: 'fb',
  esports: 'es',
  basketball: 'nb',
  'american-football': 'af',
  'ice-hockey': 'ih',
  cricket: 'cr',
  rugby: 'ru',
  handball: 'hb',
  volleyball: 'vb',
  baseball: 'bb',
  tennis: 'at',
  'formula-1': 'fo',
}

type Overrides = Partial<Omit<Event, 'status'>> & { status?: Partial<Event['status']> }

/** A valid match of any sport and phase. Overrides replace members; those of `status` are merged into it. */
export function match(
  sport: Sport = 'football',
  phase: Phase = 'scheduled',
  overrides: Overrides = {},
): Event {
  const { status, ...members } = overrides
  const begun = phase === 'live' || phase === 'break' || phase === 'finished'
  const made: Event = {
    id: `${prefix[sport]}:m:1`,
    sport,
    competitionId: `${prefix[sport]}:lg:1`,
    competitionName: 'First League',
    startTime: kickOff,
    status: { phase, ...status },
    score: begun ? { home: 0, away: 0 } : {},
    segments: [],
    incidents: [],
    streams: [],
    ...(sport === 'esports' && { title: 'counter-strike', bestOf: 3 }),
    ...(sport !== 'formula-1' && {
      home: side(`${prefix[sport]}:tm:1`, 'Northgate'),
      away: side(`${prefix[sport]}:tm:2`, 'Southport'),
    }),
    ...members,
  }
  for (const key of Object.keys(made) as (keyof Event)[]) if (made[key] === undefined) delete made[key]
  return made
}

/** A side of a match, in one line. */
export function side(id: string, name: string, shortName?: string): ParticipantRef {
  return { id, name, ...(shortName !== undefined && { shortName }) }
}
