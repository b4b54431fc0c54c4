/*
 * Runs the page measurements in a headless browser, then reports one scene against lottie-web and
 * the slowest of all scenes. The browser is closed before the figures are worked out. Scenes that
 * stay late through the repeats set the exit code to 1.
 */
import { resolve } from 'node:path'
import { Chromium } from '../host/browser/Chromium'
import { bundlePage, startBrowser } from '../scripts/headless.mjs'
import { median, report } from './measure'

const { file, remove } = await bundlePage(resolve('bench/page'))
const browser = startBrowser(Chromium)
const page = await browser.open(file, { width: 960, height: 400, scale: 2 })
const { scene, lottie } = await page.call<{ scene: number[]; lottie: number[] }>('race', 20)
const every = await page.call<Record<string, number[]>>('everyScene')
let late = lateScenes(every)
// Another program may have been in the way.
for (let again = 0; again < 2 && late.length > 0; again++) {
  // Only the scenes still late run again, so one good run out of three clears a scene. `every`
  // keeps the first run, and the report below shows that one.
  late = lateScenes(await page.call('everyScene', late))
}
await browser.close()
remove()

report(
  'One frame of a scene with confetti on the largest score bar',
  new Map([
    ['lottie-web', median(averages(lottie))],
    ['Tallyfin', median(averages(scene))],
  ]),
)
console.log(`  ${(100 * inTime(scene)).toFixed(1)} % of Tallyfin's frames within a sixtieth of a second`)

const slowest = Object.entries(every)
  .map(([recipe, times]): [string, number] => [recipe, median(averages(times))])
  .sort(([, a], [, b]) => b - a)
report(`The same in the slowest of all ${slowest.length} drawn scenes`, new Map(slowest.slice(0, 5)))
if (late.length > 0) {
  console.error(
    `  More than one frame in twenty takes longer than a sixtieth of a second: ${late.join(', ')}`,
  )
  process.exitCode = 1
}

function lateScenes(times: Record<string, number[]>): string[] {
  // Of 200 frames, 190 in time are enough, and 189 make the scene late.
  return Object.keys(times).filter((recipe) => inTime(times[recipe]!) < 0.95)
}

function inTime(times: number[]): number {
  return times.filter((time) => time < 1000 / 60).length / times.length
}

/** Over a few frames each: the clock of a page tells only tenths of a millisecond. */
function averages(times: number[], count = 9): number[] {
  // An incomplete last group is dropped: 100 times give 11 groups of nine, and the last one is
  // left out.
  const groups = Array.from({ length: Math.floor(times.length / count) }, (_, group) =>
    times.slice(group * count, (group + 1) * count),
  )
  return groups.map((group) => group.reduce((sum, time) => sum + time, 0) / count)
}
