// Prints everything that Tallyfin tells somebody in a week of the local service's season: notifications, reminders and
// summaries, with their sounds where it isn't the system's own, when the score bar comes up, and each scene.
//
//   npm run diary -- liverpool "formula 1" "england cricket"     whom they follow, as people type it
//   npm run diary -- liverpool --days 14 --away "fri 12:00 mon 8:00"    closes the laptop meanwhile
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { ensurePackages } from './packages.mjs'
import { root } from './setup.mjs'

const usage = 'Usage: npm run diary -- <name> … [--days 7] [--away "fri 12:00 mon 8:00"]'
const weekdays = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat']

const life = readOptions()
await ensurePackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport(join(root, 'src/testing/Diary.ts'), { logLevel: 'silent' })
if (!(await module.keepDiary(life, console.log))) process.exitCode = 1

function readOptions() {
  try {
    const options = { days: { type: 'string', default: '7' }, away: { type: 'string' } }
    const { values, positionals } = parseArgs({ options, allowPositionals: true })
    const days = Number(values.days)
    const away = values.away && weekTimes(values.away)
    if (positionals.length > 0 && days > 0 && away !== null) return { names: positionals, days, away }
  } catch {
    // An option that there isn't.
  }
  console.error(usage)
  return process.exit(1)
}

/** "fri 12:00 mon 8:00", each as its weekday and the minutes of that day. */
function weekTimes(text) {
  const times = [...text.toLowerCase().matchAll(/([a-z]{3})[a-z]* (\d\d?):(\d\d)/g)].map(
    ([, day, hour, minute]) => [weekdays.indexOf(day), Number(hour) * 60 + Number(minute)],
  )
  return times.length === 2 && times.every(([day]) => day >= 0) ? times : null
}
