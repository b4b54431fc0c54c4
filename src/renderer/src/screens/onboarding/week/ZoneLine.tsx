import { Select } from '@fluentui/react-components'
import type { AppSettings } from '../../../../../core/settings/AppSettings'
import { copyPlatformOf } from '../../../../../core/text/copyPlatform'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { TimeZoneLine } from '../../../../../core/ui/onboarding/TimeZoneLine'
import { api, send } from '../../../app/bridge'
import { knownTimeZones } from '../../../app/system/knownTimeZones'
import { useSystem } from '../../../app/system/systemInfo'
import styles from './ZoneLine.module.css'

/** What a select has for no value. */
const system = ''

/** Says in which zone the times are, and offers the others. */
export function ZoneLine({ settings }: { settings: Pick<AppSettings, 'timeZoneId'> }) {
  const { timeZone, platform } = useSystem()
  const { timeZoneId = system } = settings
  const choices = TimeZoneLine.choices(timeZone, knownTimeZones(), copyPlatformOf(platform))
  const isListed = choices.some(({ identifier = system }) => identifier === timeZoneId)
  return (
    <div className={styles.line}>
      <span>{TimeZoneLine.text(settings, timeZone)}</span>
      <Select
        className={styles.zones}
        size="small"
        aria-label={OnboardingCopy.changeTimeZoneLabel}
        // It keeps what is picked by itself: quick arrow keys don't wait for the main process.
        defaultValue={timeZoneId}
        onChange={(_, { value }) => send(api.onboarding.setTimeZone(value || null))}
      >
        {choices.map(({ identifier = system, title }) => (
          <option key={identifier} value={identifier}>
            {title}
          </option>
        ))}
        {!isListed && <option value={timeZoneId}>{timeZoneId}</option>}
      </Select>
    </div>
  )
}
