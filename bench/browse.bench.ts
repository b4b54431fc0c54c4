/*
 * Times two steps by the page's own work: the page is opened once, then each step runs after its
 * unmeasured preparation, and its median is printed and judged before the next begins.
 */
import { judge, medianWork, withMainWindow } from './mainWindow'
import { report } from './measure'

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

await withMainWindow(async (page) => {
  await page.call('openBrowse')
  for (const { title, before, measured } of steps) {
    const time = await medianWork(page, before, measured)
    report(title, new Map([['shown', time]]))
    judge(time)
  }
})
