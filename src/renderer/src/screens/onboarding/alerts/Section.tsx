import { type ReactNode, useId } from 'react'
import { SectionHeader } from '../../../components/SectionHeader'
import styles from './Section.module.css'

interface SectionProps {
  title: string
  /** What changes the setting, named by the title's id. */
  children: (titleId: string) => ReactNode
  /** A caption under it. */
  note?: string | false
}

/** One of the last step's settings. */
export function Section({ title, children, note }: SectionProps) {
  const titleId = useId()
  return (
    <section className={styles.section}>
      <SectionHeader id={titleId} title={title} size="body" level={3} />
      {children(titleId)}
      {note && <p className={styles.note}>{note}</p>}
    </section>
  )
}
