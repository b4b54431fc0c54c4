import type { FluentIcon } from '@fluentui/react-icons'
import { SportRegular } from '@fluentui/react-icons/svg/sport'
import { SportAmericanFootballRegular } from '@fluentui/react-icons/svg/sport-american-football'
import { SportBaseballRegular } from '@fluentui/react-icons/svg/sport-baseball'
import { SportBasketballRegular } from '@fluentui/react-icons/svg/sport-basketball'
import { SportCricketBallRegular } from '@fluentui/react-icons/svg/sport-cricket-ball'
import { SportHockeyRegular } from '@fluentui/react-icons/svg/sport-hockey'
import { SportSoccerRegular } from '@fluentui/react-icons/svg/sport-soccer'
import { TrophyRegular } from '@fluentui/react-icons/svg/trophy'
import { XboxControllerRegular } from '@fluentui/react-icons/svg/xbox-controller'
import type { ReactNode } from 'react'
import type { Sport } from '../../../../core/model/Sport'

const glyphs: Record<Sport, FluentIcon> = {
  football: SportSoccerRegular,
  esports: XboxControllerRegular,
  basketball: SportBasketballRegular,
  'american-football': SportAmericanFootballRegular,
  rugby: SportAmericanFootballRegular,
  'ice-hockey': SportHockeyRegular,
  baseball: SportBaseballRegular,
  cricket: SportCricketBallRegular,
  handball: SportRegular,
  volleyball: SportRegular,
  tennis: TrophyRegular,
  'formula-1': TrophyRegular,
}

/** What stands for a sport on its tile and its pill, as large as these draw their icons. */
export function sportIcon(sport: Sport): ReactNode {
  const Glyph = glyphs[sport]
  return <Glyph />
}
