/*
 * Builds the list of animation recipes from tables that give each kind of moment a mark, a
 * trajectory and a rhythm. `rows` flattens such a table, and each row becomes one recipe under a
 * key of sport, kind and, for esports, title. The administrative kinds share one table, whose
 * marks are joined to the frame of a sport or the emblem of a title.
 */
import { allSport, type Sport } from '../model/Sport'
import { MomentKey } from '../moments/MomentKey'
import { MomentKind } from '../moments/MomentKind'
import { type AnimationRecipe, recipe } from './AnimationRecipe'
import { esportsIdentities, footballIdentities, type Identity, teamSportIdentities } from './sceneIdentities'

/** What is drawn in the frame of each sport's pitch, and beside each title's emblem. */
const administrative: Readonly<Partial<Record<MomentKind, Identity>>> = {
  starting_soon: ['countdown-ring', 'trace-around', 'sweep-stop'],
  delayed: ['waiting-rail', 'slide-onto-rail', 'slide-hold'],
  postponed: ['calendar-tab', 'slide-behind', 'slide-settle'],
  cancelled: ['slash', 'close-under-slash', 'shrink-seal'],
  forfeit: ['administrative-seal', 'press-onto-emblem', 'press-state'],
  suspended: ['clamp-rails', 'clamp', 'clamp-hold'],
  interrupted: ['broken-line', 'break-offset', 'snap-hold'],
  resumed: ['clamp-rails', 'release-forward', 'release-roll'],
  abandoned: ['open-end', 'stop-open', 'stop-hold'],
  awarded_result: ['score-plaque', 'press-plaque', 'press-settle'],
  correction: ['brackets', 'replace-result', 'dissolve-swap'],
}

/**
 * The keys also decide which sports `packRecipes` treats as team sports. Each needs an entry in
 * `teamSportIdentities` too, or `rows` throws on undefined.
 */
const frames = {
  basketball: 'court-frame',
  'american-football': 'field-frame',
  'ice-hockey': 'rink-frame',
  cricket: 'cricket-oval-frame',
  rugby: 'rugby-pitch-frame',
  handball: 'handball-court-frame',
} as const satisfies Partial<Record<Sport, string>>

/**
 * Other titles still get a `map_result` recipe if their table has one, but it is marked as not
 * drawn.
 */
const titlesWithMapScene = ['cs-go', 'league-of-legends', 'starcraft-2']

/** Every scene that is drawn for a kind of moment, and those that are planned. */
export function packRecipes(): AnimationRecipe[] {
  const teamSports = allSport.filter((sport) => sport in frames) as (keyof typeof frames)[]
  return [
    ...footballRecipes(),
    ...MomentKey.esportsTitles.flatMap(titleRecipes),
    ...teamSports.flatMap((sport) => adminRecipes({ sport }, 'admin', frames[sport])),
    ...teamSports.flatMap((sport) =>
      rows(teamSportIdentities[sport]!).map(([family, kind, identity]) =>
        recipe({ sport, kind }, family, identity),
      ),
    ),
  ]
}

function footballRecipes(): AnimationRecipe[] {
  return rows(footballIdentities).map(([family, name, identity]) => {
    // An assist is no kind of its own here: it is keyed as a variant of the goal.
    if (name === 'assist') return recipe({ sport: 'football', kind: 'goal', variant: name }, family, identity)
    const isDrawn = name !== 'shootout_scored' && name !== 'shootout_missed'
    return recipe({ sport: 'football', kind: name }, family, identity, isDrawn)
  })
}

function titleRecipes(title: string): AnimationRecipe[] {
  const family = `esports-${title}`
  // `rows` expects families on the outside, so the title's table is wrapped in one. A title
  // without a table would throw here.
  const own = rows({ [family]: esportsIdentities[title]! }).map(([, kind, identity]) => {
    const isDrawn = kind !== 'map_result' || titlesWithMapScene.includes(title)
    return recipe({ sport: 'esports', title, kind }, family, identity, isDrawn)
  })
  return [...own, ...adminRecipes({ sport: 'esports', title }, 'esports-admin', `${title}-emblem`)]
}

function adminRecipes(key: Omit<MomentKey, 'kind'>, family: string, frame: string): AnimationRecipe[] {
  const supported = MomentKind.supported(key.sport)
  // Kinds that the sport doesn't support are left out. For basketball, a supported `delayed` gets
  // the mark "court-frame+waiting-rail" and keeps its trajectory and rhythm.
  return rows({ [family]: administrative })
    .filter(([, kind]) => supported.includes(kind))
    .map(([, kind, [mark, trajectory, rhythm]]) =>
      recipe({ ...key, kind }, family, [`${frame}+${mark}`, trajectory, rhythm]),
    )
}

/**
 * Turns family → key → identity into flat triples, in table order. `Object.entries` types keys as
 * plain strings, hence the casts.
 */
function rows<Key extends string>(
  families: Readonly<Record<string, Readonly<Partial<Record<Key, Identity>>>>>,
): [family: string, key: Key, identity: Identity][] {
  return Object.entries(families).flatMap(([family, identities]) =>
    Object.entries<Identity>(identities as Record<Key, Identity>).map(
      ([key, identity]): [string, Key, Identity] => [family, key as Key, identity],
    ),
  )
}
