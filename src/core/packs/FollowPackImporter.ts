import { lookUp } from '../base/lookUp'
import type { FollowAnswer, FollowStore } from '../follows/FollowStore'
import { FollowsState } from '../follows/FollowsState'
import { UnmatchedFollow } from '../follows/UnmatchedFollow'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import { EntityID } from '../model/EntityID'
import type { BySport, Sport } from '../model/Sport'
import type { Generation } from '../networking/Generation'
import { AliasMatch } from '../nicknames/AliasMatch'
import type { AliasTable } from '../nicknames/AliasRow'
import { AppSettings } from '../settings/AppSettings'
import { FollowPack } from './FollowPack'
import { PackCopy } from './PackCopy'
import { PackEntry, PackKind } from './PackEntry'
import type { PackLink } from './PackLink'
import type { PackPreview } from './PackPreview'

type Named = { readonly name: string; readonly title?: string }
type Answer<T> = { readonly data: T; readonly generation?: Generation }
type Catalog = BySport<readonly CompetitionSummary[]>

/** What the importer asks of the service. */
export interface PackClient {
  team(id: string): Promise<Answer<{ readonly team: Named }>>
  competition(id: string): Promise<Answer<{ readonly competition: Named }>>
}

/** What the service has told so far. */
export interface PackKnowledge {
  readonly footballGeneration?: number
  readonly catalog: Catalog
}

export interface ImportResult {
  added: number
  alreadyFollowed: number
  /** Newly filed to be followed again by name. */
  waiting: number
}

type Reading = PackEntry | 'otherGeneration' | 'failed'

const maxReads = 40
const readsAtOnce = 8

/** Turns a pack into a preview, and a reviewed preview into follows. */
export const FollowPackImporter = {
  /** The most reads of the service for one preview. */
  maxReads,

  /** Whether a pack's football ids are those of the follows. */
  followsFootball: (generation: number, follows: FollowsState): boolean =>
    generation === follows.footballGeneration,

  /**
   * The preview of a link, or of a curated pack's ids. Never rejects.
   * The link's own names serve only what will wait, so a link can't rename what it follows.
   */
  async previewLink(
    link: PackLink,
    aliases: AliasTable,
    client: PackClient,
    state: PackKnowledge,
    follows: FollowsState,
  ): Promise<PackPreview> {
    const isReadable = FollowPackImporter.followsFootball(link.generation, follows)
    const withFootball = state.footballGeneration === AliasMatch.footballGeneration
    let reads = 0
    const find = async (id: string, kind: PackKind, sport: Sport): Promise<Reading> => {
      if (sport === 'football' && !isReadable) return 'otherGeneration'
      const local = named(id, kind, sport, aliases, withFootball, state.catalog[sport] ?? [])
      if (local) return local
      if (reads === maxReads) return 'failed'
      reads += 1
      return read(id, kind, sport, link.generation, client)
    }

    const preview = emptyPreview()
    const waiting: UnmatchedFollow[] = []
    const readings = await answersInOrder(link.ids, async (id) => {
      const sport = EntityID.sport(id)
      const kind = PackKind.from(id)
      const found = sport && kind && kind !== 'player' ? await find(id, kind, sport) : 'failed'
      return { id, kind, found }
    })
    for (const { id, kind, found } of readings) {
      const name = lookUp(link.names, id)
      if (found === 'failed') preview.unresolved.push(id)
      else if (found !== 'otherGeneration') preview.entries.push(found)
      else if (name === undefined) preview.skipped += 1
      else waiting.push({ kind: kind!, oldId: id, name, sport: 'football' })
    }
    return { ...preview, refollow: FollowsState.unmatchedToAdd(follows, waiting) }
  },

  previewFile(pack: FollowPack, skipped: number, follows: FollowsState): PackPreview {
    const isReadable = FollowPackImporter.followsFootball(FollowPack.footballGeneration(pack), follows)
    const entries = new Map<string, PackEntry>()
    const waiting: UnmatchedFollow[] = []
    for (const { kind, id, name, sport, title, reminder } of pack.follows) {
      if (EntityID.isFootball(id) && !isReadable) {
        waiting.push(UnmatchedFollow.make({ kind, oldId: id, name, sport: 'football', title }))
      } else if (!entries.has(id)) {
        // What a rule means in a later version of the file, this one can't know.
        const rule = pack.version === 1 ? FollowPack.travelling(reminder) : undefined
        entries.set(id, PackEntry.make({ kind, id, name, sport, title, reminder: rule }))
      }
    }
    const refollow = FollowsState.unmatchedToAdd(follows, waiting)
    return { ...emptyPreview(), entries: [...entries.values()], refollow, skipped }
  },

  /** Follows what the preview holds, each as though it were followed by hand. */
  apply(preview: PackPreview, store: FollowStore, settings: AppSettings, catalog: Catalog): ImportResult {
    const result: ImportResult = { added: 0, alreadyFollowed: 0, waiting: 0 }
    store.changeTogether(() => {
      for (const entry of preview.entries) {
        const answer = follow(entry, store, settings, catalog)
        if (answer === 'followed') result.added += 1
        else result.alreadyFollowed += 1
        if (entry.reminder) store.setReminder(entry.reminder, entry)
      }
      result.waiting = store.addUnmatched(preview.refollow)
    })
    return result
  },
}

