/*
 * Checks both ways a person's follows reach someone else: as an exported file and as a share link.
 * The `someone` store is the sender. In the file tests its pack is decoded, previewed and applied
 * to a second store; in the link tests it becomes a URL that is parsed and previewed against
 * `knowledge`, a fake service that logs which ids it was asked for. The previews are plain data,
 * so most tests compare them whole. The last test covers only the wording.
 */
import { describe, expect, it } from 'vitest'
import { settled } from '../../testing/HandClock'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { FollowStore } from '../follows/FollowStore'
import { FollowsState } from '../follows/FollowsState'
import { DeepLink } from '../links/DeepLink'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import { ReminderRule } from '../model/ReminderRule'
import { ServerConfig } from '../networking/ServerConfig'
import type { AliasRow } from '../nicknames/AliasRow'
import { AppSettings } from '../settings/AppSettings'
import { JSONFileStore } from '../store/JSONFileStore'
import { FollowPack } from './FollowPack'
import { FollowPackImporter, type PackClient } from './FollowPackImporter'
import { PackCopy } from './PackCopy'
import type { PackLink } from './PackLink'
import { PackPreview } from './PackPreview'

/**
 * Months count from zero here, so this is 17 October 2026, 15:00 UTC, the export date expected in
 * the file below.
 */
const now = Date.UTC(2026, 9, 17, 15)
/**
 * The leads are out of order, with a duplicate and a negative one. After the trip through a file
 * they are expected as 15 and 30.
 */
const rule = ReminderRule.decodeOrThrow({
  leads: [30, 15, 30, -5],
  shortcut: { name: 'Lights', at: 'kickOff' },
})
/**
 * Each call asks for a folder of its own, so sender and friend in one test don't write to the same
 * follows.json.
 */
const emptyStore = () =>
  new FollowStore(
    new JSONFileStore({ directory: temporaryFolder(), fileName: 'follows.json', codec: FollowsState }),
    now,
  )

/**
 * The catalogue's copy of the competition. `someone` follows it as "NL", which lets a test tell
 * whose name wins.
 */
const league: CompetitionSummary = {
  id: 'nb:lg:7',
  sport: 'basketball',
  name: 'National League',
  type: 'league',
  capabilities: { live: true, events: true, standings: true, bracket: false, lineups: false, clips: false },
}

/** Follows of every kind that travels. */
function someone() {
  // Three of these five ids fit a file but not a link: `isLinkId` takes only `fb` and `es` teams
  // and competitions, which leaves out the tennis player, the basketball league and the football
  // player.
  const store = emptyStore()
  store.followTeam({ id: 'fb:tm:1', name: 'Northgate, Old Boys' }, 'football', undefined, [])
  store.followTeam({ id: 'at:pl:3', name: 'Ana Ruiz' }, 'tennis', undefined, [])
  store.followTeam({ id: 'es:tm:2', name: 'Quick Foxes' }, 'esports', 'cs-go', [])
  store.followCompetition({ ...league, name: 'NL' })
  store.followPlayer({ id: 'fb:pl:5', name: 'Ines', sport: 'football', teams: [] }, [])
  store.setReminder(rule, { kind: 'team', id: 'fb:tm:1' })
  return store
}

/** What the service and the tables know. Answers by id: a name, the football generation, or a failure. */
function knowledge(
  answers: Record<string, string | number> = {},
  aliases: AliasRow[] = [],
  wait = async (_: string) => {},
) {
  // Filled before the wait, in the order of asking, so a test can also prove that an id was never
  // asked for.
  const asked: string[] = []
  // A number does double duty: 2 gives the name "2" and says that the service is now at football
  // generation 2. A string leaves the generation at 1, and an id without an answer rejects like a
  // failed request.
  const answer = async (id: string) => {
    asked.push(id)
    await wait(id)
    const found = answers[id]
    if (found === undefined) throw new Error('offline')
    const named = { name: `${found}` }
    const generation = { football: typeof found === 'number' ? found : 1 }
    return { data: { team: named, competition: named }, generation }
  }
  // One function serves both lookups, as its reply holds the name under `team` and `competition`
  // alike.
  const client: PackClient = { team: answer, competition: answer }
  const preview = (link: PackLink, follows = FollowsState.make(), footballGeneration = 1) =>
    FollowPackImporter.previewLink(
      link,
      { version: '', rows: aliases },
      client,
      { footballGeneration, catalog: { basketball: [league] } },
      follows,
    )
  return { preview, asked }
}
/**
 * Generation 1 is the default here and in `readPackLink`, so links without a usable `g` can be
 * compared with the short form.
 */
