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
    <div className={styles.words} data-wraps={wraps || undefined}>
      <div className={styles.name}>{name}</div>
      {caption && <div className={styles.caption}>{caption}</div>}
    </div>
  )
}
