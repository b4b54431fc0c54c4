/*
 * Plays moments of a match and checks what can be seen of them. One test scripts a goal, moves the
 * evening on by a minute at a time and watches the scene's page and the bar's page side by side.
 * The other opens the gallery in a further window and drives the object that this page puts on its
 * window: it shows a record, joins pictures, plays and compares frames. Functions given to
 * evaluate and main run in the page or the main process, so what they need from the test goes in
 * as an argument.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../src/renderer/src/gallery/previewPresentation'
import { BarScene } from '../src/shared/BarScene'
import type { Bridge } from '../src/shared/Bridge'
import { App } from './App'
import { Evening, follow } from './Evening'

/** What the gallery's page offers to programs that look at scenes. */
interface SceneReview {
  show(record: unknown, at: number, height: number): Promise<{ ported: boolean }>
  compose(picture: unknown): Promise<string>
  frameStats(reference: string, own: string): Promise<Record<string, unknown>>
  play(): Promise<number[]>
}

test('a goal plays over the score bar until it is taken back, and the bar is there again afterwards', async () => {
  const evening = new Evening('19:40')
  const app = await App.start(evening.options)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await main.evaluate(() =>
    (globalThis as unknown as { tallyfin: Bridge }).tallyfin.call('bar.setShows', ['always']),
  )
  const bar = await app.page('bar')
  await expect.poll(() => bar.text('button')).toContain('LIV')
  const scene = await app.page('scene')
  const phase = () => scene.evaluate(() => document.querySelector<HTMLElement>('[data-scene]')?.dataset.scene)
  // The page for scenes is there before anything plays, without a data-scene element in it.
  expect(await phase()).toBeUndefined()

  // Keeps the scripted match, so that the change below meets the same one.
  const match = app.service.script({ score: 'home' })
  await evening.goOn('19:41', app)
  await expect.poll(phase).toBe('open')
  expect(await scene.text('[data-kind=goal]')).toContain('GOAL')
  await app.picture('goal')

  // Taking the goal back means a score of 0:0 and no incident left that tells of it.
  app.service.script({ match, change: { score: { home: 0, away: 0 }, incidents: [] } })
  await evening.goOn('19:42', app)
  await expect.poll(() => scene.text('[data-kind=correction]')).toContain('CORRECTION')
  await expect.poll(() => bar.text('button')).toMatch(/0\s+LIV\s+0/)
  await expect.poll(phase).toBeUndefined()
})

test('a program looks at scenes in the gallery', async () => {
  const app = await App.start()
  // It would come over the gallery, whose page then draws nothing more.
  await (await app.page('app')).window()
  // The new window takes over the address of the first one and swaps the query, so the test
  // needn't know where the app's pages are loaded from.
  await app.main(({ BrowserWindow }) => {
    const url = new URL(BrowserWindow.getAllWindows()[0]!.webContents.getURL())
    url.search = '?view=gallery&scene=football.goal.v1&offset=0.5&live=1'
    return new BrowserWindow({ width: 560, height: 200 }).loadURL(url.href)
  })
  const gallery = await app.page('gallery')
  await expect.poll(() => gallery.text('main')).toContain('football.goal.v1 · full · 0.5 s of 2.7 s')

  const record = BarScene.wire(previewPresentation({ recipeId: 'football.shootout_scored.v1' })!)
  const shown = await gallery.evaluate(
    (record) =>
      (window as unknown as { tallyfinSceneReview: SceneReview }).tallyfinSceneReview.show(record, 0.4, 86),
    record,
  )
  expect(shown).toEqual({ ported: false })
  expect(await gallery.text('main')).toContain('SHOOT-OUT SCORED')
  expect(await gallery.text('main')).toContain('0.4 s of 1.5 s · not ported yet: the neutral scene stands in')

  const looked = await gallery.evaluate(async () => {
    const { tallyfinSceneReview: review } = window as unknown as { tallyfinSceneReview: SceneReview }
    const piece = (colour: string, width: number) =>
      review.compose({ width, height: 2, background: colour, pieces: [] })
    const [red, black] = [await piece('#ff0000', 2), await piece('#000000', 3)]
    // Four columns: red fills the first two, and one pixel of black is stretched over the other
    // two.
    const both = await review.compose({
      width: 4,
      height: 2,
      pieces: [
        { png: red, x: 0, y: 0 },
        { png: black, source: { x: 0, y: 0, width: 1, height: 1 }, x: 2, y: 0, width: 2, height: 2 },
      ],
    })
    const frames = await review.play()
    return {
      apart: await review.frameStats(red, black),
      half: await review.frameStats(both, await piece('#ff0000', 9)),
      broken: await review.frameStats('', red).catch((error) => error.message),
      playedMs: frames.reduce((sum, each) => sum + each, 0),
    }
  })
  // The mean runs over the three colour channels: red against black differs by 255 in one of them,
  // and 255 / 3 = 85. Where two of four columns are red already, half of that is left, 42.5.
  expect(looked).toMatchObject({
    apart: { meanDifference: 85, referenceFlat: true, windowsFlat: true },
    half: { meanDifference: 42.5, referenceFlat: false, windowsFlat: true },
    broken: 'a review picture did not load',
  })
  expect(looked.playedMs).toBeGreaterThanOrEqual(1800)
})
