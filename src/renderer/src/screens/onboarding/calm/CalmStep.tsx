/*
 * Sets the default alert level and, for teams followed in this run, levels of their own. The
 * chosen level is explained by an example in a sport that suits the person. Both kinds of choice
 * go over the bridge and return through the snapshot, from which the teams, the settings and the
 * example are drawn anew.
 */
import { allAlertLevel } from '../../../../../core/model/AlertLevel'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { AlertLevelCopy } from '../../../../../core/ui/alerts/AlertLevelCopy'
import { ForYouBoard } from '../../../../../core/ui/following/ForYouBoard'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { api, send } from '../../../app/bridge'
import { crestPath } from '../../../app/followable/crestPath'
import { usePage } from '../../../app/remote/usePage'
import { sportName } from '../../../app/sportName'
import { SectionHeader } from '../../../components/SectionHeader'
import { ChoiceGroup } from '../ChoiceGroup'
import { StepHeading } from '../StepHeading'
import styles from './CalmStep.module.css'
import { TeamLevel } from './TeamLevel'

const { calmTitle, calmLine, suggested, calmSportLabel, yourTeams, justRemindMeLevelNote } = OnboardingCopy

/**
 * Built once, as the words don't depend on the snapshot. The tag marks 'bigMoments' as the
 * suggestion; it doesn't choose it.
 */
const levels = allAlertLevel.map((level) => ({
  value: level,
  name: AlertLevelCopy.name(level),
  line: AlertLevelCopy.line(level),
  tag: level === 'bigMoments' ? suggested : undefined,
}))

/** How much the program may interrupt, and the exceptions among the teams followed in this run. */
export function CalmStep() {
  const { snapshot, sources, list } = usePage(3600)
  const { settings, follows, onboarding } = snapshot
  const { defaultAlertLevel: level, favouriteSports } = settings
  // Teams followed before this run are left out, and so are those unfollowed since, as an id must
  // be in both lists. The order is that of the follows.
  const teams = follows.teams.filter(({ id }) => onboarding.runTeamIds.includes(id))
  // The example's sport is the first favourite, else that of the first team here, else football.
  // With no favourites and a basketball team at the head of the list, the example is about
  // basketball.
  const sport = favouriteSports[0] ?? teams[0]?.sport ?? 'football'
  return (
    <>
      <StepHeading title={calmTitle} line={calmLine} />
      <ChoiceGroup
        label={calmTitle}
        choices={levels}
        value={level}
        onChoose={(chosen) => send(api.onboarding.setDefaultLevel(chosen))}
      />
      <div className={styles.example}>
        <strong>{calmSportLabel(sportName(sport, sources.state))}</strong>
        <p>{AlertLevelCopy.detail(level, sport)}</p>
      </div>
      {teams.length > 0 && (
        <section className={styles.teams}>
          <SectionHeader title={yourTeams} size="body" level={3} />
          <ul>
            {teams.map((team) => (
              <TeamLevel
                key={team.id}
                team={team}
                name={ForYouBoard.chipTitle(team, { teams })}
                settings={settings}
                crest={list.artwork(crestPath(team.id), 'teams')}
              />
            ))}
          </ul>
        </section>
      )}
      {AppSettings.hidesScores(settings) && <p className={styles.note}>{justRemindMeLevelNote}</p>}
    </>
  )
}
