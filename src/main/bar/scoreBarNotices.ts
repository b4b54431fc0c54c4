import { ComposedAlert } from '../../core/alerts/ComposedAlert'
import type { BarShows } from '../windows/WindowStateStore'

type Environment = Readonly<Record<string, string | undefined>>

/** Whether this run tells of the score bar once. Test runs don't, unless they ask for it. */
export function barTipsOn(environment: Environment, isPackaged: boolean): boolean {
  return tellsOf('TALLYFIN_BAR_INTRO', environment, isPackaged)
}

/** Whether this run offers "Show this time" when full screen holds the bar back. */
export function barOffersOn(environment: Environment, isPackaged: boolean): boolean {
  return tellsOf('TALLYFIN_BAR_OFFERS', environment, isPackaged)
}

function tellsOf(variable: string, environment: Environment, isPackaged: boolean): boolean {
  const isTest = environment.TALLYFIN_TEST_HOOKS === '1' || environment.TALLYFIN_TEST_MOTION !== undefined
  return isPackaged || environment[variable] === '1' || !isTest
}

interface Appearance {
  tipsOn: boolean
  tipShown: boolean
  noteShown: boolean
  mode: BarShows
}

/** What a bar that has just appeared says: a newcomer gets the tip, who knew the bar before hears what is new. */
export function barToastOnAppear({
  tipsOn,
  tipShown,
  noteShown,
  mode,
}: Appearance): 'tip' | 'note' | undefined {
  if (!tipsOn) return undefined
  if (!tipShown) return 'tip'
  return noteShown || mode !== 'moments' ? undefined : 'note'
}

const tips = {
  moments: 'It shows for big moments, then leaves. Drag it to move it. Right-click it for more.',
  always: 'It stays while your match is live. Drag it to move it. Right-click it for more.',
  animations: 'It shows only while a goal animation plays.',
}

export function scoreBarTipFor(choice: keyof typeof tips): ComposedAlert {
  return notice('tip', tips[choice])
}

export const scoreBarMomentsNote = notice(
  'moments-note',
  'The score bar now appears for big moments, then leaves, and it steps aside for full-screen apps. To keep it on screen for the whole match, open Settings and choose For the whole match.',
)

function notice(name: string, body: string): ComposedAlert {
  return ComposedAlert.make({
    identifier: `tallyfin:score-bar-${name}`,
    title: 'The score bar',
    body,
    timeSensitive: false,
  })
}
