/*
 * Runs the whole app against a staged evening of football and works its tray menu as a person
 * would. The first test moves the evening on by steps and compares two outputs after them: what
 * the tray shows, and which goals were notified. The second closes the only page, reopens one from
 * the tray, quits, and reads the stored files once the process has ended. The order of steps
 * matters throughout, since each expectation rests on the choices made before it.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { App } from './App'
import { Evening, follow, notifications } from './Evening'

test('the tray shows the score, and its menu and a muted match keep notifications away', async () => {
  const evening = new Evening('19:30')
  const app = await App.start(evening.options)
  const choose = (...labels: string[]) =>
    app.main(({ person }, ...labels) => person.choose(...labels), ...labels)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await follow(main, 'Napoli', 'fb:tm:492')
  await expect.poll(() => app.shown()).toContain("Tray icon: Tallyfin | CPA 0–0 LIV 3'\n  CPA 0–0 LIV 3'")

  await choose('Pause alerts', 'Until tomorrow')
  await expect.poll(() => app.shown()).toContain('(x) Until tomorrow')
  // The 0–1 falls while alerts are paused. The tray still has to follow it, and the list of goals
  // further down has to lack it.
  await evening.goOn('19:50', app)
  await expect.poll(() => app.shown()).toContain('CPA 0–1 LIV')
  await choose('Pause alerts', 'Off')
  await evening.goOn('20:02', app)
  // The comparisons with this list are exact, so they also prove silence: after the pause only the
  // 1–1 is in it, not the 0–1 from before.
  const goals = async () => (await notifications(app)).filter((line) => line.includes('GOAL'))
  await expect.poll(goals).toEqual([expect.stringContaining('Crystal Palace 1–1 Liverpool')])

  await app.main(({ person }) => person.clickNotification('1–1', 'Mute match'))
  // The 2–1 of the muted match reaches the tray but not the notifications. The goal for Napoli
  // then shows that other matches are still told.
  await evening.goOn('20:35', app)
  await expect.poll(() => app.shown()).toContain('CPA 2–1 LIV')
  await evening.goOn('20:45', app)
  await expect.poll(goals).toEqual([expect.stringContaining('Modena Alliance 0–1 Napoli')])

  await choose('Hide scores')
  await expect.poll(() => app.shown()).toContain('Tray icon: Tallyfin | Scores hidden\n  Scores hidden')
})

test('the program lives on in the tray, and quits from there with whole files', async () => {
  const app = await App.start()
  const choose = (label: string) => app.main(({ person }, label) => person.choose(label), label)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await main.closeByMouse()
  await expect
    .poll(() => app.main(({ webContents }, id) => webContents.fromId(id) === undefined, main.id))
    .toBe(true)
  expect(await notifications(app)).toContainEqual(expect.stringMatching(/^Tallyfin is still running/))
  await choose('Settings')
  const settings = await app.page('app')
  await expect.poll(() => settings.text('h1')).toBe('Settings')

  await choose('Hide scores')
  await choose('Quit Tallyfin')
  expect(await app.ended).toBe(0)
  // Takes in every name that contains `.json`, so a leftover such as `x.json.tmp` would be parsed
  // too, and a half-written one would make the test fail.
  const files = readdirSync(app.data).filter((name) => name.includes('.json'))
  const stored = files.map((name) => [name, JSON.parse(readFileSync(join(app.data, name), 'utf8'))])
  expect(Object.fromEntries(stored)).toMatchObject({
    'follows.json': { teams: [{ name: 'Liverpool' }] },
    'settings.json': { spoilerMode: true },
    'windows.json': { trayNoticeShown: true },
  })
})
