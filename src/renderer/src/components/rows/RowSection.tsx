import type { ReactNode } from 'react'
import { SectionHeader } from '../SectionHeader'
import { RowGroup } from './RowGroup'

interface RowSectionProps {
  title: string
  children: ReactNode
  /** Stands between the heading and the card. */
  note?: ReactNode
  foot?: ReactNode
}

/** A heading over a card of rows. */
export function RowSection({ title, children, note, foot }: RowSectionProps) {
  return (
    <section aria-label={title}>
      <SectionHeader title={title} />
      {note}
      <RowGroup label={title}>{children}</RowGroup>
      {foot}
    </section>
  )
}
