import type { ReactNode } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { Chip } from '../../components/Chip'
import type { RowProps } from './boardRows'

/** What a letter of an outcome stands for. */
const outcomeWords: { readonly [chip: string]: string } = { W: 'won', D: 'drawn', L: 'lost' }

/** The chips of a match's row, drawn. */
export function rowTags(chips: RowProps['chips']): ReactNode[] {
  return chips.map((chip) => (
    <Chip
      key={chip}
      spoken={lookUp(outcomeWords, chip)}
      tone={chip === ShieldCopy.clash ? 'accent' : 'neutral'}
    >
      {chip}
    </Chip>
  ))
}
