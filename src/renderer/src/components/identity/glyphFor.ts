/*
 * Turns a symbol name from the sport table into an icon component, through one fixed table. Three
 * of the icons are drawn in ballIcons, the others come from the Fluent set.
 */
import type { FluentIcon } from '@fluentui/react-icons'
import { FlagCheckeredRegular } from '@fluentui/react-icons/svg/flag-checkered'
import { HandRightRegular } from '@fluentui/react-icons/svg/hand-right'
import { SportRegular } from '@fluentui/react-icons/svg/sport'
import { SportAmericanFootballRegular } from '@fluentui/react-icons/svg/sport-american-football'
import { SportBaseballRegular } from '@fluentui/react-icons/svg/sport-baseball'
import { SportBasketballRegular } from '@fluentui/react-icons/svg/sport-basketball'
import { SportCricketBallRegular } from '@fluentui/react-icons/svg/sport-cricket-ball'
import { SportHockeyRegular } from '@fluentui/react-icons/svg/sport-hockey'
import { SportSoccerRegular } from '@fluentui/react-icons/svg/sport-soccer'
import { XboxControllerRegular } from '@fluentui/react-icons/svg/xbox-controller'
import { lookUp } from '../../../../core/base/lookUp'
import { RugbyBall, TennisBall, Volleyball } from './ballIcons'

/**
 * Two symbols, soccerball and sportscourt, lead to the same icon. Sports that must be told apart
 * by icon can't use one each.
 */
const glyphs: Readonly<Record<string, FluentIcon>> = {
  soccerball: SportSoccerRegular,
  sportscourt: SportSoccerRegular,
  basketball: SportBasketballRegular,
  football: SportAmericanFootballRegular,
  'hockey.puck': SportHockeyRegular,
  'cricket.ball': SportCricketBallRegular,
  rugbyball: RugbyBall,
  'figure.handball': HandRightRegular,
  'figure.volleyball': Volleyball,
  baseball: SportBaseballRegular,
  tennisball: TennisBall,
  'flag.checkered': FlagCheckeredRegular,
  gamecontroller: XboxControllerRegular,
}

/** The icon for a symbol of the sport table, as large as the type around it. */
export function glyphFor(symbol: string): FluentIcon {
  // A symbol missing from the table gives the general sport icon, never undefined, so callers can
  // draw the result unchecked.
  return lookUp(glyphs, symbol) ?? SportRegular
}
