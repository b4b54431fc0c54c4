/*
 * Shows the problems that could keep reminders from arriving, each with buttons for its fixes.
 * Opening the card asks for a fresh check over the bridge, and the result arrives later through
 * the snapshot, as does the message after a fix. The button at the foot asks for the same check
 * again.
 */
import { Button } from '@fluentui/react-components'
import type { FluentIcon } from '@fluentui/react-icons'
import { ErrorCircle20Filled } from '@fluentui/react-icons/svg/error-circle'
import { Info20Filled } from '@fluentui/react-icons/svg/info'
import { Warning20Filled } from '@fluentui/react-icons/svg/warning'
import { useEffect, useId } from 'react'
import { HealthCopy } from '../../../../../core/health/HealthCopy'
import type { HealthIssue, HealthSeverity } from '../../../../../core/health/HealthIssue'
import { RenderText } from '../../../../../core/text/RenderText'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { useNow } from '../../../app/system/useNow'
import { useTimeZone } from '../../../app/system/useTimeZone'
import { SectionHeader } from '../../../components/SectionHeader'
import { useClockStyle } from '../controls/TimePick'
import styles from './HealthCard.module.css'

/**
 * The type demands a glyph for every severity, so a new one fails to compile until it has an icon.
 */
const glyphs: Record<HealthSeverity, FluentIcon> = {
  critical: ErrorCircle20Filled,
  warning: Warning20Filled,
  info: Info20Filled,
}

const recheck = () => send(api.settings.recheckHealth())

/** Why a reminder might not reach the person, and what mends it. Nothing while all is well. */
export function HealthCard() {
  const { issues, fixMessage, lastChecked } = useSnapshot(({ health }) => health)
  const heading = useId()
  // Runs once when the card mounts, and must stay above the early return: hooks can't be skipped,
  // and the check is needed even when no issue is known yet. React takes what an effect returns as
  // its cleanup, and recheck passes on the result of send, so send must return nothing.
  useEffect(recheck, [])
  // With no issues the fix message, the time of the last check and the button go as well.
  if (issues.length === 0) return null
  // Issues are keyed by kind, so a kind may appear only once in the list.
  return (
    <section aria-labelledby={heading}>
      <SectionHeader id={heading} title={HealthCopy.cardTitle} />
      <div className={styles.card}>
        {issues.map((issue) => (
          <Issue key={issue.kind} issue={issue} />
        ))}
        {fixMessage && (
          <p className={styles.message} role="status">
            {fixMessage}
          </p>
        )}
        <div className={styles.foot}>
          {lastChecked !== undefined && <LastChecked at={lastChecked} />}
          <Button size="small" onClick={recheck}>
            {SettingsCopy.checkNow}
          </Button>
        </div>
      </div>
    </section>
  )
}

/**
 * The order of the fixes matters: the first is the primary button and the others are secondary.
 * With three fixes that makes one primary and two secondary, and with none the row of buttons is
 * left out.
 */
function Issue({ issue: { severity, title, detail, fixes } }: { issue: HealthIssue }) {
  const Glyph = glyphs[severity]
  return (
    <div className={styles.issue}>
      <Glyph className={styles.glyph} data-severity={severity} aria-hidden="true" />
      <div>
        <p className={styles.title}>{title}</p>
        <p className={styles.detail}>{detail}</p>
        {fixes.length > 0 && (
          <div className={styles.fixes}>
            {fixes.map((fix, place) => (
              <Button
                key={fix}
                size="small"
                appearance={place === 0 ? 'primary' : 'secondary'}
                onClick={() => send(api.banners.fixHealth(fix))}
              >
                {HealthCopy.title(fix)}
              </Button>
            ))}
          </div>
        )}
      </div>
    </div>
  )
}

/**
 * A component of its own, so that its clock redraws this line and not the whole card, and its
 * hooks run only when there is a time to show.
 */
function LastChecked({ at }: { at: number }) {
  const now = useNow(60)
  const time = RenderText.clockTime(at, now, useTimeZone(), useClockStyle())
  return <span className={styles.detail}>{HealthCopy.checked(time)}</span>
}