const linkOf = (ids: string[], names: PackLink['names'] = {}, generation = 1): PackLink => ({
  ids,
  names,
  generation,
})

describe('a follows file', () => {
  it('exported by one person is followed by another', () => {
    const text = FollowPack.encoded(FollowPack.make(someone().state, now))
    expect(
      text.startsWith(
        '{\n  "exportedAt": "2026-10-17T15:00:00.000Z",\n  "follows": [\n    {\n      "id": "fb:tm:1",',
      ),
    ).toBe(true)
    // "Lights" is the shortcut in the sender's reminder rule. It must stay behind, although the
    // leads of the same rule travel.
    expect(text).not.toContain('Lights')

    // The friend already follows one of the five. The count line still tells all five, while
    // `addCount` leaves that one out and gives 4.
    const friend = emptyStore()
    friend.followTeam({ id: 'es:tm:2', name: 'Quick Foxes' }, 'esports', 'cs-go', [])
    const { pack, skipped } = FollowPack.decode(text)!
    const preview = FollowPackImporter.previewFile(pack, skipped, friend.state)
    expect(PackCopy.countLine(preview)).toBe('3 teams, 1 player and 1 competition')
    expect(PackPreview.addCount(preview, friend.state)).toBe(4)

    const settings = AppSettings.decodeOrThrow({})
    const told: number[] = []
    // Records the number of teams at each change. A single 3 shows that `apply` stores the whole
    // pack in one change; a change per follow would have left several numbers.
    friend.onChange(() => told.push(friend.teams.length))
    expect(FollowPackImporter.apply(preview, friend, settings, { basketball: [league] })).toEqual({
      added: 4,
      alreadyFollowed: 1,
      waiting: 0,
    })
    expect(told).toEqual([3])
    // The friend's own follow keeps its place, and the new ones come after it in the pack's order.
    expect(friend.teams.map(({ id }) => id)).toEqual(['es:tm:2', 'fb:tm:1', 'at:pl:3'])
    expect(friend.teams[1]).toMatchObject({
      reminder: { leads: [{ minutes: 15 }, { minutes: 30 }] },
      alertKinds: AppSettings.alertDefaults(settings, 'football'),
    })
    expect(friend.players[0]?.teamIds).toEqual([])
    // The sender's "NL" gives way to the name in the catalogue passed to `apply`.
    expect(friend.competitions[0]?.name).toBe('National League')
  })

  it('waits with its football follows where another data source is in use', () => {
    const friend = emptyStore()
    friend.switchFootballGeneration(2)
    // The pack is of generation 1 and the friend is at 2, so `fb:tm:1` and `fb:pl:5` can't be
    // followed by id. The other three ids don't depend on the football source.
    const pack = FollowPack.make(someone().state, now)
    const preview = FollowPackImporter.previewFile(pack, 0, friend.state)
    expect(preview.entries.map(({ id }) => id)).toEqual(['at:pl:3', 'es:tm:2', 'nb:lg:7'])
    expect(PackPreview.refollowLine(preview)).toBe(
      '2 football follows are from another data source. They will wait under "Needs re-follow".',
    )
    const result = FollowPackImporter.apply(preview, friend, AppSettings.decodeOrThrow({}), {})
    // The waiting follows are kept in the store with their former ids as `oldId`.
    expect([result.waiting, friend.unmatched.map(({ oldId }) => oldId)]).toEqual([2, ['fb:tm:1', 'fb:pl:5']])
  })

  it('is read as far as this version can', () => {
    const row = { kind: 'team', id: 'fb:tm:1', name: 'Northgate', sport: 'football' }
    const file = { version: 2, exportedAt: '2026-10-17T15:00:00Z', generation: { football: 0 } }
    const read = (follows: unknown, changes = {}) =>
      FollowPack.decode(JSON.stringify({ ...file, follows, ...changes }))
    // All six rows share one id. Three are read and three skipped, and the preview then shows the
    // id once, so repeats are merged there and not while decoding. The file's football generation
    // of 0 is taken as 1.
    const { pack, skipped } = read([
      { ...row, reminder: { leads: [15] } },
      row,
      { ...row, sport: 'padel' },
      { ...row, title: 3 },
      { ...row, name: 'x'.repeat(401) },
      { ...row, reminder: 3 },
    ])!
    expect([pack.follows.length, skipped, FollowPack.footballGeneration(pack)]).toEqual([3, 3, 1])
    expect(FollowPackImporter.previewFile(pack, skipped, FollowsState.make()).entries).toEqual([row])
    // `fb:tm:` and 35 digits make 41 characters, one more than a file's id may have. Cut to 40 it
    // is read, even with far more digits than the 12 that a link allows.
    const tooLong = `fb:tm:${'1'.repeat(35)}`
    const ids = [tooLong.slice(0, 40), tooLong, 'cu:tm:1', 'fb:m:1', 'fb:tm:', '1', 'fb:tm:1,2', 'fb:tm:é']
    const named = read(ids.map((id) => ({ ...row, id })))!
    expect([named.pack.follows.map(({ id }) => id), named.skipped]).toEqual([ids.slice(0, 1), 7])
    // A file gives at most 500 follows; the rest of the 600 count as skipped.
    expect(read(Array(600).fill(row))).toMatchObject({ skipped: 100 })
    // Here the file as a whole is refused, with `undefined` and not an exception: follows that are
    // no list, a fractional version, an unreadable date and broken JSON.
    expect([
      read({}),
      read([], { version: 1.5 }),
      read([], { exportedAt: 'today' }),
      FollowPack.decode('{'),
    ]).toEqual(Array(4).fill(undefined))
  })
})

