/*
 * Checks a scene's words against tables of moments: the big word with its block, the grey line,
 * the spoken sentence and the spoken clock. `played` lays a row's details over a stock moment, and
 * `entry` makes of it what most of `SceneText` reads. A row states only what matters to its case
 * and leaves the rest to the shared builders. The strings are exact, down to the dash in a score
 * and the invisible marks around a name.
 */
import { describe, expect, it, test } from 'vitest'
import { moment } from '../../../testing/moment'
import { presentation } from '../../../testing/presentation'
import type { ScenePresentation } from '../../animations/ScenePresentation'
import type { Sport } from '../../model/Sport'
import type { MomentContext } from '../../moments/MomentContext'
import type { MomentKind } from '../../moments/MomentKind'
import type { SportsMoment } from '../../moments/SportsMoment'
import { SceneText } from './SceneText'

/**
 * `context` is left out because `played` builds it; a row gives the context's fields flat, beside
 * those of the moment.
 */
type Details = Partial<MomentContext> & Partial<Omit<SportsMoment, 'context'>> & { sport?: Sport }

/** A moment of Northgate against Southport; the details may be of the moment or of the match. */
function played(kind: MomentKind, { sport = 'football', ...details }: Details = {}): SportsMoment {
  // The details go into the context here and into the moment below, so a row need not say where a
  // field belongs: `minuteText` is read from the context, `actorName` from the moment. The sport
  // is taken out first, as the words look for it in the key.
  const context = { ...moment(kind).context, ...details }
  return moment(kind, { key: { sport, kind }, ...details, context })
}

const entry = (kind: MomentKind, details?: Details) => presentation(played(kind, details)).entry

/**
 * Without `as const` the side would widen to `string` and no longer fit `Details`.
 */
const home = { side: 'home' } as const

describe('the block and the big word', () => {
  // A row without a fourth column expects no block: `own_goal` and `match_live` state the home
  // side and still get none, because their kind rules it out. Detail text is trimmed before it is
  // judged, so " 100 " gives "100 UP" and a blank one falls back to the kind's title. "100*" is
  // not all digits and falls back as well.
  test.each<[MomentKind, Details, string, string?]>([
    ['goal', home, 'GOAL', 'home'],
    ['own_goal', home, 'OWN GOAL'],
    ['match_live', home, 'LIVE'],
    ['correction', home, 'CORRECTION'],
    ['final_overtime', home, 'FINAL AFTER OVERTIME'],
    ['period_end', { sport: 'basketball', detailText: '2H' }, 'END OF 2ND HALF'],
    ['period_end', { sport: 'ice-hockey', detailText: '1st' }, 'END OF 1ST'],
    ['period_end', { sport: 'basketball', detailText: ' ' }, 'PERIOD END'],
    ['shootout_start', { sport: 'ice-hockey' }, 'SHOOT-OUT'],
    ['shootout_start', {}, 'PENALTY SHOOT-OUT'],
    ['shootout_final', { side: 'away' }, 'WINS ON PENALTIES', 'away'],
    ['shootout_final', {}, 'FINAL AFTER PENALTIES'],
    ['map_result', { ...home, detailText: 'Map 1' }, 'WINS MAP 1', 'home'],
    ['map_result', home, 'WINS THE MAP', 'home'],
    ['map_result', { detailText: 'Map 1' }, 'MAP 1'],
    ['map_result', {}, 'MAP RESULT'],
    ['series_result', home, 'WINS', 'home'],
    ['series_result', { endedInDraw: true }, 'DRAW'],
    ['series_result', {}, 'FINAL'],
    ['result', home, 'WINS', 'home'],
    ['result', {}, 'RESULT'],
    ['runs_milestone', { detailText: ' 100 ' }, '100 UP'],
    ['runs_milestone', { detailText: '100*' }, 'RUNS MILESTONE'],
    ['scoring_run', { detailText: '3' }, '3 IN A ROW'],
  ])('of %s with %o: %s', (kind, details, word, team) => {
    expect([SceneText.word(entry(kind, details)), SceneText.team(entry(kind, details))]).toEqual([word, team])
  })
})

