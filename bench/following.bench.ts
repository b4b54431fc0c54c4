/*
 * Measures the Following tab: its opening is timed once, before any goal, then the median goal,
 * which alone is judged against the limit.
 */
import { judge, medianWork, withMainWindow } from './mainWindow'
import { report } from './measure'

await withMainWindow(async (page) => {
  const opening = await page.work('openFollowing')
  const time = await medianWork(page, 'scoreGoal', 'drawGoal')
  report(
    'The Following tab, with 250 follows and 2,000 known matches',
    new Map([
      ['a goal', time],
      ['all of it for the first time, while answers arrive', opening],
    ]),
  )
  judge(time)
})
