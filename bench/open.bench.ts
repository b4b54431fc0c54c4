/*
 * Starts a local service and two running copies of the app, one with few follows and one with
 * many, and times how long each takes to show a window. `countRead`, `open` and `close` go to
 * `main.run`, which executes them inside an app's main process, while the rest stays in this one.
 * `appOf` hands an app over only after it has read its follows and closed its main window. The
 * rounds then take the two apps in turn, opening and closing one window at a time. If the median
 * for many follows is more than `mostTimes` that for few, the exit code becomes 1.
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { MainProcess, type Runtime } from '../e2e/MainProcess'
import { startDisplay } from '../scripts/display.mjs'
import { LocalService } from '../service/LocalService'
import { squadOf } from '../service/season/squads'
import { World } from '../service/season/World'
import { FollowedCompetition } from '../src/core/follows/FollowedCompetition'
import { FollowedEvent } from '../src/core/follows/FollowedEvent'
import { FollowedPlayer } from '../src/core/follows/FollowedPlayer'
import { FollowedTeam } from '../src/core/follows/FollowedTeam'
import { FollowsState } from '../src/core/follows/FollowsState'
import { AlertKind } from '../src/core/model/AlertKind'
import { eventRows } from '../src/core/model/Event'
import { median, report } from './measure'

// From a click in the tray to the first words, for a person with few follows and for one with many.

const rounds = 9
/**
 * Months count from zero here, so 9 is October: 17 October 2026, 18:50 UTC.
 */
const evening = Date.UTC(2026, 9, 17, 18, 50)
/** Many follows may make it take so many times as long. */
const mostTimes = 2

// A failed build throws here, before a service, a display or an app has been started.
execFileSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
const service = await LocalService.start({ at: evening })
const { data } = (await (await fetch(`${service.url}/v1/live`)).json()) as { data: unknown }
const live = eventRows.decode(data)
const world = new World()
const clubs = [...world.teams.values()].filter(({ sport }) => sport === 'football')
const display = await startDisplay()

/** The app of somebody who follows so much, once the service has been asked about all of it. */
async function appOf(teams: number, competitions: number, players: number, matches: number) {
  // `slice` gives fewer entries without complaint when the world holds fewer. The wait further
  // down counts against the requested numbers, so it would then never end.
  const follows = FollowsState.make({
    teams: clubs
      .slice(0, teams)
      .map(({ id, name, sport }) =>
        FollowedTeam.make({ id, name, sport, alertKinds: AlertKind.defaults(sport) }),
      ),
    competitions: world.competitions
      .slice(0, competitions)
      .map(({ id, name, sport }) => FollowedCompetition.make({ id, name, sport })),
    players: clubs.slice(0, players).map((club) => {
      // One player for each club, the first of its squad. Both slices begin at the first club, so
      // with fewer players than teams each followed player belongs to a followed team.
      const { id, name, sport } = squadOf(club)[0]!
      const team = { teamIds: [club.id], teamNames: [club.name] }
      return FollowedPlayer.make({ id, name, sport, ...team, alertKinds: AlertKind.playerDefaults(sport) })
    }),
    events: live.slice(0, matches).map(FollowedEvent.from),
  })
  // Each app has a folder of its own, so the two never share follows or settings.
  const folder = mkdtempSync(join(tmpdir(), 'tallyfin-'))
  writeFileSync(join(folder, 'follows.json'), JSON.stringify(FollowsState.encode(follows)))
  writeFileSync(join(folder, 'settings.json'), '{ "onboardingCompletedAt": "2026-01-01T00:00:00Z" }')
  const app = spawn(process.execPath, [resolve('.'), `--user-data-dir=${folder}`], {
    env: {
      ...process.env,
      DISPLAY: display.address,
      TALLYFIN_SERVER_BASE_URL: service.url,
      XDG_CONFIG_HOME: folder,
      XDG_DATA_HOME: folder,
    },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    serialization: 'advanced',
  })
  // Listens from the start, because `once` would miss an exit that came before `stop` was called.
  const ended = once(app, 'exit')
  const main = new MainProcess(app)
  // The matches are left out of the sum, since `countRead` counts only teams, competitions and
  // players: it waits for 3 + 1 + 1 = 5, or for 150 + 40 + 30 = 220.
  while ((await main.run(countRead)) < teams + competitions + players) await pass(200)
  await main.run(close, 'app')
  const stop = async () => {
    // `kill` only sends a signal. The folder goes after the exit, when the app can no longer write
    // into it.
    app.kill()
    await ended
    rmSync(folder, { recursive: true })
  }
  return { main, stop }
}

