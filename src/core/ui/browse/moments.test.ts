/*
 * Checks which moments are offered for a sport, what marks one as followed and when no more can be
 * added. Most tests go through `shown`, which turns each row into one line of text, so a single
 * comparison covers the titles, the order of the options and the captions.
 */
import { describe, expect, it } from 'vitest'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Sport } from '../../model/Sport'
import { SportMark } from '../../renderers/SportMark'
import { MomentChooser } from './MomentChooser'

const team = (id: string, name: string, sport: Sport, title?: string) =>
  FollowedTeam.make({ id, name, sport, title, alertKinds: new Set() })
const player = (id: string, name: string, title: string) =>
  FollowedPlayer.decodeOrThrow({ id, name, sport: 'esports', title })

/**
 * A followed option stands in square brackets. A row without options joins to an empty text, so
 * its caption takes over. Two games are enough for the esports rows.
 */
const shown = (sport: Sport, follows: FollowsState, codes: string[] = []) =>
  MomentChooser.rows(sport, follows, SportMark.titles.slice(0, 2), codes).map(
    ({ title, options, caption }) =>
      `${title}: ${options.map(({ label, followed }) => (followed ? `[${label}]` : label)).join(', ') || caption}`,
  )

describe('the moments to follow', () => {
  it('are offered for the followed football teams, the catalogue’s countries and the top tier', () => {
    // "es" and "ESP" don't have the form of a country code, "QQ" has no name and "ZZ" means
    // unknown, so all four are dropped. "GB-SCT" passes as one of the British nations, and the
    // second "ES" is merged with the first.
    const codes = ['GB-SCT', 'ES', 'es', 'ESP', 'QQ', 'ZZ', 'AX', 'SE', 'ES']
    const catalog = codes.map((countryCode) => ({ sport: 'football', countryCode }) as CompetitionSummary)
    const countries = MomentChooser.countries(catalog)
    const teams = [team('fb:tm:1', 'Northgate', 'football'), team('nb:tm:1', 'Dunkers', 'basketball')]
    const [derbies] = MomentChooser.rows('football', FollowsState.make({ teams }), [], [])
    // Taken from the offer itself, so following it below also proves that its id matches that of
    // the option.
    const moment = derbies!.options[0]!.moment
    expect(moment).toEqual({
      kind: 'derbies',
      scope: 'fb:tm:1',
      name: 'Derbies · Northgate',
      eventIds: [],
    })
    expect(shown('football', FollowsState.make({ teams, moments: [moment] }), countries)).toEqual([
      'Derbies: [Northgate]',
      'National teams: Scotland, Spain, Sweden, Åland Islands',
      'Top tier: Football',
    ])
    // National teams vanish without countries, but derbies stay to say what is needed first.
    expect(shown('football', FollowsState.make())).toEqual([
      'Derbies: Follow a team first',
      'Top tier: Football',
    ])
    expect(shown('tennis', FollowsState.make())).toEqual([])
  })

  it('include the derbies of players who play for themselves, however they are followed', () => {
    const follows = FollowsState.make({
      teams: [
        team('es:pl:1', 'Soloist', 'esports', 'starcraft-2'),
        team('es:tm:1', 'Foxes', 'esports', 'dota-2'),
        team('es:pl:4', 'Other game', 'esports', 'dota-2'),
      ],
      players: [
        player('es:pl:1', 'Soloist', 'starcraft-2'),
        player('es:pl:2', 'Loner', 'starcraft-2'),
        player('es:pl:3', 'Support', 'dota-2'),
      ],
    })
    // Teams precede soloists, and Soloist appears once although followed both ways. "Other game"
    // and "Support" have ids of single players, but their game isn't one played alone.
    expect(shown('esports', follows)).toEqual([
      'Grand finals: Counter-Strike 2, League of Legends',
      'Derbies: Foxes, Soloist, Loner',
      'Top tier: Esports',
    ])
  })

  it('end at twenty', () => {
    const [row] = MomentChooser.rows('esports', FollowsState.make(), [{ slug: 'a', name: 'A' }], [])
    // Twenty copies of one moment will do, since only the length counts. Dropping one leaves 19,
    // the last number at which another may be added.
    const moments = Array(20).fill(row!.options[0]!.moment)
    expect(MomentChooser.canAdd({ moments: moments.slice(1) })).toBe(true)
    expect(MomentChooser.canAdd({ moments })).toBe(false)
  })
})
