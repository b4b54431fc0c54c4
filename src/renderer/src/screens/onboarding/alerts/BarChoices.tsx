import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { barChoiceOnShow } from '../../../../../core/ui/settings/BarChoice'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { ChoiceGroup } from '../ChoiceGroup'
import styles from './BarChoices.module.css'
import { BarPicture } from './BarPicture'
import { Section } from './Section'

const copy = OnboardingCopy

const choices = [
  { value: 'moments', name: copy.barMoments, line: copy.barMomentsLine },
  { value: 'always', name: copy.barAlways, line: copy.barAlwaysLine },
  { value: 'animations', name: copy.barAnimations, line: copy.barAnimationsLine },
  { value: 'off', name: copy.barOff, line: copy.barOffLine },
] as const

/** When the score bar shows, in words and as a picture. */
export function BarChoices() {
  const choice = useSnapshot(({ settings, scoreBar }) => barChoiceOnShow(settings, scoreBar.mode))
  return (
    <Section title={copy.barShowsTitle} note={copy.barShowsCaption}>
      {(titleId) => (
        <div className={styles.choices}>
          <ChoiceGroup
            labelledBy={titleId}
            choices={choices}
            value={choice}
            onChoose={(chosen) => send(api.bar.setShows(chosen))}
          />
          <BarPicture choice={choice} />
        </div>
      )}
    </Section>
  )
}
