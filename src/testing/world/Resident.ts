import { Random } from '../../../service/season/Random'
import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { lookUp } from '../../core/base/lookUp'
import type { FollowsState } from '../../core/follows/FollowsState'
import { Phase } from '../../core/model/Event'
import { ReminderCopy } from '../../core/reminders/ReminderCopy'
import { ReminderScheduler } from '../../core/reminders/ReminderScheduler'
import type { AppSettings } from '../../core/settings/AppSettings'
import { DAY, MINUTE } from '../../core/time/iso'
import { ClockNotifier } from '../ClockNotifier'
import { type OpenFile, SyncStage } from '../SyncStage'
import { Fortnight } from './Fortnight'

export interface Heard {
  at: number
  alert: ComposedAlert
  /** The matches that a reminder is for. */
  matches: readonly string[]
}

/** Seconds between two looks at the service: while a match is on, and else. Longer ones would be absences. */
const pace = { match: 350, idle: 590 }
const failures = [503, 429, new Error('Nobody answers'), '{"data":']

/** Somebody whose program lives through the fortnight, with all that happens to a computer meanwhile. */
export class Resident {
  readonly heard: Heard[] = []
  /** When the service said how things stood, and that was taken in. */
  readonly looks: number[] = []
  readonly stage: SyncStage
  private readonly random: Random
  private notifier?: ClockNotifier

  constructor(
    seed: string,
    private readonly fortnight: Fortnight,
    follows: Partial<FollowsState>,
    settings: Partial<AppSettings>,
  ) {
    this.random = new Random(seed, 'life')
    this.stage = new SyncStage(follows, (stage) => this.program(stage), Fortnight.start, memoryFiles())
    this.stage.change(settings)
  }

  /** To the end of the fortnight, or until somebody has seen enough. */
  async live(isEnough: () => boolean): Promise<void> {
    const { random } = this
    const darkDay = Fortnight.start + random.whole(1, 12) * DAY
    for (let day = Fortnight.start; day < Fortnight.end; day += DAY) {
      await this.away(day + random.whole(7 * 60, 16 * 60) * MINUTE)
      if (day === darkDay) await this.withoutService(this.now + DAY / 2)
      const bedtime = day + random.whole(20 * 60, 23 * 60 + 50) * MINUTE
      while (this.now < bedtime && !isEnough()) await this.goOn()
      if (isEnough()) return
    }
  }

  private get now(): number {
    return this.stage.clock.now()
  }

  private async goOn(): Promise<void> {
    const { random } = this
    const minutes = (from: number, to: number) => this.now + random.whole(from, to) * MINUTE
    const event = random.next()
    if (event < 0.005) return this.away(minutes(2, 240))
    if (event < 0.015) return this.withoutService(minutes(1, 45))
    if (event < 0.03) this.stage.restart()
    const { isMatchOn } = this
    await this.lookAfter(isMatchOn ? pace.match : pace.idle)
    // One of the servers lags behind the others, or speaks of another source.
    if (isMatchOn && event > 0.8) await this.lookAfter(15, { lag: random.whole(1, 5) * MINUTE })
    if (event < 0.04) await this.lookAfter(15, { generation: 2 })
  }

  /** The program is closed, or the computer sleeps. */
  private async away(until: number): Promise<void> {
    const { stage, notifier, random } = this
    const isClosed = random.chance(0.5)
    if (isClosed) notifier?.pending.clear()
    stage.clock.jumpTo(until)
    if (isClosed) stage.restart()
    await this.lookAfter(0)
  }

  private async withoutService(until: number): Promise<void> {
    const { service } = this.stage
    const failure = this.random.pick(failures)
    while (this.now < until) {
      service.failures = { '': failure }
      await this.lookAfter(pace.match)
    }
    service.failures = {}
  }

  private async lookAfter(seconds: number, { lag = 0, generation = 1 } = {}): Promise<void> {
    const { stage, fortnight } = this
    // What falls due meanwhile is shown first.
    stage.clock.advance(seconds)
    const { now } = this
    const isPlain = lag === 0 && generation === 1 && Object.keys(stage.service.failures).length === 0
    fortnight.serve(stage.service, now - lag)
    stage.service.generation = generation
    await stage.tickAfter()
    if (isPlain && stage.snapshot.state.lastLiveTickAt === now) this.looks.push(now)
  }

  private get isMatchOn(): boolean {
    const { now } = this
    return this.fortnight.fixtures.some((fixture) => {
      const isToday = now > fixture.startTime - 15 * MINUTE && now < fixture.startTime + 10 * 60 * MINUTE
      const { phase } = isToday ? this.fortnight.at(now, fixture).status : { phase: 'finished' as const }
      return phase === 'scheduled' || Phase.isInPlay(phase)
    })
  }

  private program(stage: SyncStage) {
    // What was pending ended with the program before.
    this.notifier?.pending.clear()
    const notifier = new ClockNotifier(stage.clock, {
      onShow: (alert) => this.hear(alert),
      onMiss: (identifier) => stage.engine.noteMissed([identifier]),
    })
    this.notifier = notifier
    return { notifier, reminders: new ReminderScheduler({ notifier }) }
  }

  private hear(alert: ComposedAlert): void {
    const { snapshot, engine } = this.stage
    const members = lookUp(snapshot.state.scheduledReminders, alert.identifier)?.members
    const matches = members?.map(({ eventId }) => eventId) ?? this.remindedLate(alert)
    this.heard.push({ at: this.now, alert, matches })
    engine.noteShown(alert.identifier)
  }

  /** Late reminders come in other company than they were planned in: their words say whose they are. */
  private remindedLate({ identifier, title, body }: ComposedAlert): string[] {
    if (!/^(rem|bundle):/.test(identifier)) return []
    const { registry } = this.stage.state
    return this.fortnight.fixtures
      .map((fixture) => this.fortnight.at(this.now, fixture))
      .filter(({ startTime }) => startTime > this.now && startTime < this.now + 60 * MINUTE)
      .filter((match) => `${title}, ${body}`.includes(ReminderCopy.fixture(match, registry)))
      .map(({ id }) => id)
  }
}

/** Files that cost nothing, and hold what was last saved. */
function memoryFiles(): OpenFile {
  const files = new Map<string, () => unknown>()
  return (codec, fileName) => ({
    load: () => {
      const saved = files.get(fileName)
      return saved && codec.decodeOrThrow(JSON.parse(JSON.stringify(saved())))
    },
    saveLogged: (value) => {
      // Whoever changes a stored value in place saves it at once.
      files.set(fileName, () => codec.encode(value))
      return true
    },
  })
}