/** The answers stand in the order of what was asked, however they came. Only so many are awaited at once. */
async function answersInOrder<T, Answer>(
  asked: readonly T[],
  answer: (each: T) => Promise<Answer>,
): Promise<Answer[]> {
  const answers: Answer[] = []
  const left = asked.entries()
  const goOn = async () => {
    for (const [place, each] of left) answers[place] = await answer(each)
  }
  await Promise.all(Array.from({ length: readsAtOnce }, goOn))
  return answers
}

function emptyPreview(): PackPreview {
  return { title: PackCopy.defaultTitle, entries: [], refollow: [], skipped: 0, unresolved: [] }
}

/** The entry as the nickname table or the catalogue names it. */
function named(
  id: string,
  kind: PackKind,
  sport: Sport,
  aliases: AliasTable,
  withFootball: boolean,
  competitions: readonly CompetitionSummary[],
): PackEntry | undefined {
  const isNamed = (row: { id: string }) => row.id === id
  const alias = sport === 'football' && !withFootball ? undefined : aliases.rows.find(isNamed)
  const found = alias ?? (kind === 'competition' ? competitions.find(isNamed) : undefined)
  return found && PackEntry.make({ kind, id, name: found.name, sport, title: found.title })
}

async function read(
  id: string,
  kind: PackKind,
  sport: Sport,
  linkGeneration: number,
  client: PackClient,
): Promise<Reading> {
  try {
    const { generation, found } =
      kind === 'team'
        ? await client.team(id).then((answer) => ({ ...answer, found: answer.data.team }))
        : await client.competition(id).then((answer) => ({ ...answer, found: answer.data.competition }))
    // Under another source the same id names another club.
    const isOther = generation?.football !== undefined && generation.football !== linkGeneration
    if (sport === 'football' && isOther) return 'otherGeneration'
    return PackEntry.make({ kind, id, name: found.name, sport, title: found.title })
  } catch {
    return 'failed'
  }
}

function follow(entry: PackEntry, store: FollowStore, settings: AppSettings, catalog: Catalog): FollowAnswer {
  const { kind, id, name, sport, title } = entry
  if (kind === 'competition') {
    const level = AppSettings.competitionLevel(settings, sport)
    return store.followCompetition(summary(entry, catalog[sport] ?? []), level)
  }
  if (kind === 'team') {
    return store.followTeam({ id, name }, sport, title, AppSettings.alertDefaults(settings, sport))
  }
  const player = { id, name, sport, ...(title !== undefined && { title }), teams: [] }
  return store.followPlayer(player, AppSettings.playerAlertDefaults(settings, sport))
}

/** What the follow of a competition starts from. The next refresh reads the rest. */
function summary(entry: PackEntry, competitions: readonly CompetitionSummary[]): CompetitionSummary {
  const { id, name, sport, title } = entry
  const nothing = {
    live: false,
    events: false,
    standings: false,
    bracket: false,
    lineups: false,
    clips: false,
  }
  return (
    competitions.find((competition) => competition.id === id) ?? {
      id,
      sport,
      ...(title !== undefined && { title }),
      name,
      type: 'league',
      capabilities: nothing,
    }
  )
}
