import { onTestFinished } from 'vitest'
import { SECOND } from '../core/time/iso'
import { AppEnvironment } from '../main/environment/AppEnvironment'
import type { Navigation } from '../shared/Navigation'
import { settled } from './HandClock'
import type { TestSeams } from './seamsOver'

/** The program on a test's own computer, without its windows. */
export class TestProgram {
  environment: AppEnvironment
  /** Where the main window was sent. */
  readonly navigations: Navigation[] = []

  /** Outside a test its owner stops it. */
  constructor(
    readonly seams: TestSeams,
    atEnd: (stop: () => void) => void = onTestFinished,
  ) {
    this.environment = this.launch()
    // Otherwise it would save its files once their folder has gone.
    atEnd(() => this.environment.stop())
  }

  /** Starts, and waits for what can happen at once. */
  async start(): Promise<void> {
    const starting = this.environment.start()
    await this.pass(0)
    await starting
  }

  /** Lets the time pass. The clock stands still while the service is asked. */
  async pass(seconds: number): Promise<void> {
    const { clock } = this.seams
    const end = clock.now() + seconds * SECOND
    await this.answered()
    for (let next = clock.due[0]; next !== undefined && next <= end; next = clock.due[0]) {
      clock.advance((next - clock.now()) / SECOND)
      await this.answered()
    }
    clock.advance((end - clock.now()) / SECOND)
  }

  /** Nothing more is asked of the service until the clock goes on. */
  private async answered(): Promise<void> {
    const { service } = this.seams
    let quietRounds = 0
    while (quietRounds < 3) {
      const before = service.asked.length
      await settled()
      quietRounds = service.asked.length === before ? quietRounds + 1 : 0
    }
  }

  /** The process ends without a word and is started anew that much later, with nothing but its files. */
  async restart(seconds = 0): Promise<void> {
    this.environment.lifetime.stop()
    this.seams.notifier.pending.clear()
    await settled()
    this.seams.clock.advance(seconds)
    this.environment = this.launch()
    await this.start()
  }

  /** "title | body" of the notifications since the last look. */
  takeTold(): string[] {
    return this.seams.notifier.delivered.splice(0).map(({ title, body }) => `${title} | ${body}`)
  }

  private launch(): AppEnvironment {
    const { notifier } = this.seams
    const environment = new AppEnvironment(this.seams)
    environment.onNavigate = (navigation) => this.navigations.push(navigation)
    notifier.listeners = {
      onShow: ({ identifier }) => environment.syncEngine.noteShown(identifier),
      onMiss: (identifier) => environment.syncEngine.noteMissed([identifier]),
    }
    return environment
  }
}
