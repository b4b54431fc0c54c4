import { expect, test } from 'vitest'
import type { AppSnapshot } from '../src/shared/AppSnapshot'
import type { Bridge } from '../src/shared/Bridge'
import { App } from './App'
import { Evening, follow } from './Evening'

/** Sets the alarm of a team's next match, which rings so long before the start. */
async function armAlarm(team: string, leadMinutes: number) {
  const { tallyfin } = globalThis as unknown as { tallyfin: Bridge }
  const { state }: AppSnapshot = JSON.parse((await tallyfin.snapshot('never')).text)
  const { knownEvents = {} } = state
  const next = Object.values(knownEvents)
    .filter(
      ({ home, away, status }) => status.phase === 'scheduled' && [home?.name, away?.name].includes(team),
    )
    .sort((a, b) => a.startTime - b.startTime)
  await tallyfin.call('match.armAlarm', [next[0]?.id, leadMinutes])
}

const isOpen = (app: App) =>
  app.main(({ webContents }) =>
    webContents.getAllWebContents().some((page) => page.getURL().includes('view=alarm')),
  )

/** Sets the time of all that the page hears from now on, in milliseconds since it was opened. */
function stampEvents(time: number) {
  Object.defineProperty(Event.prototype, 'timeStamp', { configurable: true, get: () => time })
}

const isRinging = (app: App) => app.main(() => tallyfinTest?.alarmSound.isLooping)

test('an alarm rings, is snoozed, rings again after five minutes and is dismissed by the keyboard', async () => {
  const app = await App.start(new Evening('19:24').options)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await main.evaluate(armAlarm, 'Liverpool', 15)
  const ringing = await app.page('alarm')
  await expect.poll(() => ringing.text('h1')).toBe('Crystal Palace v Liverpool')
  expect(await isRinging(app)).toBe(true)
  await ringing.click('button', 'Snooze 5 min')
  await expect.poll(() => isOpen(app)).toBe(false)
  expect(await isRinging(app)).toBe(false)

  // The computer slept through the five minutes.
  await app.main(({ powerMonitor }) => {
    const now = Date.now
    Date.now = () => now() + 300_000
    powerMonitor.emit('resume')
  })
  const again = await app.page('alarm')
  await expect.poll(() => again.text('h1')).toBe('Crystal Palace v Liverpool')
  expect(await isRinging(app)).toBe(true)
  // As if typed for another program, from which the alarm has just taken the focus.
  await again.evaluate(stampEvents, 0)
  for (const key of ['o', 'k', 'Enter']) await again.press(key)
  expect(await isRinging(app)).toBe(true)
  await again.evaluate(stampEvents, 1000)
  await again.press('Enter')
  await expect.poll(() => isOpen(app)).toBe(false)
  expect(await isRinging(app)).toBe(false)
})
