import '../../theme/board.css'
import styles from './CardMark.module.css'

/** A referee's card; a second yellow shows the red card over a yellow one. */
export function CardMark({ colour, second = false }: { colour: 'yellow' | 'red'; second?: boolean }) {
  return (
    <span className={styles.mark} aria-hidden="true">
      {second && <span className={styles.card} data-colour="yellow" />}
      <span className={styles.card} data-colour={second ? 'red' : colour} />
    </span>
  )
}
