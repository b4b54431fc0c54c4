import { expect, test } from 'vitest'
import { App } from './App'

test('what goes wrong in a page comes to light', async () => {
  const app = await App.start()
  const main = await app.page('app')
  await main.evaluate(() => {
    console.error('said so')
    setTimeout(() => {
      throw new Error('thrown')
    })
    void Promise.reject(new Error('rejected'))
  })
  await expect.poll(() => app.pageErrors.length).toBe(3)
  const errors = app.pageErrors.splice(0).join('\n')
  for (const words of ['said so', 'thrown', 'rejected']) expect(errors).toContain(words)
})

test('the program goes on when nobody reads its output any longer', async () => {
  const app = await App.start()
  await app.page('app')
  app.closeOutput()
  // The first line fails once the pipe has told so; the second would tell of that failure, and so on.
  for (const line of ['one', 'two']) {
    await app.main(async (_, words) => {
      console.log(words)
      await new Promise((done) => setImmediate(done))
    }, line)
  }
  expect(app.log().join('\n')).not.toContain('Uncaught exception')
  await app.stop()
})
