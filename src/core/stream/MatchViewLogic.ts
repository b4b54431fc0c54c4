import { lookUp } from '../base/lookUp'
import type { FollowsState } from '../follows/FollowsState'
import { type Event, Phase } from '../model/Event'
import { Replay } from '../model/Replay'
import type { AppSettings } from '../settings/AppSettings'
import { CatchUp } from '../shield/CatchUp'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { StreamTarget } from './StreamTarget'

/** What the stream button does. */
export type StreamAction = { kind: 'open'; target: StreamTarget } | { kind: 'unavailable'; hint: string }

export const StreamAction = {
  /** Stands under a button that can't be pressed yet. */
  hint: (action: StreamAction): string | undefined =>
    action.kind === 'unavailable' ? action.hint : undefined,
}

type Shield = Pick<AppSettings, 'shield'>

const notLiveHint = 'Opens when the match is live'

/** The small decisions that the match page, the alarm and match night share about a match. */
export const MatchViewLogic = {
  showsLiveNumbersNote: ({ status }: Event): boolean => Phase.isInPlay(status.phase),

  /** Depends on the instant, so it is asked again at every use. Without an action there is no button. */
  openStream(match: Event, now: number): StreamAction | undefined {
    const target = StreamTarget.make(match, now)
    if (!target) return undefined
    return target.eligible ? { kind: 'open', target } : { kind: 'unavailable', hint: notLiveHint }
  },

  /** "Next up, about 19:40 · medium confidence · previous series 1–1 in a Bo3" */
  estimateLine(
    { status, estimate }: Event,
    known: Readonly<Record<string, Event>>,
    timeZone: string,
    clock: ClockStyle,
    hidesScores: (match: Event) => boolean = () => false,
  ): string | undefined {
    if (status.phase !== 'scheduled' || !estimate) return undefined
    const { startTime, confidence, basis, predecessorId } = estimate
    const previous = predecessorId === undefined ? undefined : lookUp(known, predecessorId)
    const series = previous && !hidesScores(previous) ? seriesScore(previous) : undefined
    return [
      `Next up, about ${RenderText.clockTime(startTime, startTime, timeZone, clock)}`,
      `${confidence} confidence`,
      ...(series === undefined ? [] : [`previous series ${series}`]),
      ...(basis === 'streamLive' ? ['stream is live on Twitch'] : []),
    ].join(' · ')
  },

  /** The match whose recording the page asks for: a finished esports match that the person catches up on. */
  replayAsk(match: Event, { shield }: Shield, follows: FollowsState, now: number): string | undefined {
    const isAsked =
      match.sport === 'esports' &&
      match.status.phase === 'finished' &&
      CatchUp.list([match], shield, now, follows).length > 0
    return isAsked ? match.id : undefined
  },

  /** The link alone: a title, a length or a picture would tell how it went. */
  replayURL(
    match: Event,
    settings: Shield,
    follows: FollowsState,
    now: number,
    replays: Readonly<Record<string, Replay>>,
  ): string | undefined {
    const id = MatchViewLogic.replayAsk(match, settings, follows, now)
    const replay = id === undefined ? undefined : lookUp(replays, id)
    return replay && Replay.isTwitchVideo(replay) ? replay.url : undefined
  },
}

function seriesScore({ bestOf, score }: Event): string | undefined {
  if (bestOf === undefined || score.home === undefined || score.away === undefined) return undefined
  return `${RenderText.score(score)} in a Bo${bestOf}`
}
