/*
 * Turns a match into the flat record that a plate component draws. plateFor starts from the
 * window's snapshot: it builds an IslandContent with the same inputs a score bar needs, then hands
 * it to plateFromContent, which can also be called with a content alone. Names, scores, colours
 * and pips come from the content, while the outcome and the latest line come from the event.
 * Whether scores are hidden is settled once, by hides unless the caller passes it, and the same
 * answer governs both steps.
 */
import { IslandContent } from '../../../../core/content/IslandContent'
import type { Event } from '../../../../core/model/Event'
import type { Side as SideKey } from '../../../../core/model/Incident'
import { CricketRenderer } from '../../../../core/renderers/CricketRenderer'
import { joined } from '../../../../core/renderers/joined'
import { Outcome } from '../../../../core/renderers/Outcome'
import { ScoresVisibility } from '../../../../core/shield/ScoresVisibility'
import { isolated } from '../../../../core/text/isolated'
import { ArtworkPolicy } from '../../../../core/theme/ArtworkPolicy'
import { RGB } from '../../../../core/theme/RGB'
import { TimelineSplit } from '../../../../core/ui/match/TimelineSplit'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { Pip, PlateMatch, PlateTeam } from '../../components/plate/PlateMatch'
import { appStateOf, effectiveOf } from '../snapshot/rebuild'
import { blockColours, rowTeam } from './sideColours'

/** A match that the window knows, drawn as the score bar draws it. */
export function plateFor(
  snapshot: AppSnapshot,
  event: Event,
  timeZone: string,
  now: number,
  hidesScores = hides(snapshot, event),
): PlateMatch {
  const state = appStateOf(snapshot.state)
  const { home, away } = blockColours(event)
  const content = IslandContent.make({
    event,
    renderer: state.registry.renderer(event.sport),
    colours: { homeBlock: home, awayBlock: away },
    artworkKinds: ArtworkPolicy.kinds(state.artworkKinds, snapshot.settings.showArtwork),
    timeZone,
    now,
    hidesScores,
  })
  // The flag is passed on a second time because the content hides only its own fields; the event
  // given beside it still holds the real score.
  return plateFromContent(content, { base: snapshot.build.serverBaseURL, event, hidesScores })
}

interface PlateOptions {
  /** The service's address. */
  base: string
  /** The match that the content was made from, where the window knows it. */
  event?: Event | undefined
  /**
   * Has no default, so that each caller has to decide it.
   */
  hidesScores: boolean
}

/** What the score bar shows, as a plate. */
export function plateFromContent(content: IslandContent, options: PlateOptions): PlateMatch {
  const { base, event, hidesScores } = options
  const { periodText, pips } = content
  // With scores hidden the event is dropped here, so the clock, the outcome and the detail below
  // can't be told from it. A new field that reads the match should read it from here too.
  const told = hidesScores ? undefined : event
  // Without an event, or where it has no running text, the content's own clock text stands. An
  // empty one is left out of the plate below.
  const clock = (told && Outcome.running(told)) ?? content.clockText
  const outcome = told && Outcome.sentence(told)
  const detail = told && latestLine(told)
  // Optional keys are left out rather than set to undefined or an empty string, so a plate has a
  // clock, period or series only when there is something to draw.
  return {
    id: content.eventId,
    home: plateTeam(content, 'home', base),
    away: plateTeam(content, 'away', base),
    state: stateOf(content),
    ...(clock && { clock }),
    clockRunning: content.clockIsRunning,
    competition: content.competitionLine,
    ...(hidesScores && { scoresHidden: true }),
    ...(periodText && { period: periodText }),
    ...(content.tonight && { tonight: true }),
    ...(pips.length > 0 && { series: pips.map((pip) => winnerOf(pip, content.homeColour)) }),
    ...(detail && { detail }),
    ...(outcome && { outcome }),
  }
}

/** "61' Okoro, Sato" in football; in cricket the service's sentence, as figures alone don't tell who is ahead. */
function latestLine(event: Event): string | undefined {
  if (event.sport === 'cricket') return CricketRenderer.reportLine(event)
  // Sports other than these two have no latest line.
  const row = event.sport === 'football' ? TimelineSplit.latest(event) : undefined
  return row && joined(', ', `${row.minuteText} ${isolated(row.primary)}`, row.secondary)
}

/** Whether this window may show no score of the match. */
export function hides({ settings, follows }: AppSnapshot, event: Event): boolean {
  const visibility = ScoresVisibility.for(event, effectiveOf(settings), follows)
  return ScoresVisibility.hidesScores(visibility)
}

function plateTeam(content: IslandContent, side: SideKey, base: string): PlateTeam {
  const isHome = side === 'home'
  const { servingSide } = content
  const score = isHome ? content.homeScore : content.awayScore
  const lines = isHome ? content.homeLines : content.awayLines
  const team = isHome
    ? rowTeam(content.homeName, content.homeColour, content.homeCrest, base)
    : rowTeam(content.awayName, content.awayColour, content.awayCrest, base)
  // Both sides say whether they serve as soon as the server is known: with 'away' serving, home
  // gets false and away true. Otherwise neither has the key.
  return {
    ...team,
    code: isHome ? content.homeCode : content.awayCode,
    ...(score !== undefined && { score }),
    ...(lines.length > 0 && { detail: lines.join(', ') }),
    ...(servingSide && { serving: servingSide === side }),
  }
}

/**
 * The order matters: a match flagged both finished and live is finished, and only a live one is
 * asked whether its clock runs.
 */
function stateOf({ isFinished, isLive, clockIsRunning }: IslandContent): PlateMatch['state'] {
  if (isFinished) return 'finished'
  if (!isLive) return 'scheduled'
  return clockIsRunning ? 'live' : 'break'
}

/** A map that was won is filled with its winner's colour. */
function winnerOf({ fill, isLive, isScheduled }: IslandContent['pips'][number], home?: RGB): Pip {
  // Being in play comes before the fill, so a pip that already has a colour is still 'live'.
  if (isLive) return 'live'
  if (isScheduled || !fill) return 'pending'
  // A fill other than home's counts as away's, and so does each fill when home has no colour.
  return home && RGB.equals(fill, home) ? 'home' : 'away'
}
