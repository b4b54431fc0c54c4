import { resolve } from 'node:path'
import { median, report } from './measure'
import { PageAtWork } from './PageAtWork'

const rounds = 20
const warmUp = 5
/** A page that is busy for longer keeps the wheel and the keys waiting. */
const longest = 50

/** From what the person does to the laid-out answer. */
const steps = [
  {
    title: 'The second letter of a search among 1,000 competitions',
    before: 'typeFirstLetter',
    measured: 'typeSecondLetter',
  },
  {
    title: 'From a sport of 1,000 competitions to one of 400, and back',
    before: 'showWholeSport',
    measured: 'chooseOtherSport',
  },
]

const page = await PageAtWork.open(resolve('bench/page/mainWindow'))
try {
  await page.call('openBrowse')
  for (const { title, before, measured } of steps) {
    const times: number[] = []
    for (let round = -warmUp; round < rounds; round += 1) {
      await page.call(before)
      const time = await page.work(measured)
      if (round >= 0) times.push(time)
    }
    judge(title, median(times))
  }
} finally {
  await page.close()
}

function judge(title: string, time: number): void {
  report(title, new Map([['shown', time]]))
  if (time < longest) return
  console.error(`  That is ${longest} ms or more.`)
  process.exitCode = 1
}
