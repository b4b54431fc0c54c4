/*
 * Shows whether the app starts at sign-in and lets the person change that. Once mounted, the card
 * asks for the state and for whether Windows manages the start itself. If Windows does, only a
 * button to the system's page is left; otherwise there is a switch whose position is the last
 * state read, not the last press.
 */
import { Button } from '@fluentui/react-components'
import { AppsRegular } from '@fluentui/react-icons/svg/apps'
import { useCallback, useEffect, useState } from 'react'
import { LaunchAtLogin } from '../../../../../core/app/LaunchAtLogin'
import type { LoginStatus } from '../../../../../core/desktop/LoginItemService'
import { HealthCopy } from '../../../../../core/health/HealthCopy'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { platformRows } from '../../../app/system/platformRows'
import { useSystem } from '../../../app/system/systemInfo'
import { warn } from '../../../app/warn'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'

/** The start at sign-in, which the system knows best: it is asked, and asked again after every change. */
export function StartWithWindows() {
  const { startupAppsButton } = platformRows(useSystem())
  // False until the answer comes, so the card begins in its form with the switch.
  const [isManaged, setIsManaged] = useState(false)
  // Undefined until the first answer, which keeps the switch disabled so long.
  const [state, setState] = useState<LoginStatus>()
  const [message, setMessage] = useState<string>()

  // Keeps its identity between drawings. The effect below depends on it and would otherwise ask
  // again after each one.
  const read = useCallback(() => void api.startup.state().then(setState, warn), [])
  useEffect(() => {
    read()
    api.startup.managedByWindows().then(setIsManaged, warn)
  }, [read])

  const change = async (isOn: boolean) => {
    const outcome = await api.startup.setEnabled(isOn).catch(warn)
    // An applied change clears the message of an earlier one; without any outcome the old message
    // stays.
    if (outcome) setMessage(outcome.kind === 'applied' ? undefined : outcome.message)
    // Runs whatever the outcome, so after a refused change the switch still follows the system.
    read()
  }
  const card = { icon: <AppsRegular />, title: SettingsCopy.startWithWindows }
  // All hooks stand above this return, as React needs them in the same order at each drawing.
  if (isManaged) {
    const openApps = () => send(api.startup.openSettings())
    return (
      <SettingsCard
        {...card}
        description={SettingsCopy.startWithWindowsByWindows}
        control={<Button onClick={openApps}>{SettingsCopy.openStartupApps}</Button>}
      />
    )
  }
  const openApps = () => send(api.shell.openExternal('ms-settings:startupapps'))
  return (
    <SettingsCard
      {...card}
      description={lineOf(state, message)}
      control={(ids) => (
        <>
          {state === 'requiresApproval' && startupAppsButton && (
            <Button onClick={openApps}>{HealthCopy.title('openLoginItems')}</Button>
          )}
          <SettingsSwitch
            {...ids}
            checked={state === 'enabled'}
            disabled={state === undefined || state === 'notFound'}
            onChange={change}
          />
        </>
      )}
    />
  )
}

/**
 * The order counts: a start that is not available hides everything else, and the message of the
 * last change goes before the request for approval.
 */
function lineOf(state: LoginStatus | undefined, message: string | undefined): string {
  if (state === 'notFound') return SettingsCopy.startWithWindowsUnavailable
  if (message !== undefined) return message
  return state === 'requiresApproval' ? LaunchAtLogin.approvalMessage : SettingsCopy.startWithWindowsLine
}
