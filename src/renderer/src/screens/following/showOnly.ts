import type { Sport } from '../../../../core/model/Sport'
import { nav } from '../../app/navigation/nav'

/** Narrows My Week to one sport, or shows all of them again. */
export function showOnly(sport: Sport | undefined): void {
  nav.router.weekSport = sport
  nav.select('following')
}
