import { AlertComposer } from '../core/alerts/AlertComposer'
import { AlertContext } from '../core/alerts/AlertContext'
import { AlertEngine } from '../core/alerts/AlertEngine'
import { withoutUndefined } from '../core/base/values'
import { FollowedCompetition } from '../core/follows/FollowedCompetition'
import { FollowedPlayer } from '../core/follows/FollowedPlayer'
import { FollowsState } from '../core/follows/FollowsState'
import type { AlertKind } from '../core/model/AlertKind'
import { type Event, type EventStatus, Phase } from '../core/model/Event'
import type { Incident } from '../core/model/Incident'
import type { Sport } from '../core/model/Sport'
import { LateIncident } from '../core/moments/football/LateIncident'
import { MomentDetector } from '../core/moments/MomentDetector'
import { MomentLedger } from '../core/moments/MomentLedger'
import type { SportsMoment } from '../core/moments/SportsMoment'
import { RendererRegistry } from '../core/renderers/RendererRegistry'
import { AppSettings } from '../core/settings/AppSettings'
import { EffectiveSettings } from '../core/settings/EffectiveSettings'
import { SnapshotState } from '../core/snapshot/SnapshotState'
import { MINUTE } from '../core/time/iso'
import { kickOff, match } from './match'
import { RecordingNotifier } from './RecordingNotifier'

/** What the service says anew; the rest stays as it was. */
type Change = Partial<Omit<Event, 'status' | 'score'> & EventStatus> & {
  score?: readonly [home: number, away: number]
}

const registry = new RendererRegistry()
/** Minutes between two looks at the service while nothing happens. */
const pace = 5

/**
 * A followed match, lived through tick by tick. Each line of a story changes the match at a minute of play. The
 * report collects what is told: notifications by their words, moments behind a "▶".
 */
export class MatchStory {
  readonly report: string[] = []
  readonly notifier = new RecordingNotifier()
  readonly settings = AppSettings.make()
  /** The competition, with every alert it has. */
  readonly follows: FollowsState
  private minute = -pace
  private snapshot = SnapshotState.make()
  private lastAnswer: ReadonlySet<string> = new Set()

  constructor(
    private readonly sport: Sport,
    private known: Change = {},
  ) {
    const { competitionId: id, competitionName: name } = this.match
    this.follows = FollowsState.make({
      competitions: [FollowedCompetition.make({ id, name, sport, level: 'everyMoment' })],
    })
    SnapshotState.mergeReference(this.snapshot, [this.match])
    this.snapshot.lastLiveTickAt = instant(this.minute)
  }

  /** Follows a player of the home side as well. His name is his id. */
  followPlayer(name: string, ...kinds: AlertKind[]): this {
    const teamIds = [this.match.home!.id]
    const alertKinds = new Set(kinds)
    this.follows.players.push(
      FollowedPlayer.make({ id: name, name, sport: this.sport, teamIds, teamNames: [], alertKinds }),
    )
    return this
  }

  /** The report without the moments. */
  get notifications(): string[] {
    return this.report.filter((line) => !line.includes('▶'))
  }

  /** Looks on until the minute, when something happens. */
  at(minute: number, change: Change = {}): this {
    while (this.minute + pace < minute) this.tick(this.minute + pace)
    return this.backAt(minute, change)
  }

  /** As `at`, but nobody looked since the last tick: the computer slept, or the program was closed. */
  backAt(minute: number, change: Change = {}): this {
    this.known = { ...this.known, ...change }
    this.tick(minute)
    return this
  }

  /** What isn't in the file is lost. */
  restart(): this {
    this.snapshot = SnapshotState.decodeOrThrow(
      JSON.parse(JSON.stringify(SnapshotState.encode(this.snapshot))),
    )
    this.lastAnswer = new Set()
    return this
  }

  private get match(): Event {
    const { phase, clock, periodLabel, detail, score, ...members } = this.known
    return match(this.sport, phase, {
      ...members,
      ...(score && { score: { home: score[0], away: score[1] } }),
      status: withoutUndefined({ clock, periodLabel, detail }),
    })
  }

  /** One look at the service, in the order in which synchronisation goes about it. */
  private tick(minute: number): void {
    this.minute = minute
    if (this.sport === 'football') this.known = { ...this.known, clock: `${minute}'` }
    const answer = this.match
    const context = AlertContext.make({
      follows: this.follows,
      settings: EffectiveSettings.apply(this.settings),
      now: instant(minute),
      lastTickAt: this.snapshot.lastLiveTickAt,
      playerStatus: this.snapshot.playerStatus,
      goals: this.snapshot.goals,
    })
    const previous = SnapshotState.alertBaseline(this.snapshot)
    this.alert(previous, answer, context)
    this.detect(previous, answer, context)
    SnapshotState.applyLive(this.snapshot, [answer], context.now)
    this.lastAnswer = new Set([answer.id])
  }

  private alert(previous: Event[], answer: Event, context: AlertContext): void {
    for (const candidate of AlertEngine.evaluate(previous, [answer], context, this.snapshot.delivered)) {
      const alert = AlertComposer.compose(candidate, registry, false)
      this.notifier.deliver(alert)
      const body = alert.body === answer.competitionName ? '' : `: ${alert.body}`
      this.tell(`${alert.silent ? '(silently) ' : ''}${alert.title}${body}`)
    }
  }

  private detect(previous: Event[], answer: Event, context: AlertContext): void {
    const ledger = this.snapshot.moments
    // A match in play that the last answer lacked is seen for the first time.
    const comparable = previous.filter(
      ({ id, status: { phase } }) =>
        this.lastAnswer.has(id) || !(Phase.isInPlay(phase) || phase === 'finished'),
    )
    const { moments, aliases } = MomentDetector.detect(
      comparable,
      [answer],
      this.follows,
      registry,
      ledger,
      context.now,
      context.goals,
    )
    for (const alias of aliases) MomentLedger.addAlias(ledger, alias)
    const accepted = moments.filter((moment) => MomentLedger.accept(ledger, moment))
    for (const { eventId, trail } of MomentDetector.trails(comparable, [answer], ledger, context.now)) {
      MomentLedger.setTrail(ledger, trail, eventId)
    }
    if (AlertContext.isAway(context)) {
      if (accepted.length > 0) this.tell(`▶ ${accepted.length} missed`)
      return
    }
    for (const moment of accepted) if (!LateIncident.isLate(moment, answer)) this.tell(`▶ ${wordsOf(moment)}`)
  }

  private tell(line: string): void {
    this.report.push(`${this.minute}' ${line}`)
  }
}

/** An incident under an id as the service makes it: of its player and its minute. */
export function incident(
  type: Incident['type'],
  minute: number,
  player: string,
  more: Partial<Incident> = {},
): Incident {
  return { id: `${type}:${player}:${minute}`, type, minute, side: 'home', player, playerId: player, ...more }
}

function wordsOf({ key, actorName, scoreAfter, isDetailUpdate }: SportsMoment): string {
  const score = scoreAfter && `${scoreAfter.home ?? 0}–${scoreAfter.away ?? 0}`
  return [isDetailUpdate && 'details:', key.kind, score, actorName].filter(Boolean).join(' ')
}

function instant(minute: number): number {
  return kickOff + minute * MINUTE
}