// These run in the main process.

/** How many follows it has the details of, once the first tick has ended. */
async function countRead({ webContents }: Runtime): Promise<number> {
  const page = webContents.getAllWebContents().find((one) => one.getURL().includes('view=app'))
  // The page answers 0 while it knows no match, however many details it has, and the count of
  // details after that. Without a page the result is undefined, which becomes 0, so the caller
  // simply asks again.
  const count: number | undefined =
    await page?.executeJavaScript(`tallyfin.snapshot('now').then(({ text }) => {
    const { teamDetails, competitionDetails, playerDetails, knownEvents } = JSON.parse(text).state
    const read = { ...teamDetails, ...competitionDetails, ...playerDetails }
    return Object.keys(knownEvents).length && Object.keys(read).length
  })`)
  return count ?? 0
}

/** Milliseconds from the click that opens a window until its page is drawn with the first heading of a list. */
async function open({ webContents, person }: Runtime, view: string): Promise<number> {
  // Wall-clock time, because the end is measured in the page's process: `performance.now()` counts
  // from a different origin in each process, but `timeOrigin` plus `now()` is comparable with
  // this.
  const begun = Date.now()
  if (view === 'app') person.choose('Open Tallyfin')
  else person.clickTray()
  for (;;) {
    const page = webContents.getAllWebContents().find((one) => one.getURL().includes(`view=${view}`))
    if (!page) {
      // The global timer, not the imported `pass`, which belongs to the process of the bench.
      await new Promise((resolve) => setTimeout(resolve, 5))
      continue
    }
    // Looks once at the start for a heading that is already there, then after each change of the
    // document. The time is taken in the animation frame that follows the find.
    const drawn: number = await page.executeJavaScript(`new Promise((drawn) => {
      const watch = new MutationObserver(look)
      watch.observe(document, { subtree: true, childList: true })
      look()
      function look() {
        if (!document.querySelector('h2')) return
        watch.disconnect()
        requestAnimationFrame(() => drawn(performance.timeOrigin + performance.now()))
      }
    })`)
    return drawn - begun
  }
}

async function close({ BrowserWindow }: Runtime, view: string): Promise<void> {
  // A window of this view must be open. Without one nothing resolves the promise below, and the
  // call waits for good.
  const window = BrowserWindow.getAllWindows().find((one) =>
    one.webContents.getURL().includes(`view=${view}`),
  )
  // Listens before closing, so that the event cannot come too early.
  const closed = new Promise<void>((resolve) => window?.once('closed', () => resolve()))
  window?.close()
  await closed
}

/**
 * The order counts: the first entry is later read as `few` and the second as `many`.
 */
const apps = new Map([
  ['6 follows', await appOf(3, 1, 1, 1)],
  ['250 follows', await appOf(150, 40, 30, 30)],
])
const windows = { app: 'the main window', flyout: 'the quick look' }
for (const [view, name] of Object.entries(windows)) {
  const times = new Map(Array.from(apps.keys(), (person) => [person, [] as number[]]))
  // The first round fills the caches.
  for (let round = 0; round <= rounds; round++) {
    for (const [person, { main }] of apps) {
      // The time is worked out inside the app, so the way of the answer back to this process does
      // not count.
      const time = await main.run(open, view)
      if (round > 0) times.get(person)!.push(time)
      await main.run(close, view)
    }
  }
  const medians = new Map(Array.from(times, ([person, taken]) => [person, median(taken)]))
  report(`From a click in the tray to the words of ${name}`, medians)
  // With a median of 100 ms for few follows, 200 ms for many still passes and 201 ms does not.
  const [few = 0, many = 0] = medians.values()
  if (many > mostTimes * few) {
    console.error(`  That is more than ${mostTimes} times as long.`)
    process.exitCode = 1
  }
}
// The apps end first, since they use the display and the service until then.
for (const { stop } of apps.values()) await stop()
await display.stop()
await service.stop()
