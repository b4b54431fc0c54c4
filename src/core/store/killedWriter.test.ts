/*
 * Kills a writing process at random moments and checks after each kill that the file still loads
 * as one whole document. Four folders are worked on at once and share one count of kills. Each has
 * one writer at a time, and the store that reads never saves.
 */
import { fork } from 'node:child_process'
import { once } from 'node:events'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { build } from 'vite'
import { expect, it } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { FollowsState } from '../follows/FollowsState'
import { JSONFileStore } from './JSONFileStore'

it('leaves the old document or the new one, whole, when the writing process is killed', async () => {
  const program = temporaryFolder()
  await build({
    configFile: false,
    logLevel: 'error',
    build: { ssr: join(import.meta.dirname, '../../testing/endlessWriter.ts'), outDir: program },
  })

  const folders = [temporaryFolder(), temporaryFolder(), temporaryFolder(), temporaryFolder()]
  // What a killed save leaves behind tells that one kill at least came in the middle of a save.
  const hitASave = () =>
    folders.flatMap((folder) => readdirSync(folder)).some((name) => name.includes('.tmp-'))
  let kills = 0

  const killAgainAndAgain = async (directory: string) => {
    const store = new JSONFileStore({ directory, fileName: 'follows.json', codec: FollowsState })
    // Thirty kills in all are the least. The loops go on until a temporary file shows that one
    // kill interrupted a save.
    while (kills < 30 || !hitASave()) {
      kills += 1
      const writer = fork(join(program, 'endlessWriter.js'), [directory])
      let reported = 0
      writer.on('message', (round) => {
        reported = Number(round)
      })
      // The first report has to come before the kill, or there might be no document to load.
      await once(writer, 'message')
      await delay(Math.random() * 20)
      writer.kill('SIGKILL')
      // The file is read only once its writer is gone.
      await once(writer, 'close')

      const { footballGeneration, teams } = store.load(0)!
      // A save may have finished without its report arriving, so the file can be ahead of
      // `reported`, but never behind.
      expect(footballGeneration).toBeGreaterThanOrEqual(reported)
      // In round 7 the name is "7 " a million times, so a mix of two rounds would show. Comparing
      // first keeps a failure from printing both texts.
      expect(teams[0]!.name === `${footballGeneration} `.repeat(1_000_000)).toBe(true)
    }
  }
  await Promise.all(folders.map(killAgainAndAgain))
})
