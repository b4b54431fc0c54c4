import { Random } from '../../../service/season/Random'
import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { lookUp } from '../../core/base/lookUp'
import type { FollowsState } from '../../core/follows/FollowsState'
import { Phase } from '../../core/model/Event'
import { ReminderCopy } from '../../core/reminders/ReminderCopy'
import { ReminderScheduler } from '../../core/reminders/ReminderScheduler'
import type { AppSettings } from '../../core/settings/AppSettings'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time/iso'
import { ClockNotifier } from '../ClockNotifier'
import type { ScriptedService } from '../ScriptedService'
import { type OpenFile, SyncStage } from '../SyncStage'
import { Fortnight } from './Fortnight'
import { broken, type Journey, travel } from './Journey'

export interface Heard {
  at: number
  alert: ComposedAlert
  /** The matches that a reminder is for. */
  matches: readonly string[]
}

/** Seconds for which looks at the service that would bring nothing new are left out. Longer ones would be absences. */
const longest = { match: 350, idle: 600 }
const failures = [503, 429, broken, '{"data":']

export interface Span {
  from: number
  until: number
}

interface Answers {
  /** How old they are. */
  lag?: number
  generation?: number
  failure?: ScriptedService['failures'][string]
  /** Whether the live list is empty though it shouldn't be. */
  lacks?: boolean
}

/** Somebody whose program lives through the fortnight, with all that happens to a computer meanwhile. */
export class Resident {
  readonly heard: Heard[] = []
  /** When the service said how things stood, and that was taken in. */
  readonly looks: number[] = []
  /** When the program didn't run, or asked a service that wasn't well. */
  readonly outages: Span[] = []
  readonly journeys: Span[] = []
  readonly stage: SyncStage
  private readonly random: Random
  private notifier?: ClockNotifier
  private askedAt = Fortnight.start
  private failedAt = 0

  constructor(
    seed: string,
    private readonly fortnight: Fortnight,
    follows: Partial<FollowsState>,
    settings: Partial<AppSettings>,
    private readonly journey?: Journey,
  ) {
    this.random = new Random(seed, 'life')
    this.stage = new SyncStage(follows, (stage) => this.program(stage), Fortnight.start, memoryFiles())
    this.stage.change(settings)
  }

  /** So many of the fourteen days. */
  async live(days: number): Promise<void> {
    const { random } = this
    const darkDay = Fortnight.start + random.whole(1, 12) * DAY
    for (let day = Fortnight.start; day < Fortnight.start + days * DAY; day += DAY) {
      await this.away(day + random.whole(7 * 60, 16 * 60) * MINUTE)
      if (day === darkDay) await this.withoutService(this.now + DAY / 2)
      const bedtime = day + random.whole(20 * 60, 23 * 60 + 50) * MINUTE
      const departure = this.journey && day + random.whole(16 * 60, 19 * 60) * MINUTE
      while (this.now < (departure ?? bedtime)) await this.goOn()
      if (this.journey) await this.travel(this.journey)
      while (this.now < bedtime) await this.goOn()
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
    this.sleep(isMatchOn ? longest.match : longest.idle)
    await this.look()
    // One of the servers lags behind the others, has lost its list, or speaks of another source.
    if (isMatchOn && event > 0.8) await this.lookAfter(15, { lag: random.whole(1, 5) * MINUTE })
    if (isMatchOn && event > 0.7 && event < 0.75) await this.lookAfter(10, { lacks: true })
    if (event < 0.04) await this.lookAfter(15, { generation: 2 })
  }

  /** The program is closed, or the computer sleeps. */
  private async away(until: number): Promise<void> {
    const { stage, notifier, random } = this
    const isClosed = random.chance(0.5)
    if (isClosed) notifier?.pending.clear()
    this.outages.push({ from: this.now, until })
    this.askedAt = until
    stage.clock.jumpTo(until)
    if (isClosed) stage.restart()
    // The network may take longer to wake.
    await this.look(random.chance(0.3) ? { failure: broken } : {})
  }

  private async withoutService(until: number): Promise<void> {
    const failure = this.random.pick(failures)
    while (this.now + longest.match * SECOND < until) await this.lookAfter(longest.match, { failure })
    await this.lookAfter((until - this.now) / SECOND, { failure })
  }

  private async travel(journey: Journey): Promise<void> {
    const { stage, fortnight, random } = this
    const span = { from: this.now, until: this.now + HOUR }
    this.journeys.push(span)
    // Most open their laptop only on the train.
    if (random.chance(0.7)) stage.restart()
    this.looks.push(...(await travel(journey, span.until, stage, fortnight, random)))
    this.askedAt = this.now
  }

  /** As the program itself does between two looks, past those that would bring nothing new. */
  private sleep(most: number): void {
    const { stage, fortnight } = this
    const lastLook = this.looks.at(-1) ?? this.now
    // What couldn't be read is read again a minute later.
    const end = this.now < this.failedAt + 2 * MINUTE ? this.now : this.now + most * SECOND
    do stage.clock.advance(stage.engine.currentInterval())
    while (
      this.now + stage.engine.currentInterval() * SECOND <= end &&
      !fortnight.hasNews(lastLook, this.now)
    )
  }

  private lookAfter(seconds: number, answers: Answers): Promise<void> {
    // What falls due meanwhile is shown first.
    this.stage.clock.advance(seconds)
    return this.look(answers)
  }

  private async look({ lag = 0, generation = 1, failure, lacks = false }: Answers = {}): Promise<void> {
    const { stage, fortnight, now } = this
    const { service } = stage
    const isPlain = lag === 0 && generation === 1 && failure === undefined && !lacks
    fortnight.serve(service, now - lag)
    if (lacks) service.beforeAnswer = () => void Object.assign(service, { live: [] })
    service.generation = generation
    service.failures = failure === undefined ? {} : { '': failure }
    await stage.tickAfter()
    if (failure !== undefined) this.failedAt = now
    if (!isPlain) this.outages.push({ from: this.askedAt, until: now })
    else if (stage.snapshot.state.lastLiveTickAt === now) this.looks.push(now)
    this.askedAt = now
  }

  private get isMatchOn(): boolean {
    const { now } = this
    return this.fortnight.fixtures.some((fixture) => {
      const isToday = now > fixture.startTime - 15 * MINUTE && now < fixture.startTime + 10 * HOUR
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
      .filter(({ startTime }) => startTime > this.now && startTime < this.now + HOUR)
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
