import type { CompetitionDetail } from '../model/CompetitionDetail'
import { Event } from '../model/Event'
import { type Side, sides } from '../model/Incident'

interface Shielded {
  /** Whether a match's result is hidden. */
  hides: (match: Event) => boolean
  /** The matches marked as watched. */
  watched: Readonly<Record<string, unknown>>
  /** Further copies, since the page shows only one stage of the competition. */
  known: readonly Event[]
  /** On waking, copies still say that last night's matches are to come. */
  now?: number
}

/** The hidden matches, already begun, that a side of this one has played in the same competition. */
export function hiddenBefore(
  { competitionId, home, away }: Event,
  known: readonly Event[],
  hides: Shielded['hides'],
  now: number,
): Event[] {
  const theirs = new Set([home, away].flatMap((side) => side?.id ?? []))
  return known.filter(
    (match) =>
      match.competitionId === competitionId &&
      Event.isOf(match, theirs) &&
      !Event.isAhead(match, now) &&
      hides(match),
  )
}

/** Whether the later match may have its sides by the result of the earlier one. */
export function decidedBy(earlier: Event, { previousMatchId, sidesDecidedAt = 0 }: Event): boolean {
  return previousMatchId === earlier.id || sidesDecidedAt > earlier.startTime
}

/** A competition's page without the sides that a hidden result brought there: who is in the next round has won. */
export function withoutHiddenWinners(detail: CompetitionDetail, shielded: Shielded): CompetitionDetail {
  const { competition, bracket, recent, upcoming } = detail
  const { hides, watched, known, now = Number.NEGATIVE_INFINITY } = shielded
  const rounds = new Map(bracket.flatMap(({ events }, round) => events.map(({ id }) => [id, round])))
  const played = [...known, ...recent, ...upcoming, ...bracket.flatMap(({ events }) => events)].filter(
    (match) => match.competitionId === competition.id && !Event.isAhead(match, now),
  )
  const hidden = played.filter(hides)
  if (hidden.length === 0) return detail
  const seen = played.filter((match) => Object.hasOwn(watched, match.id) && !hides(match))

  /** Whether a side may have had to get past the earlier match to play the later one. */
  const leadsTo = (earlier: Event, later: Event): boolean => {
    if (earlier.id === later.id || earlier.seasonId !== later.seasonId) return false
    const [from = -1, to] = [rounds.get(earlier.id), rounds.get(later.id)]
    // Both legs of a tie are in one round.
    if (to === from) return false
    const isLater = later.startTime > earlier.startTime || (from >= 0 && to !== undefined && to > from)
    if (to !== undefined && isLater) return true
    return !later.home || !later.away || decidedBy(earlier, later)
  }
  const isTold = (match: Event, side: Side): boolean => {
    const { id } = match[side] ?? {}
    if (id === undefined) return false
    const itself = new Set([id])
    return hidden.some(
      (earlier) =>
        Event.isOf(earlier, itself) &&
        leadsTo(earlier, match) &&
        !seen.some((later) => Event.isOf(later, itself) && leadsTo(earlier, later)),
    )
  }
  const masked = (match: Event): Event => {
    const taken = sides.filter((side) => isTold(match, side))
    if (taken.length === 0) return match
    // Without its own winner it can be told from a bye.
    const { winnerSide: _, ...shown } = match
    for (const side of taken) delete shown[side]
    return shown
  }
  return {
    ...detail,
    bracket: bracket.map((round) => ({ ...round, events: round.events.map(masked) })),
    recent: recent.map(masked),
    upcoming: upcoming.map(masked),
  }
}
