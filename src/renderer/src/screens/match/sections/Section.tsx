/*
 * Wraps its children in a section element named by its own heading: the one id from useId goes to
 * both.
 */
import { type ReactNode, useId } from 'react'
import { SectionHeader } from '../../../components/SectionHeader'

/** A titled part of the page. */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  const id = useId()
  return (
    <section aria-labelledby={id}>
      <SectionHeader id={id} size="body" title={title} />
      {children}
    </section>
  )
}
