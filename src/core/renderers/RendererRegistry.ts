/*
 * Creates the renderers once and hands them out by sport, so callers need not know which class or
 * factory stands behind a sport. Field initialisers run before the constructor's body, which lets
 * the constructor gather the finished renderers into one record. The named fields and the record
 * hold the same objects. Only the esports renderer depends on what the constructor is given.
 */
import type { Sport } from '../model/Sport'
import type { SportInfo } from '../model/SportInfo'
import { SportStyle } from '../model/SportStyle'
import { BaseballRenderer } from './BaseballRenderer'
import { CricketRenderer } from './CricketRenderer'
import { EsportsRenderer } from './EsportsRenderer'
import { FootballRenderer } from './FootballRenderer'
import { Formula1Renderer } from './Formula1Renderer'
import { HandballRenderer } from './HandballRenderer'
import { PeriodSportRenderer } from './PeriodSportRenderer'
import { RugbyRenderer } from './RugbyRenderer'
import type { SportRenderer } from './SportRenderer'
import { TennisRenderer } from './TennisRenderer'
import { VolleyballRenderer } from './VolleyballRenderer'

/** One renderer for every sport. Of the sports that the service lists, only the names of esports titles count. */
export class RendererRegistry {
  readonly football = FootballRenderer.make()
  /**
   * Has no initialiser because it needs the served titles. The constructor must set it before
   * filling `bySport`, or the record would hold undefined.
   */
  readonly esports: EsportsRenderer
  readonly basketball = PeriodSportRenderer.make(SportStyle.of('basketball'))
  readonly americanFootball = PeriodSportRenderer.make(SportStyle.of('american-football'))
  readonly iceHockey = PeriodSportRenderer.make(SportStyle.of('ice-hockey'))
  readonly cricket = CricketRenderer.make()
  readonly rugby = RugbyRenderer.make()
  readonly handball = HandballRenderer.make()
  readonly volleyball = VolleyballRenderer.make()
  readonly baseball = BaseballRenderer.make()
  readonly tennis = TennisRenderer.make()
  readonly formula1 = Formula1Renderer.make()

  /**
   * The full `Record` type makes the compiler reject a new sport until it has a renderer here.
   */
  private readonly bySport: Record<Sport, SportRenderer>

  /**
   * Without a list the title names are simply empty, and every renderer is still made.
   */
  constructor(sports: readonly SportInfo[] = []) {
    this.esports = EsportsRenderer.make(titleNames(sports))
    this.bySport = {
      football: this.football,
      esports: this.esports,
      basketball: this.basketball,
      'american-football': this.americanFootball,
      'ice-hockey': this.iceHockey,
      cricket: this.cricket,
      rugby: this.rugby,
      handball: this.handball,
      volleyball: this.volleyball,
      baseball: this.baseball,
      tennis: this.tennis,
      'formula-1': this.formula1,
    }
  }

  renderer(sport: Sport): SportRenderer {
    return this.bySport[sport]
  }
}

/** Without a prototype, so that any slug can be a key. */
function titleNames(sports: readonly SportInfo[]): Readonly<Record<string, string>> {
  const names: Record<string, string> = Object.create(null)
  for (const { key, titles } of sports) {
    // Entries of other sports are skipped, titles and all. If a slug occurs twice, the later name
    // replaces the earlier.
    if (key === 'esports') for (const { slug, name } of titles) names[slug] = name
  }
  return names
}
