import { lookUp } from '../../base/lookUp'
import { RecentAnswers } from '../../base/RecentAnswers'
import { FollowedMoment, FollowMomentKind } from '../../follows/FollowedMoment'
import type { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Sport } from '../../model/Sport'
import type { TitleInfo } from '../../model/SportInfo'
import { SportMark } from '../../renderers/SportMark'
import { firstOfEach } from './firstOfEach'
import { sortedBy } from './sortedBy'

/** One kind of moment with everything it can be followed for. */
export interface MomentRow {
  kind: FollowMomentKind
  title: string
  options: MomentOption[]
  caption?: string
}

export interface MomentOption {
  moment: FollowedMoment
  followed: boolean
  label: string
}

interface Scope {
  scope: string
  name: string
}

type Follows = Pick<FollowsState, 'teams' | 'players' | 'moments'>

/** The most moments that one person follows. */
const limit = 20
const followATeamFirst = 'Follow a team first'

/** The titles whose matches are played by single players. */
const soloTitles: ReadonlySet<string | undefined> = new Set(['starcraft-2'])

/** They play as countries, under codes that aren't countries'. */
const britishNations: Readonly<Record<string, string>> = {
  'GB-ENG': 'England',
  'GB-SCT': 'Scotland',
  'GB-WLS': 'Wales',
  'GB-NIR': 'Northern Ireland',
}

const regionNames = new Intl.DisplayNames('en-GB', { type: 'region', fallback: 'none' })
const recentCountries = new RecentAnswers<readonly CompetitionSummary[], string[]>(4)

/** What moments a person can follow. The service is never asked for a scope that isn't offered here. */
export const MomentChooser = {
  limitCaption: `At most ${limit} moments`,

  canAdd: ({ moments }: Pick<FollowsState, 'moments'>): boolean => moments.length < limit,

  rows(
    sport: Sport,
    follows: Follows,
    titles: readonly TitleInfo[],
    countryCodes: readonly string[],
  ): MomentRow[] {
    const followed = new Set(follows.moments.map((moment) => FollowedMoment.id(moment)))
    const row = (kind: FollowMomentKind, scopes: readonly Scope[]): MomentRow[] => {
      if (scopes.length === 0 && kind !== 'derbies') return []
      const options = scopes.map(({ scope, name }) => ({
        moment: FollowedMoment.make({ kind, scope, name: MomentChooser.name(kind, name) }),
        followed: followed.has(FollowedMoment.id(kind, scope)),
        label: name,
      }))
      const caption = options.length === 0 ? { caption: followATeamFirst } : {}
      return [{ kind, title: FollowMomentKind.title(kind), options, ...caption }]
    }

    if (sport === 'football') {
      return [
        ...row('derbies', footballTeams(follows)),
        ...row('nationalTeams', countriesOf(countryCodes)),
        ...row('topTier', [{ scope: sport, name: SportMark.footballName }]),
      ]
    }
    if (sport === 'esports') {
      const games = titles.map(({ slug, name }) => ({ scope: slug, name }))
      return [
        ...row('grandFinals', games),
        ...row('derbies', esportsSides(follows)),
        ...row('topTier', [{ scope: sport, name: SportMark.esportsName }]),
      ]
    }
    return []
  },

  /** "Derbies · Arsenal" */
  name: (kind: FollowMomentKind, scopeName: string): string =>
    `${FollowMomentKind.title(kind)} · ${scopeName}`,

  countryName(code: string): string | undefined {
    // "ZZ" stands for a country that isn't known.
    if (!/^[A-Z]{2}$/.test(code) || code === 'ZZ') return lookUp(britishNations, code)
    const name = regionNames.of(code)
    return name && name.toUpperCase() !== code ? name : undefined
  },

  /** The codes of the countries that a catalogue's football competitions belong to, by name. */
  countries: (catalog: readonly CompetitionSummary[]): string[] =>
    recentCountries.value(catalog, () => makeCountries(catalog)),
}

function makeCountries(catalog: readonly CompetitionSummary[]): string[] {
  const football = catalog.filter(({ sport }) => sport === 'football')
  const codes = new Set(football.flatMap(({ countryCode }) => countryCode ?? []))
  return countriesOf(codes).map(({ scope }) => scope)
}

function countriesOf(codes: Iterable<string>): Scope[] {
  const named = Array.from(codes).flatMap((scope) => {
    const name = MomentChooser.countryName(scope)
    return name === undefined ? [] : [{ scope, name }]
  })
  return sortedBy(named, ({ name, scope }) => [name, scope])
}

function footballTeams({ teams }: Follows): Scope[] {
  return teams
    .filter(({ sport, id }) => sport === 'football' && id.startsWith('fb:tm:'))
    .map(({ id, name }) => ({ scope: id, name }))
}

/** The teams, then the players who play for themselves. Those are followed as teams, and by old files as players. */
function esportsSides({ teams, players }: Follows): Scope[] {
  const ofEsports = (sides: readonly { id: string; sport: Sport; title?: string; name: string }[]) =>
    sides.filter(({ sport }) => sport === 'esports')
  const organisations = ofEsports(teams).filter(({ id }) => id.startsWith('es:tm:'))
  const soloists = ofEsports([...teams, ...players]).filter(
    ({ id, title }) => id.startsWith('es:pl:') && soloTitles.has(title),
  )
  return firstOfEach([...organisations, ...soloists]).map(({ id, name }) => ({ scope: id, name }))
}