describe('a share link', () => {
  it('exported, parsed and previewed names its follows from what is known here', async () => {
    const pack = FollowPack.make(someone().state, now)
    const service = ServerConfig.fallbackFor(false)
    // The slash at the end of the base must not double. The comma in "Northgate, Old Boys" becomes
    // a space, since commas part the names, hence the two `%20` in a row.
    const link = FollowPack.linkURL(pack, `${service}/`)!
    expect(link).toBe(`${service}/f?follow=fb:tm:1,es:tm:2&names=Northgate%20%20Old%20Boys,Quick%20Foxes&g=1`)

    const target = DeepLink.parse(link)
    expect(target).toEqual({
      kind: 'followPack',
      pack: linkOf(['fb:tm:1', 'es:tm:2'], { 'fb:tm:1': 'Northgate  Old Boys', 'es:tm:2': 'Quick Foxes' }),
    })
    // Tells the compiler which kind of target this is; the `expect` above doesn't narrow the type.
    if (target?.kind !== 'followPack') throw new Error('no pack')
    // The table names this team and gives its title, which a link has no room for. That is why the
    // service is asked only for `fb:tm:1`, and why neither entry keeps the link's name.
    const foxes: AliasRow = { id: 'es:tm:2', name: 'Foxes', sport: 'esports', title: 'cs-go', aliases: [] }
    const { preview, asked } = knowledge({ 'fb:tm:1': 'Northgate FC' }, [foxes])
    expect(await preview(target.pack)).toEqual({
      title: 'A Tallyfin follow pack',
      entries: [
        { kind: 'team', id: 'fb:tm:1', name: 'Northgate FC', sport: 'football' },
        { kind: 'team', id: 'es:tm:2', name: 'Foxes', sport: 'esports', title: 'cs-go' },
      ],
      refollow: [],
      skipped: 0,
      unresolved: [],
    })
    expect(asked).toEqual(['fb:tm:1'])
  })

  it('never follows football ids of another data source', async () => {
    const link = linkOf(['fb:tm:1', 'fb:tm:2', 'fb:lg:3', 'es:tm:4'], {
      'fb:tm:1': 'One',
      'fb:lg:3': 'Three',
    })
    // With the follows at generation 2, the link's football ids are not even asked for. Those that
    // the link names wait under that name; `fb:tm:2` has none to wait under and counts as skipped.
    const later = FollowsState.make({ footballGeneration: 2 })
    const unread = knowledge({ 'es:tm:4': 'Four' })
    const preview = await unread.preview(link, later)
    expect(unread.asked).toEqual(['es:tm:4'])
    expect([preview.refollow.map(({ kind, name }) => `${kind} ${name}`), preview.skipped]).toEqual([
      ['team One', 'competition Three'],
      1,
    ])

    // The service has moved on, and says so only with its answer.
    const moved = await knowledge({ 'fb:tm:1': 2, 'fb:tm:2': 2, 'fb:lg:3': 'Cup' }).preview(link)
    // Both answers of 2 carry generation 2 and not the link's 1, so "One" waits and the nameless
    // `fb:tm:2` is skipped. "Cup" came under generation 1 and replaces the link's "Three".
    // `es:tm:4` has no answer and stays unresolved.
    expect(moved).toMatchObject({
      entries: [{ name: 'Cup' }],
      refollow: [{ name: 'One' }],
      skipped: 1,
      unresolved: ['es:tm:4'],
    })
  })

  it('names eight follows at a time, in its own order', async () => {
    const ids = Array.from({ length: 20 }, (_, i) => `es:tm:${i}`)
    let asking = 0
    const atOnce: number[] = []
    const wait = async (id: string) => {
      // Counted up before the first pause and down after the last, so the highest number is the
      // true peak of open requests.
      atOnce.push(++asking)
      // Every third answer comes late.
      for (let rounds = Number(id.slice(6)) % 3 ? 1 : 4; rounds > 0; rounds -= 1) await settled()
      asking -= 1
    }
    const { preview } = knowledge(Object.fromEntries(ids.map((id) => [id, 'Team'])), [], wait)
    const { entries } = await preview(linkOf(ids))
    // The late answers arrive after their successors, so equal ids prove that the link's order is
    // kept and not the order of arrival.
    expect([Math.max(...atOnce), entries.map(({ id }) => id)]).toEqual([8, ids])
  })

  it('takes a competition from the catalogue, and a tennis player for a team', async () => {
    const { preview, asked } = knowledge({ 'at:pl:3': 'Ana Ruiz' })
    // `isLinkId` would refuse both ids, but the preview gets a link object directly and takes
    // them.
    const { entries } = await preview(linkOf([league.id, 'at:pl:3']))
    expect(entries.map(({ kind, name }) => `${kind} ${name}`)).toEqual([
      'competition National League',
      'team Ana Ruiz',
    ])
    expect(asked).toEqual(['at:pl:3'])
  })

  it('uses football nicknames only under the source they were made for, and stops after 40 reads', async () => {
    const ids = Array.from({ length: 45 }, (_, i) => `es:tm:${i}`)
    const { preview, asked } = knowledge(Object.fromEntries(ids.map((id) => [id, 'Team'])))
    // The first 40 ids use up the reads. The five after them are reported as unresolved along with
    // the two ids at the end, so nothing drops out silently.
    const { unresolved } = await preview(linkOf([...ids, 'es:pl:1', 'x']))
    expect([asked.length, unresolved]).toEqual([40, [...ids.slice(40), 'es:pl:1', 'x']])

    const alias: AliasRow = { id: 'fb:tm:1', name: 'Nick', sport: 'football', aliases: [] }
    const nicknamed = knowledge({ 'fb:tm:1': 'Served' }, [alias])
    // Link and follows stay at generation 1; only the `footballGeneration` handed to the importer
    // changes.
    const under = async (generation: number) =>
      (await nicknamed.preview(linkOf(['fb:tm:1']), undefined, generation)).entries[0]?.name
    expect([await under(1), await under(2)]).toEqual(['Served', 'Nick'])
  })

  // In the first row `x` and the repeated id are dropped but keep their places, so `es:lg:2` gets
  // the fourth name, D. In the second the broken escape stays as written, and `02` is no valid
  // generation and becomes 1. An empty `follow` still counts as given and hides `ids`, while one
  // without an equals sign doesn't. 9007199254740993 is beyond the safe integers and also becomes
  // 1.
  it.each<[string, PackLink | undefined]>([
    [
      '?follow=fb:tm:1,x,fb:tm:1,es:lg:2&names=A,B,C,D&g=2',
      linkOf(['fb:tm:1', 'es:lg:2'], { 'fb:tm:1': 'A', 'es:lg:2': 'D' }, 2),
    ],
    ['?ids=fb%3Atm%3A007&names=%E0%A4%A&g=02#x?', linkOf(['fb:tm:007'], { 'fb:tm:007': '%E0%A4%A' })],
    [`?ids=fb:tm:1&names=${'é'.repeat(60)}`, linkOf(['fb:tm:1'], { 'fb:tm:1': 'é'.repeat(40) })],
    ['?follow=&ids=fb:tm:1', undefined],
    ['?follow&ids=fb:tm:1&g=9007199254740993', linkOf(['fb:tm:1'])],
    ['?ids=FB:TM:1,fb:pl:1,nb:tm:1,fb:tm:1234567890123', undefined],
    ['', undefined],
  ])('%s', (query, pack) => expect(FollowPack.link(`tallyfin://follow${query}`)).toEqual(pack))

  it('writes any name so that it reads back', () => {
    // Holds characters with a meaning in a query, and half of a surrogate pair, on which
    // `encodeURIComponent` would throw. `queryValue` first puts U+FFFD in its place, which is what
    // reads back.
    const name = 'A&B=C+D #1 100% \ud800 ½'
    const link = FollowPack.linkURL(
      {
        ...FollowPack.make(FollowsState.make(), now),
        follows: [{ kind: 'team', id: 'fb:tm:1', name, sport: 'football' }],
      },
      'x',
    )!
    expect(FollowPack.link(link)?.names).toEqual({ 'fb:tm:1': name.replace('\ud800', '\ufffd') })
  })
})

it('a pack tells what it holds and what it leaves out', () => {
  // The id is the kind, so the two players share one. `countLine` still says 2: it counts rows,
  // where `addCount` counts distinct ids.
  const rows = (...kinds: ('team' | 'player' | 'competition')[]) =>
    kinds.map((kind) => ({ kind, id: kind, name: kind, sport: 'football' as const }))
  expect(PackCopy.countLine({ entries: rows('team', 'player', 'player', 'competition'), refollow: [] })).toBe(
    '1 team, 2 players and 1 competition',
  )
  expect(PackCopy.countLine({ entries: [], refollow: [] })).toBe('')
  expect([0, 1, 2].map(PackCopy.skippedLine)).toEqual([
    undefined,
    '1 follow this version cannot read is left out.',
    '2 follows this version cannot read are left out.',
  ])
  expect([0, 1].map(PackCopy.refollowLine)).toEqual([
    undefined,
    '1 football follow is from another data source. It will wait under "Needs re-follow".',
  ])
  expect([PackCopy.packLabel('Derby day', 3), PackCopy.unresolvedLine(1)]).toEqual([
    'Derby day, 3 follows',
    '1 team or competition could not be loaded. Try again later.',
  ])
})
