/*
 * Follows one match through an evening and checks the notifications on show after each step,
 * across a kill and a new start. The evening is the shared source: moving it on brings new events,
 * with or without a running app. Lists are compared whole, so an event told twice fails as surely
 * as one left out.
 */
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App } from './App'
import { Evening, follow, notifications } from './Evening'

test('a followed match is told of once, also after the program was killed, and a click opens it', async () => {
  const data = temporaryFolder()
  const evening = new Evening('19:24')
  const killed = await App.start({ ...evening.options, data })
  let main = await killed.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await evening.goOn('19:30', killed)
  const start = '⚽ Kick-off — Crystal Palace vs Liverpool | Football | Premier League'
  await expect.poll(() => notifications(killed)).toEqual([start])
  await killed.main(({ person }) => person.clickNotification('Kick-off'))
  await expect.poll(() => main.text('h1')).toMatch(/Match|Liverpool/)

  await evening.goOn('19:50', killed)
  // Only the goal is listed now; the clicked kick-off is no longer among the notifications.
  const first = "⚽ GOAL — Crystal Palace 0–1 Liverpool | Football | Callum Radley 18'"
  await expect.poll(() => notifications(killed)).toEqual([first])
  // SIGKILL leaves the program no time to save anything, so what it has told must already be on
  // disk. The call gets no answer, hence the empty catch.
  await killed.main(() => void process.kill(process.pid, 'SIGKILL')).catch(() => {})
  await killed.ended

  // Nothing is running now, so the goal at 35 minutes falls into the gap between the two starts.
  await evening.goOn('20:02')
  const app = await App.start({ ...evening.options, data, args: ['--hidden'] })
  const equaliser = "⚽ GOAL — Crystal Palace 1–1 Liverpool | Football | George Eastwood (pen) 35'"
  // The goal at 18 minutes was told before the kill and must not come again.
  await expect.poll(() => notifications(app)).toEqual([equaliser])
  await evening.goOn('20:35', app)
  const lead = "⚽ GOAL — Crystal Palace 2–1 Liverpool | Football | Callum Yardley 48'"
  await expect.poll(() => notifications(app)).toEqual([equaliser, lead])

  // It began without a window: the click makes one.
  const views = await app.main(({ webContents }) =>
    webContents.getAllWebContents().map((page) => page.getURL()),
  )
  expect(views).not.toContainEqual(expect.stringContaining('view=app'))
  await app.main(({ person }) => person.clickNotification('2–1'))
  main = await app.page('app')
  await expect.poll(() => main.text('h1')).toMatch(/Match|Liverpool/)
})