describe('the line', () => {
  const scorer = { actorName: 'Vega', minuteText: "34'" }
  const oneNil = { scoreAfter: { home: 1, away: 0 } }
  // This is the score that the bar shows now, and it belongs to the presentation, whereas
  // `scoreAfter` belongs to the moment. The note "made it" depends on the two being different.
  const later = { currentScore: { home: 2, away: 0 } }

  // The third column changes the presentation, not the moment. A score of 1–0 after the goal is
  // noted when the bar shows 2–0, but not when it shows 1–0 itself. `resultOnly` leaves no score
  // to note, `scorePending` puts its own note in that place, and `spoilerSafe` drops the whole
  // line. The Hebrew name is wrapped in directional isolates, which keep the minute after it from
  // being reordered with it; a Latin name gets none.
  test.each<[MomentKind, Details, Partial<ScenePresentation>, string?]>([
    ['goal', scorer, {}, "Vega 34'"],
    ['goal', { ...scorer, actorName: 'כהן' }, {}, "\u2068כהן\u2069 34'"],
    ['goal', { minuteText: "34'" }, {}, undefined],
    ['goal', { ...scorer, ...oneNil }, later, "Vega 34' · made it 1–0"],
    ['goal', oneNil, later, 'made it 1–0'],
    ['goal', { ...scorer, ...oneNil }, { currentScore: { home: 1, away: 0 } }, "Vega 34'"],
    ['goal', { ...scorer, ...oneNil, resultOnly: true }, later, "Vega 34'"],
    ['goal', { ...scorer, ...oneNil, scorePending: true }, later, "Vega 34' · Score pending"],
    ['goal', scorer, { spoilerSafe: true }, undefined],
    ['substitution', { actorName: 'Vega', assisterName: 'Okoro' }, {}, 'Vega on, Okoro off'],
    ['substitution', { assisterName: 'Okoro' }, {}, 'Okoro off'],
    ['var_decision', { ...scorer, detailText: 'Goal cancelled' }, {}, 'Goal cancelled'],
  ])('of %s with %o and %o: %s', (kind, details, more, line) => {
    expect(SceneText.line(presentation(played(kind, details), more))).toBe(line)
  })

  it('is the pack’s own where that says something', () => {
    const goal = presentation(played('goal', scorer))
    expect([SceneText.line(goal, ' Okoro '), SceneText.line(goal, ' ')]).toEqual(['Okoro', "Vega 34'"])
  })
})

