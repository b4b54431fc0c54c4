import { expect } from 'vitest'
import type { AppSnapshot } from '../src/shared/AppSnapshot'
import type { Bridge } from '../src/shared/Bridge'
import type { App, AppOptions } from './App'
import type { Page } from './Page'

const speed = 60
/** With `tallyfinTest`, and without what newcomers are told, which would stand among the news. */
const testRun = { TALLYFIN_TEST_HOOKS: '1' }
const midnight = Date.UTC(2026, 9, 17)

/**
 * An evening of football on the local service: always the same, sixty times as fast as the clock, and no further than
 * it is told to go. Times are universal.
 *
 *   const evening = new Evening('19:24')
 *   const app = await App.start(evening.options)
 *   await evening.goOn('19:30', app)
 */
export class Evening {
  private readonly begun = Date.now()
  private readonly first: number
  private time: number

  constructor(time: string) {
    this.first = timeOf(time)
    this.time = this.first
  }

  /** For `App.start`. A later app finds the evening where it has got to. */
  get options(): AppOptions {
    const clock = () => this.begun + (this.time - this.first) / speed
    return { service: { speed, at: this.time, clock }, env: testRun }
  }

  /** The app asks for the news at once, as after every sleep of the computer. */
  async goOn(time: string, app?: App): Promise<void> {
    this.time = timeOf(time)
    await app?.main(({ powerMonitor }) => void powerMonitor.emit('resume'))
  }
}

function timeOf(time: string): number {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return midnight + (hours * 60 + minutes) * 60_000
}

/** Follows a football team, as a page does, and waits until the app has found its next match. */
export async function follow(page: Page, name: string, id: string): Promise<void> {
  await page.evaluate(
    (team) => {
      const { tallyfin } = globalThis as unknown as { tallyfin: Bridge }
      return tallyfin.call('follows.followTeam', [team, 'football'])
    },
    { id, name },
  )
  await expect.poll(() => page.evaluate(knownTeams)).toContain(name)
}

async function knownTeams() {
  const { tallyfin } = globalThis as unknown as { tallyfin: Bridge }
  const { state }: AppSnapshot = JSON.parse((await tallyfin.snapshot('never')).text)
  const { knownEvents = {}, liveEvents = [] } = state
  return [...Object.values(knownEvents), ...liveEvents].flatMap(({ home, away }) => [home?.name, away?.name])
}

/** The notifications on the screen, each on one line. */
export function notifications(app: App): Promise<string[]> {
  return app.main(({ records }) =>
    records.notifications.map(({ title, body }) => [title, ...body.split('\n')].join(' | ')),
  )
}
