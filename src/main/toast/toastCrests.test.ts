/*
 * Checks how an alert's crest travels from the followed side's badge path, through the artwork
 * loader, to a PNG in the cache folder. A hand-made environment stands behind toastCrests, and its
 * loader answers from a plain object of images. The tests compare the returned file path with two
 * records, the paths that were loaded and the lines that were logged. The choice of side is
 * checked apart from that, on crestArtworkPath, with no files or timers.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { FollowsState } from '../../core/follows/FollowsState'
import { match, side } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { type CrestFacts, crestArtworkPath, crestTimeoutMs, toastCrests } from './toastCrests'

const png = readFileSync('resources/icons/badge-live.png')
const badge = '/v1/img/team/fb:tm:1'
const home = { ...side('fb:tm:1', 'Northgate'), artwork: { badge } }
const game = match('football', 'live', { home })
const goal = ComposedAlert.make({
  identifier: 'a',
  title: 'Goal',
  body: '',
  eventId: game.id,
  timeSensitive: false,
})
const follows = (...ids: string[]) => ({ teams: ids.map((id) => ({ id })), players: [] }) as never

type Image = { data: Uint8Array; contentType: string }

/** A program that follows the home side, over a service with these images. */
function program(images: Record<string, Image | Promise<Image> | Error>) {
  const cache = temporaryFolder()
  const log: string[] = []
  // Filled before the image is looked up, so a load that fails or never ends is counted too. Its
  // length tells a cached crest from one fetched again.
  const loaded: string[] = []
  const environment = {
    state: { liveEvents: [], knownEvents: { [game.id]: game }, artworkKinds: ['teams'] },
    followStore: { state: FollowsState.make(follows('fb:tm:1')) },
    settingsStore: { settings: { showArtwork: true } },
    artworkLoader: {
      image: async (path: string) => {
        loaded.push(path)
        // Read at call time, so a test may add an image after the program is made. A promise
        // stored here holds the load open until it resolves.
        const image = images[path]
        // Thrown in an async function, this becomes a rejection, which crestFetcher catches and
        // logs.
        if (image instanceof Error) throw image
        return image
      },
    },
  }
  const fetch = toastCrests(environment as never, cache, (line) => log.push(line))
  return { fetch, folder: join(cache, 'toast-crests'), images, log, loaded }
}

it('lays the crest down once, by its real type, where the next alert finds it', async () => {
  // The service calls these PNG bytes WebP. The file must still end in .png and hold the same
  // bytes.
  const { fetch, folder, loaded } = program({ [badge]: { data: png, contentType: 'image/webp' } })
  const file = (await fetch(goal))!
  expect([dirname(file), readFileSync(file).equals(png)]).toEqual([folder, true])
  expect(basename(file)).toMatch(/^[0-9a-f]{32}\.png$/)
  expect(await fetch(goal)).toBe(file)
  expect(loaded).toEqual([badge])
  // An emptied file does not count as a crest: the next alert loads it again, under the same name
  // and with nothing else left in the folder.
  writeFileSync(file, '')
  expect(await fetch(goal)).toBe(file)
  expect([loaded.length, readdirSync(folder)]).toEqual([2, [basename(file)]])
})

it('hands the crest to the alerts of one moment in their order', async () => {
  const { fetch, loaded } = program({ [badge]: { data: png, contentType: 'image/png' } })
  const order: number[] = []
  const numbers = Array.from({ length: 20 }, (_, number) => number)
  // Twenty alerts ask before the first load has ended. They must share that one load, and their
  // promises must resolve in the order of the calls.
  await Promise.all(numbers.map((number) => fetch(goal)!.then(() => order.push(number))))
  expect([order, loaded]).toEqual([numbers, [badge]])
})

it('goes without a crest that can not be drawn, loaded or written, and says why', async () => {
  const drawing = {
    data: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>'),
    contentType: 'image/svg+xml',
  }
  const vector = program({ [badge]: drawing })
  expect(await vector.fetch(goal)).toBeUndefined()
  expect(vector.log).toEqual([
    `The crest ${badge} is image/svg+xml, which a toast cannot draw; the toast has none`,
  ])
  const broken = program({ [badge]: new Error('no route') })
  expect(await broken.fetch(goal)).toBeUndefined()
  expect(broken.log).toEqual([`The crest ${badge} could not be fetched: Error: no route`])
  const full = program({ [badge]: { data: png, contentType: 'image/png' } })
  mkdirSync(dirname(full.folder), { recursive: true })
  // A plain file where the folder belongs makes its creation fail with EEXIST. The alert then gets
  // undefined instead of an error.
  writeFileSync(full.folder, 'a file in its place')
  expect(await full.fetch(goal)).toBeUndefined()
  expect(full.log[0]).toContain('EEXIST')
})

it('lets an alert wait for a second, and has the crest for the next one', async () => {
  // Only setTimeout is faked, so promises and file work go on as usual while the crest's time
  // limit waits for the test.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { fetch, images } = program({})
  let arrive = (_: Image) => {}
  // The executor runs at once, so arrive is already the real resolver when the first fetch starts.
  images[badge] = new Promise((resolve) => (arrive = resolve))
  const first = fetch(goal)
  vi.advanceTimersByTime(crestTimeoutMs)
  expect(await first).toBeUndefined()
  // This fetch has a time limit of its own, which the test never lets run out, so only the file
  // can settle it.
  const second = fetch(goal)
  arrive({ data: png, contentType: 'image/png' })
  expect(await second).toMatch(/\.png$/)
})

it('shows the crest of the side that the person follows, and of no other', () => {
  const facts = (
    fields: Partial<{ follows: string[]; kinds: string[]; badge: string }> = {},
  ): CrestFacts => ({
    event: (id) =>
      id === game.id ? { ...game, home: { ...home, artwork: { badge: fields.badge ?? badge } } } : undefined,
    // An empty list stays empty here, since ?? replaces only null and undefined. The case of
    // following nobody relies on this.
    follows: () => follows(...(fields.follows ?? ['fb:tm:1'])),
    kinds: () => new Set((fields.kinds ?? ['teams']) as never[]),
  })
  expect(crestArtworkPath(goal, facts())).toBe(badge)
  // Each row departs from the working default in one way: no event, an unknown event, follows that
  // single out no side with a badge, artwork switched off, or a badge address outside the service.
  const none = [
    [{ ...goal, eventId: undefined }, facts()],
    [{ ...goal, eventId: 'fb:m:9' }, facts()],
    [goal, facts({ follows: [] })],
    [goal, facts({ follows: ['fb:tm:1', 'fb:tm:2'] })],
    [goal, facts({ follows: ['fb:tm:2'] })],
    [goal, facts({ kinds: [] })],
    [goal, facts({ badge: 'https://elsewhere.example/1.png' })],
  ] as const
  expect(none.map(([alert, known]) => crestArtworkPath(alert, known))).toEqual(none.map(() => undefined))
})
