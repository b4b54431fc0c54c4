import type { PresentationEntry } from '../../../../core/animations/PresentationEntry'

/** The quarter that has ended, from 0 to 3, by its label. An overtime counts to the last one. */
export function quarterIndex({ context }: PresentationEntry): number | undefined {
  const label = context.detailText?.trim().toUpperCase() ?? ''
  if (/^\d*OT$/.test(label)) return 3
  const quarter = /^Q([1-4])$/.exec(label)?.[1]
  return quarter ? Number(quarter) - 1 : undefined
}
