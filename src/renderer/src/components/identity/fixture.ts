import type { Side } from './Side'

type Named = Pick<Side, 'name'>

/** "Northgate v Southport"; a motor race is its session's name alone. */
export function fixture(home: Named, away: Named): string {
  return [home.name, away.name].filter(Boolean).join(' v ')
}
