/*
 * Frames its children under a heading with an optional note, and ties the section's accessible
 * name to that heading.
 */
import type { ReactNode } from 'react'

interface SectionProps {
  id: string
  title: string
  note?: string
  children: ReactNode
}

/** One family of components. */
export function Section({ id, title, note, children }: SectionProps) {
  // Must be unique in the page: 'plates' gives 'gx-plates', which the section looks up as its
  // label.
  const heading = `gx-${id}`
  return (
    <section className="gx-section" aria-labelledby={heading} data-testid={`gallery-${id}`}>
      <div className="gx-section__head">
        <h2 className="gx-section__title" id={heading}>
          {title}
        </h2>
        {note && <p className="gx-section__note">{note}</p>}
      </div>
      <div className="gx-section__body">{children}</div>
    </section>
  )
}
