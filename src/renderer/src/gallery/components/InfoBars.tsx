/*
 * Shows one info bar for each of three severities and drops a bar from its own state when that bar
 * is closed.
 */
import { type ComponentProps, useState } from 'react'
import { InfoBar } from '../../components/InfoBar'
import { nothing } from './nothing'
import { matchNight } from './WindowSketch'

/**
 * The severity is the React key, so two bars here may not share one.
 */
const bars: readonly ComponentProps<typeof InfoBar>[] = [
  { severity: 'informational', ...matchNight },
  {
    severity: 'warning',
    title: 'Scores may be late',
    message: 'The last update was four minutes ago. Tallyfin keeps trying.',
  },
  {
    severity: 'error',
    title: 'Tallyfin is offline',
    message: 'Check the connection. Alerts resume when it is back.',
    action: { label: 'Try again', onClick: nothing },
  },
]

/** Each can be closed for as long as the page is open. */
export function InfoBars() {
  // Closing filters into a new array and leaves `bars` whole, so mounting the component again
  // brings back all three.
  const [shown, setShown] = useState(bars)
  return (
    <div className="gx-close">
      {shown.map((bar) => (
        <InfoBar key={bar.severity} {...bar} onClose={() => setShown(shown.filter((each) => each !== bar))} />
      ))}
    </div>
  )
}
