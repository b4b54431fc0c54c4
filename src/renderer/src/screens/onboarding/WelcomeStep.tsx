/*
 * Draws the opening step: a headline, a still picture of a score plate with a notification below
 * it, and a list of benefits. The picture is made of the real plate and crest components fed with
 * fixed data, so it needs nothing from the snapshot here. To a screen reader it is one image with
 * one label. The benefits come from the copy for the platform, which names a symbol for each row.
 */
import type { FluentIcon } from '@fluentui/react-icons'
import { ArrowSyncRegular } from '@fluentui/react-icons/svg/arrow-sync'
import { DesktopRegular } from '@fluentui/react-icons/svg/desktop'
import { HandRightRegular } from '@fluentui/react-icons/svg/hand-right'
import { lookUp } from '../../../../core/base/lookUp'
import { OnboardingCopy, onboardingCopyFor } from '../../../../core/ui/onboarding/OnboardingCopy'
import { teamColours } from '../../app/plates/sideColours'
import { useCopyPlatform } from '../../app/system/systemInfo'
import { Crest } from '../../components/identity/Crest'
import type { PlateMatch } from '../../components/plate/PlateMatch'
import { ScorePlate } from '../../components/plate/ScorePlate'
import { AppIcon } from '../../components/shell/AppIcon'
import { ShellCopy } from '../../components/shell/ShellCopy'
import { StepHeading } from './StepHeading'
import styles from './WelcomeStep.module.css'

/**
 * Maps the symbol names in the copy to icons. A new symbol in welcomeRows needs an entry here, or
 * its row is drawn without an icon.
 */
const glyphs: Readonly<Record<string, FluentIcon>> = {
  'menubar.rectangle': DesktopRegular,
  'arrow.triangle.2.circlepath': ArrowSyncRegular,
  'hand.raised': HandRightRegular,
}

/**
 * Worked out once, when the module loads. Arsenal's colours serve both the plate and the
 * notification's crest, so that the two match.
 */
const arsenal = teamColours('fb:tm:42', 'Arsenal', 'football')
const chelsea = teamColours('fb:tm:49', 'Chelsea', 'football')

/**
 * The clock is marked as running though its text is fixed at 67 minutes, and the state is live, so
 * the plate is drawn as for a match in play.
 */
const sample: PlateMatch = {
  id: 'welcome-still',
  home: { name: 'Arsenal', code: 'ARS', score: '1', primary: arsenal.fill, ink: arsenal.ink },
  away: { name: 'Chelsea', code: 'CHE', score: '0', primary: chelsea.fill, ink: chelsea.ink },
  state: 'live',
  clock: "67'",
  clockRunning: true,
  competition: 'Premier League',
}

/** What the program does, before anything is asked. */
export function WelcomeStep() {
  const copy = onboardingCopyFor(useCopyPlatform())
  return (
    <>
      <StepHeading title={ShellCopy.appName} />
      <p className={styles.lead}>{copy.welcomeHeadline}</p>
      <div className={styles.still} role="img" aria-label={copy.welcomeStillLabel}>
        <div className={styles.plate}>
          <ScorePlate size="bar" {...sample} />
        </div>
        <Toast />
      </div>
      <ul className={styles.benefits}>
        {copy.welcomeRows().map(({ symbol, title, line }) => {
          // The capital letter matters: JSX takes a lower-case name for an HTML element. The
          // result can be empty, hence the check before it is drawn.
          const Glyph = lookUp(glyphs, symbol)
          return (
            <li key={title} className={styles.benefit}>
              <span className={styles.glyph} aria-hidden="true">
                {Glyph && <Glyph />}
              </span>
              <strong>{title}</strong>
              <span className={styles.line}>{line}</span>
            </li>
          )
        })}
      </ul>
    </>
  )
}

/** A goal as the system announces it. */
function Toast() {
  return (
    <div className={styles.toast}>
      <div className={styles.app}>
        <AppIcon size={14} />
        {ShellCopy.appName}
      </div>
      <div className={styles.news}>
        <Crest name="Arsenal" fill={arsenal.fill} text={arsenal.ink} size={32} />
        <div className={styles.words}>
          <strong>{OnboardingCopy.stillToastTitle}</strong>
          <span className={styles.line}>{OnboardingCopy.stillToastBody}</span>
        </div>
      </div>
    </div>
  )
}