describe('what a screen reader says', () => {
  const score = { home: 1, away: 0 }

  // Some parts are left unsaid on purpose: the clock "SO" adds nothing to a shoot-out, "OT 5:00"
  // loses its prefix after "Overtime", and the detail "SAFETY" would only repeat the kind. A
  // correction names a winner in esports but not in football, where its side did not win by it.
  test.each<[MomentKind, Details, string]>([
    [
      'goal',
      { ...home, score, actorName: 'Vega', assisterName: 'Okoro', minuteText: "34'" },
      'Goal, Northgate, Vega, assist Okoro, 34th minute, Northgate 1 Southport 0',
    ],
    ['own_goal', { ...home, scorePending: true }, 'Own goal, Northgate, score pending'],
    ['starting_soon', { score }, 'Starting soon, Northgate v Southport'],
    [
      'starting_soon',
      { sport: 'formula-1', homeName: '', awayName: '', competitionLine: 'World Championship' },
      'Starting soon, World Championship',
    ],
    [
      'overtime_start',
      { sport: 'basketball', minuteText: 'OT 5:00', score },
      'Overtime, 5:00, Northgate 1 Southport 0',
    ],
    [
      'shootout_start',
      { sport: 'ice-hockey', minuteText: 'SO', score },
      'Penalty shoot-out, Northgate 1 Southport 0',
    ],
    ['kickoff', { ...home, score: {} }, 'Kick-off, Northgate v Southport'],
    [
      'substitution',
      { assisterName: 'Okoro', minuteText: "60'", score },
      'Substitution, off Okoro, 60th minute, Northgate 1 Southport 0',
    ],
    [
      'series_result',
      { sport: 'esports', endedInDraw: true, resultOnly: true },
      'Series result, draw, Northgate v Southport',
    ],
    [
      'correction',
      { ...home, sport: 'esports', score: { home: 2 } },
      'Correction, won by Northgate, Northgate 2 Southport 0',
    ],
    ['correction', { ...home, score }, 'Correction, Northgate 1 Southport 0'],
    [
      'result',
      { ...home, sport: 'cricket', detailText: 'NOR won by 6 wickets (with 3 balls left)', score: {} },
      'Result, won by Northgate, by 6 wickets, Northgate v Southport',
    ],
    [
      'wicket',
      {
        ...home,
        sport: 'cricket',
        actorName: 'Vega',
        detailText: 'b Okoro',
        minuteText: '1.1 ov',
        score: {},
      },
      'Wicket, Northgate, Vega, b Okoro, 1.1 overs, Northgate v Southport',
    ],
    [
      'touchdown',
      { ...home, sport: 'american-football', detailText: '12 yd run', minuteText: 'Q3 7:42', score: {} },
      'Touchdown, Northgate, 12 yd run, third quarter, 7:42, Northgate v Southport',
    ],
    [
      'safety',
      { ...home, sport: 'american-football', detailText: 'SAFETY', score: {} },
      'Safety, Northgate, Northgate v Southport',
    ],
  ])('of %s with %o', (kind, details, sentence) => {
    // Where no score can be told, the sentence ends with the two teams instead. That goes for an
    // empty score, for `resultOnly`, and for `starting_soon` even when a score is given. With only
    // one side's number known, the other is read as 0.
    expect(SceneText.announcement(entry(kind, details))).toBe(sentence)
  })

  it('gives nothing away where the score is hidden', () => {
    // The kind is withheld too, since "Goal" alone would tell that the score has changed.
    expect(SceneText.spoilerSafeAnnouncement(entry('goal', home))).toBe('Update, Northgate v Southport')
  })

  it('names the winner’s margin only from a report that tells one', () => {
    const margin = (kind: MomentKind, detailText?: string) =>
      SceneText.resultMargin(entry(kind, { ...home, detailText }))
    // The margin is what follows "won by", up to a bracket. With "won by (D/L)" nothing is left
    // before the bracket, so there is no margin. Blanks go before the full stop does, which is why
    // "10 runs. " comes out without either.
    expect(margin('result', 'SRH won by 10 runs')).toBe('by 10 runs')
    expect(margin('result', 'SRH won by 10 runs. ')).toBe('by 10 runs')
    expect([margin('result', 'won by (D/L)'), margin('result', 'Tied'), margin('result')]).toEqual([
      undefined,
      undefined,
      undefined,
    ])
    // The kind decides before the report is read: only a `result` has a margin.
    expect(margin('draw', 'SRH won by 10 runs')).toBeUndefined()
  })

  // Ordinals have to get 11 and 111 right as well as 21, and both forms of the minute mark count.
  // A malformed minute such as "90+'" comes back as it was, while a lone mark or a blank gives
  // nothing to say. The sport supplies the missing noun: "2nd" becomes "second period" in ice
  // hockey.
  test.each<[Sport, string, string?]>([
    ['football', "11'", '11th minute'],
    ['football', '21’', '21st minute'],
    ['football', "111'", '111th minute'],
    ['football', "90+3'", '90th minute plus 3'],
    ['football', "90+'", "90+'"],
    ['football', "90+3+1'", "90+3+1'"],
    ['football', "'", undefined],
    ['football', 'HT', 'HT'],
    ['rugby', '2nd half', 'second half'],
    ['handball', 'Golden goal', 'golden goal'],
    ['ice-hockey', '2nd', 'second period'],
    ['volleyball', ' ', undefined],
  ])('of the clock in %s: %s', (sport, text, spoken) => {
    expect(SceneText.spokenClock(text, sport)).toBe(spoken)
  })
})
