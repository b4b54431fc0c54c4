import styles from './ColourSwatch.module.css'

/** A square in the colour of what has no crest: a competition. */
export function ColourSwatch({ colour }: { colour: string }) {
  return <span className={styles.swatch} style={{ background: colour }} />
}
