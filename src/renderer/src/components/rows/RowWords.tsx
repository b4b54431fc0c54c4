import styles from './RowWords.module.css'

interface RowWordsProps {
  name: string
  caption?: string | undefined
  /** Long words go on in another line; else they are cut short. */
  wraps?: boolean
}

/** A row's name, with a quieter line under it where there is one. */
export function RowWords({ name, caption, wraps = false }: RowWordsProps) {
  return (
    <span className={styles.words} data-wraps={wraps || undefined}>
      <span className={styles.name}>{name}</span>
      {caption && <span className={styles.caption}>{caption}</span>}
    </span>
  )
}
