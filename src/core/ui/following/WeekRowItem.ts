import type { Event } from '../../model/Event'
import { ShieldCopy } from '../../shield/ShieldCopy'
import { WeekRowPlace } from './WeekLeague'
import { WeekRowModel } from './WeekRowModel'

export const WeekRowItem = {
  /** The tags of a row of My Week, each once, without those that the league's header says already. */
  tags(row: WeekRowModel, { status }: Event, heading: string): string[] {
    const stakes = WeekRowModel.stakesChip(row)
    const chips = [...(stakes === undefined ? [] : [stakes]), ...WeekRowModel.momentChips(row)]
    return [
      ...(row.clash && status.phase === 'scheduled' ? [ShieldCopy.clash] : []),
      ...new Set(chips.filter((chip) => !WeekRowPlace.headingNames(chip, heading))),
      ...(row.rewards ? ['Drops'] : []),
    ]
  },
}
