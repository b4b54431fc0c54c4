import { resolve } from 'node:path'
import { Chromium } from '../host/browser/Chromium'
import { bundlePage, type HeadlessPage, startBrowser } from '../scripts/headless.mjs'
import { median } from './measure'

const rounds = 20
const warmUp = 5
/** A page that is busy for longer keeps the wheel and the keys waiting. */
const longest = 50

/** Measures in the page of `bench/page/mainWindow`, which is open only meanwhile. */
export async function withMainWindow(measure: (page: HeadlessPage) => Promise<void>): Promise<void> {
  const { file, remove } = await bundlePage(resolve('bench/page/mainWindow'))
  const browser = startBrowser(Chromium)
  try {
    await measure(await browser.open(file, { width: 1000, height: 800 }))
  } finally {
    await browser.close()
    remove()
  }
}

/** The milliseconds that a step takes the page, each time after another one that isn't measured. */
export async function medianWork(page: HeadlessPage, before: string, measured: string): Promise<number> {
  const times: number[] = []
  for (let round = -warmUp; round < rounds; round += 1) {
    await page.call(before)
    const time = await page.work(measured)
    if (round >= 0) times.push(time)
  }
  return median(times)
}

/** Fails the measurement where a step keeps the person waiting. */
export function judge(time: number): void {
  if (time < longest) return
  console.error(`  That is ${longest} ms or more.`)
  process.exitCode = 1
}
