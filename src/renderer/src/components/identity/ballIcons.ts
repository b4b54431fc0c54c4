/*
 * Builds three ball icons for use beside the Fluent ones: an outline is stroked first, then one
 * seam path is repeated, turned about the centre at (10, 10).
 */
import type { FluentIcon } from '@fluentui/react-icons'
import { createFluentIcon } from '@fluentui/react-icons/utils'

/** The balls that the icon set lacks, in its manner: 20 wide, with lines of 1. */
function ballIcon(name: string, outline: string, seam: string, turns: readonly number[]): FluentIcon {
  // Stroked in currentColor with no fill, so an icon takes the colour of the text around it.
  const line = { fill: 'none', stroke: 'currentColor', strokeLinecap: 'round', strokeLinejoin: 'round' }
  return createFluentIcon(name, '1em', [
    ['path', { ...line, d: outline }],
    ...turns.map((turn): ['path', Record<string, string>] => [
      'path',
      { ...line, d: seam, transform: `rotate(${turn} 10 10)` },
    ]),
  ])
}

const round = 'M2.5 10a7.5 7.5 0 1 0 15 0a7.5 7.5 0 1 0-15 0'
const pointed = 'M3 17A11.7 11.7 0 0 1 17 3A11.7 11.7 0 0 1 3 17Z'

/**
 * The second turn is 180 degrees past the first, which puts the same curve on the opposite side.
 */
export const TennisBall = ballIcon('TennisBall', round, 'M5.2 4.2C8 7.4 8 12.6 5.2 15.8', [45, 225])
export const RugbyBall = ballIcon('RugbyBall', pointed, 'M5.5 5.4C6.7 8.3 6.7 11.7 5.5 14.6', [-45, 135])
export const Volleyball = ballIcon(
  'Volleyball',
  round,
  'M10 10C10.3 7 9 4.6 6.6 3.3M13.6 8.3C13.6 5.9 12.6 3.9 11 2.6',
  [0, 120, 240],
)
