import { AlertContext } from '../alerts/AlertContext'
import { compareTuples } from '../base/compareTuples'
import { secondsBetween } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { type Event, Phase } from '../model/Event'
import type { ShortcutAction, ShortcutMoment } from '../model/ShortcutAction'
import type { FiredReminder } from '../reminders/FiredReminder'
import { ReminderCopy } from '../reminders/ReminderCopy'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { SportRenderer } from '../renderers/SportRenderer'
import { ShortcutKey } from '../snapshot/ShortcutKey'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'

/** One run of a Shortcut for a match. */
export interface ShortcutRun {
  readonly eventId: string
  readonly moment: ShortcutMoment
  readonly name: string
  /** The text that the Shortcut is given. */
  readonly input: string
}

export const ShortcutRun = {
  key: ({ eventId, moment }: ShortcutRun): string => ShortcutKey.of(eventId, moment),
}

interface Tick {
  events: readonly Event[]
  /** The copies from before this tick's live answer, by id; none without one. */
  previous: Readonly<Record<string, Event>>
  fired: readonly Pick<FiredReminder, 'eventId' | 'fireDate'>[]
  /** The Shortcut of a match, unless something silences it. */
  rules: (match: Event) => ShortcutAction | undefined
  /** The keys of the runs already made. */
  done: ReadonlySet<string>
  /** The person was away, or this is the very first tick: nothing runs late. */
  away: boolean
  now: number
  registry: Pick<RendererRegistry, 'renderer'>
  timeZone: string
  clock: ClockStyle
}

/** Which Shortcuts run now, each once for a match and moment. */
export const ShortcutPlan = {
  runs({ events, previous, fired, rules, done, away, now, registry, timeZone, clock }: Tick): ShortcutRun[] {
    if (away) return []
    const begun = events.filter(({ id, status }) => {
      const before = lookUp(previous, id)
      return before !== undefined && Phase.isStart(before.status.phase, status.phase)
    })
    const reminded = new Set(fired.filter((each) => isFresh(each, now)).map(({ eventId }) => eventId))
    const ahead = events.filter(
      ({ id, status: { phase } }) => reminded.has(id) && (phase === 'scheduled' || Phase.isInPlay(phase)),
    )
    const runsAt = (moment: ShortcutMoment, matches: readonly Event[]) =>
      matches.flatMap((match) => {
        const action = done.has(ShortcutKey.of(match.id, moment)) ? undefined : rules(match)
        if (action?.at !== moment) return []
        const input = ShortcutPlan.input(match, registry.renderer(match.sport), timeZone, clock)
        return [{ startTime: match.startTime, run: { eventId: match.id, moment, name: action.name, input } }]
      })
    return [...runsAt('kickOff', begun), ...runsAt('reminder', ahead)]
      .sort((a, b) => compareTuples([a.startTime, a.run.eventId], [b.startTime, b.run.eventId]))
      .map(({ run }) => run)
  },

  /** Shortcuts take it apart at " · ", so its form never changes. */
  input(match: Event, renderer: SportRenderer, timeZone: string, clock: ClockStyle): string {
    const { competitionName, startTime, id } = match
    const time = RenderText.clockTime(startTime, startTime, timeZone, clock)
    return [ReminderCopy.fixture(match, renderer), competitionName, time, id].join(' · ')
  },
}

/** An older reminder fired while the computer slept. */
function isFresh({ fireDate }: Pick<FiredReminder, 'fireDate'>, now: number): boolean {
  return secondsBetween(now, fireDate) <= AlertContext.awayThreshold
}
