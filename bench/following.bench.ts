import { resolve } from 'node:path'
import { median, report } from './measure'
import { PageAtWork } from './PageAtWork'

const rounds = 20
const warmUp = 5
/** A page that is busy for longer keeps the wheel and the keys waiting. */
const longest = 50

const page = await PageAtWork.open(resolve('bench/page/mainWindow'))
const times: number[] = []
let opening = 0
try {
  opening = await page.work('openFollowing')
  for (let round = -warmUp; round < rounds; round += 1) {
    await page.call('scoreGoal')
    const time = await page.work('drawGoal')
    if (round >= 0) times.push(time)
  }
} finally {
  await page.close()
}

const time = median(times)
report(
  'The Following tab, with 250 follows and 2,000 known matches',
  new Map([
    ['a goal', time],
    ['all of it for the first time, while answers arrive', opening],
  ]),
)
if (time >= longest) {
  console.error(`  That is ${longest} ms or more.`)
  process.exitCode = 1
}
