/*
 * Gives each type of incident its spoken word, its icon and the look of its minute. The timeline
 * reads the table by type, for whatever an incident doesn't bring itself.
 */
import { ArrowSwap16Regular } from '@fluentui/react-icons/svg/arrow-swap'
import { SportSoccer16Regular } from '@fluentui/react-icons/svg/sport-soccer'
import { Video16Regular } from '@fluentui/react-icons/svg/video'
import { XboxController16Regular } from '@fluentui/react-icons/svg/xbox-controller'
import type { ReactNode } from 'react'
import { CardMark } from './CardMark'

/**
 * A type added here needs its entry in `incidents` too; the compiler asks for it, as the table is
 * a record over this union.
 */
export type IncidentType =
  'goal' | 'penalty' | 'own-goal' | 'yellow' | 'second-yellow' | 'red' | 'substitution' | 'var' | 'map'

interface Look {
  /**
   * Stands in the middle of a sentence, after the team's name, and so begins with a small letter.
   */
  spoken: string
  /**
   * An element and not a component: made once as the module loads, and used by every incident of
   * its type.
   */
  icon: ReactNode
  /** How its minute is drawn. */
  chip: 'strong' | 'red' | 'plain'
}

/** How each kind of incident is drawn and spoken. */
export const incidents: Record<IncidentType, Look> = {
  goal: { spoken: 'goal', icon: <SportSoccer16Regular />, chip: 'strong' },
  penalty: { spoken: 'penalty goal', icon: <SportSoccer16Regular />, chip: 'strong' },
  'own-goal': { spoken: 'own goal', icon: <SportSoccer16Regular />, chip: 'strong' },
  yellow: { spoken: 'yellow card', icon: <CardMark colour="yellow" />, chip: 'plain' },
  'second-yellow': { spoken: 'second yellow card', icon: <CardMark colour="red" second />, chip: 'red' },
  red: { spoken: 'red card', icon: <CardMark colour="red" />, chip: 'red' },
  substitution: { spoken: 'substitution', icon: <ArrowSwap16Regular />, chip: 'plain' },
  var: { spoken: 'video review', icon: <Video16Regular />, chip: 'plain' },
  map: { spoken: 'map won', icon: <XboxController16Regular />, chip: 'strong' },
}
