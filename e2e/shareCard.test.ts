import { expect, test } from 'vitest'
import type { Bridge } from '../src/shared/Bridge'
import { App } from './App'
import { Evening, follow } from './Evening'
import type { Page } from './Page'
import { paste } from './paste'

test('a match copied as an image is pasted as its card, in its full size', async () => {
  const evening = new Evening('19:40')
  const app = await App.start(evening.options)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  // Its window then comes out in other sizes, and what is captured of it as dense as the display.
  await app.main(({ screen }) => {
    screen.getPrimaryDisplay().scaleFactor = 1.5
  })
  expect(await copyCard(main, 'fb:m:353000005')).toBe(true)

  const picture = await paste(app.screen, 'image/png')
  // A PNG file tells its size first.
  expect([picture?.readUInt32BE(16), picture?.readUInt32BE(20)]).toEqual([2400, 1260])
})

function copyCard(page: Page, match: string): Promise<unknown> {
  return page.evaluate(
    (match) => (globalThis as unknown as { tallyfin: Bridge }).tallyfin.call('match.copyCardImage', [match]),
    match,
  )
}
