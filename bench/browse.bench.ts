import { resolve } from 'node:path'
import { median, report } from './measure'
import { PageAtWork } from './PageAtWork'

const rounds = 20
const warmUp = 5
/** A page that is busy for longer keeps the wheel and the keys waiting. */
const longest = 50

const page = await PageAtWork.open(resolve('bench/page/mainWindow'))
const times: number[] = []
try {
  await page.call('openBrowse')
  for (let round = -warmUp; round < rounds; round += 1) {
    await page.call('typeFirstLetter')
    const time = await page.work('typeSecondLetter')
    if (round >= 0) times.push(time)
  }
} finally {
  await page.close()
}

const time = median(times)
report('The second letter of a search among 1,000 competitions', new Map([['found', time]]))
if (time >= longest) {
  console.error(`  That is ${longest} ms or more.`)
  process.exitCode = 1
}
