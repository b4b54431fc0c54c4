import './ledFade.css'
import '../../theme/board.css'
import styles from './LiveLight.module.css'
import { useLiveFade } from './livePhase'

/** The amber square of a match in play; only ever on the board's black. */
export function LiveLight({ state }: { state: 'on' | 'steady' | 'off' }) {
  useLiveFade(state === 'on')
  const fade = state === 'on' ? ' ty-led-fade' : ''
  return <span className={`${styles.light}${fade}`} data-state={state} aria-hidden="true" />
}
