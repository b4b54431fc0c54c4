import type { Sport } from '../../../core/model/Sport'
import type { SportInfo } from '../../../core/model/SportInfo'
import { SportStyle } from '../../../core/model/SportStyle'

/** A sport as the service calls it, or as the program does where the service says nothing. */
export function sportName(sport: Sport, { sports }: { readonly sports: readonly SportInfo[] }): string {
  return sports.find(({ key }) => key === sport)?.name ?? SportStyle.of(sport).name
}
