/*
 * Offers the four ways for the score bar to show and draws the current one beside them. The choice
 * is read from the settings and the bar's mode together, and a new one is sent over the bridge.
 * The alert level shapes the line under each choice and can empty the picture.
 */
import { AlertLevel } from '../../../../../core/model/AlertLevel'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { barChoiceOnShow } from '../../../../../core/ui/settings/BarChoice'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { platformRows } from '../../../app/system/platformRows'
import { useSystem } from '../../../app/system/systemInfo'
import { ChoiceGroup } from '../ChoiceGroup'
import styles from './BarChoices.module.css'
import { BarPicture } from './BarPicture'
import { Section } from './Section'

const copy = OnboardingCopy

/**
 * The const assertion keeps the values as literal types, so that barLine and setShows get one of
 * these four and not just a string.
 */
const choices = [
  { value: 'moments', name: copy.barMoments },
  { value: 'always', name: copy.barAlways },
  { value: 'animations', name: copy.barAnimations },
  { value: 'off', name: copy.barOff },
] as const

/** When the score bar shows, in words and as a picture. */
export function BarChoices({ level }: { level: AlertLevel }) {
  const { missesFullScreenApps } = platformRows(useSystem())
  const choice = useSnapshot(({ settings, scoreBar }) => barChoiceOnShow(settings, scoreBar.mode))
  // The picture shows what would really be seen. With 'moments' chosen and a level that plays no
  // scenes, the group still ticks 'moments' while the picture gets 'off'. With 'always' the level
  // makes no difference.
  const isSeen = choice === 'always' || AlertLevel.playsScenes(level)
  return (
    <Section
      title={copy.barShowsTitle}
      note={missesFullScreenApps ? copy.barStaysCaption : copy.barShowsCaption}
    >
      {(titleId) => (
        <div className={styles.choices}>
          <ChoiceGroup
            labelledBy={titleId}
            choices={choices.map((one) => ({ ...one, line: copy.barLine(one.value, level) }))}
            value={choice}
            onChoose={(chosen) => send(api.bar.setShows(chosen))}
          />
          <BarPicture choice={isSeen ? choice : 'off'} />
        </div>
      )}
    </Section>
  )
}
