/*
 * Turns the timeline items of a match into the entries that the shared Timeline component draws.
 * Rows become incidents, with an icon and its spoken name where the row has one; the other items
 * become period lines that carry only a text. The order and number of items stay the same.
 */
import { ArrowSwap16Regular } from '@fluentui/react-icons/svg/arrow-swap'
import { ArrowSync16Regular } from '@fluentui/react-icons/svg/arrow-sync'
import { Sport16Regular } from '@fluentui/react-icons/svg/sport'
import { SportAmericanFootballRegular } from '@fluentui/react-icons/svg/sport-american-football'
import { SportBaseballRegular } from '@fluentui/react-icons/svg/sport-baseball'
import { SportBasketballRegular } from '@fluentui/react-icons/svg/sport-basketball'
import { SportSoccer16Regular } from '@fluentui/react-icons/svg/sport-soccer'
import { Video16Regular } from '@fluentui/react-icons/svg/video'
import type { ReactNode } from 'react'
import { TimelineIcon } from '../../../../../core/ui/match/TimelineIcon'
import type { TimelineItem, TimelineRow } from '../../../../../core/ui/match/TimelineItem'
import { TimelineSplit } from '../../../../../core/ui/match/TimelineSplit'
import { CardMark } from '../../../components/timeline/CardMark'
import type { TimelineEntry } from '../../../components/timeline/Timeline'
import { Stumps } from './Stumps'

/** What happened in a match, as the shared timeline draws it. */
export function timelineItems(items: readonly TimelineItem[]): TimelineEntry[] {
  return items.map((item) =>
    item.kind === 'row'
      ? incident(item.row)
      : { kind: 'period', id: TimelineSplit.itemId(item), text: item.text },
  )
}

export function iconNode({ kind }: TimelineIcon): ReactNode {
  return icons[kind]
}

/**
 * Being a Record over every kind, this table stops compiling when a kind is added without an icon.
 * The icons without a 16 in their name are given a font size of 16 to match the others.
 */
const icons: Record<TimelineIcon['kind'], ReactNode> = {
  goal: <SportSoccer16Regular />,
  penaltyGoal: <SportSoccer16Regular />,
  ownGoal: <SportSoccer16Regular color="var(--card-red)" />,
  missedPenalty: <SportSoccer16Regular opacity={0.5} />,
  yellowCard: <CardMark colour="yellow" />,
  redCard: <CardMark colour="red" />,
  secondYellow: <CardMark colour="red" second />,
  substitution: <ArrowSwap16Regular />,
  videoReview: <Video16Regular />,
  basketball: <SportBasketballRegular fontSize={16} />,
  americanFootball: <SportAmericanFootballRegular fontSize={16} />,
  turnover: <ArrowSync16Regular />,
  baseball: <SportBaseballRegular fontSize={16} />,
  wicket: <Stumps />,
  sportGlyph: <Sport16Regular />,
}

/**
 * The entry's type follows from the chip and not from the icon: a plain row gets the type yellow
 * even when it shows a video review, as the tests expect.
 */
const types = { goal: 'goal', red: 'red', plain: 'yellow' } as const

/**
 * The chip goal is renamed strong for the Timeline, and other chips pass unchanged. The icon and
 * its spoken name are added together or not at all. A badged icon is spoken as play; otherwise the
 * name is looked up against the row's own texts, and an empty string results when there is nothing
 * to add to them.
 */
function incident({ id, side, minuteText, chip, primary, secondary, icon }: TimelineRow): TimelineEntry {
  // Secondary is left out when undefined, so the lookup never sees the key with an empty value.
  const texts = { primary, ...(secondary !== undefined && { secondary }) }
  return {
    kind: 'incident',
    id,
    minute: minuteText,
    side,
    type: types[chip],
    text: primary,
    chip: chip === 'goal' ? 'strong' : chip,
    detail: secondary,
    ...(icon && {
      icon: iconNode(icon),
      spoken: TimelineIcon.isBadged(icon)
        ? 'play'
        : (TimelineIcon.spokenName(icon, texts) ?? '').toLowerCase(),
    }),
  }
}
