/*
 * Draws one team with its crest, its name and a menu for its alert level. The menu is built from
 * the book of levels in the settings, and a choice is sent with the team's id. A choice without a
 * level is sent as null, which stands for no level of its own.
 */
import type { FollowedTeam } from '../../../../../core/follows/FollowedTeam'
import { SportStyle } from '../../../../../core/model/SportStyle'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { LevelMenuModel } from '../../../../../core/ui/alerts/LevelMenuModel'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { api, send } from '../../../app/bridge'
import { teamColours } from '../../../app/plates/sideColours'
import { Crest } from '../../../components/identity/Crest'
import { LevelMenuButton } from '../../../components/menus/LevelMenuButton'
import { StepCopy } from '../StepCopy'
import styles from './TeamLevel.module.css'

interface TeamLevelProps {
  team: FollowedTeam
  /** Which the team has to itself here. */
  name: string
  settings: AppSettings
  /**
   * Must be passed even when there is no picture; the crest then still has the name and colours.
   */
  crest: string | undefined
}

/** A team with the level of its own, if it is to have one. */
export function TeamLevel({ team, name, settings, crest }: TeamLevelProps) {
  const { id, sport } = team
  // The colours and crest take the team's full name, while the row and the menu's label take the
  // name that tells it apart here.
  const { fill, ink } = teamColours(id, team.name, sport)
  const book = AppSettings.alertLevelBook(settings)
  // The first entry's words point to the default level, which is chosen further up on the same
  // step.
  const menu = LevelMenuModel.team(team, book, SportStyle.of(sport).inSentence, OnboardingCopy.sameAsAbove)
  return (
    <li className={styles.team}>
      <Crest name={team.name} src={crest} fill={fill} text={ink} size={24} />
      <span className={styles.name}>{name}</span>
      <LevelMenuButton
        menu={menu}
        brief
        label={StepCopy.alertLevel(name, menu.label)}
        onChoose={({ level }) => send(api.onboarding.setLevel(level ?? null, id))}
      />
    </li>
  )
}
