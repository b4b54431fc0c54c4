import { randomUUID } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { net } from 'electron'
import { discordPipePaths } from '../../core/integrations/discordPipePaths'
import { TaskSleeper } from '../../core/sync/TaskSleeper'
import { SECOND } from '../../core/time/iso'
import type { EnvironmentSeams } from '../environment/EnvironmentSeams'
import type { AppPaths } from '../paths'
import { FileArtworkDiskCache } from '../system/artwork/FileArtworkDiskCache'
import { PipeDiscordSocket } from '../system/PipeDiscordSocket'
import { powerSourceOf } from '../system/power/PowerSource'

/** What the core has of the computer itself, in which no other part of the program has a hand. */
export function computerSeams(paths: AppPaths, log: (line: string) => void) {
  const { platform, env, pid } = process
  const aliases = paths.resource('aliases.json')
  return {
    dataFolder: paths.data,
    // The runtime keeps the cookies of any other request, and sends them with the anonymous usage data, too.
    fetch: (url, options) => net.fetch(url, { ...options, credentials: 'omit' }),
    artworkCache: new FileArtworkDiskCache(join(paths.cache, 'artwork'), undefined, log),

    now: () => Date.now(),
    schedule(seconds, run) {
      const timer = setTimeout(run, Math.max(0, seconds) * SECOND)
      return () => clearTimeout(timer)
    },
    sleeper: new TaskSleeper(),

    platform,
    power: powerSourceOf(platform),
    discordSocket: () => new PipeDiscordSocket(),
    discordPipePaths: discordPipePaths(platform, env),
    pid,

    ...(existsSync(aliases) && { bundledAliases: readFileSync(aliases, 'utf8') }),
    newId: randomUUID,
    log,
  } satisfies Partial<EnvironmentSeams>
}
