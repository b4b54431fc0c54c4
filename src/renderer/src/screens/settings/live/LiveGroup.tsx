/*
 * Lays out the settings for what is shown during live games: the score bar, its animations and the
 * Discord presence. Most switches are plain flags bound by settingSwitch, but the Wayland one
 * reads the system's data and has its own call. The Wayland and Discord cards are left out where
 * the platform or the build has no use for them.
 */
import { ChatMultipleRegular } from '@fluentui/react-icons/svg/chat-multiple'
import { SparkleRegular } from '@fluentui/react-icons/svg/sparkle'
import { TextFontRegular } from '@fluentui/react-icons/svg/text-font'
import { DiscordCopy } from '../../../../../core/ui/settings/DiscordCopy'
import { settingsCopyFor } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { platformRows } from '../../../app/system/platformRows'
import { useCopyPlatform, useSystem } from '../../../app/system/systemInfo'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { ScoreBarCard } from './ScoreBarCard'

/** The score bar, the scenes it plays, and what friends see. */
export function LiveGroup() {
  // Read here besides the switch's own reading, because the mood row depends on it. With the
  // animations off, the row and its switch are both disabled, yet the switch still shows its own
  // stored value, which is not changed.
  const { animationsEnabled } = useSettings()
  // Depends on the build and not on a setting, so the person cannot bring the card back.
  const hasDiscord = useSnapshot(({ build }) => build.discordConfigured)
  const copy = settingsCopyFor(useCopyPlatform())
  return (
    <>
      <WaylandCard />
      <ScoreBarCard />
      <SettingsExpander
        icon={<SparkleRegular />}
        title={copy.scenes}
        description={copy.scenesLine}
        defaultExpanded
        control={settingSwitch('animationsEnabled')}
      >
        <SettingsExpanderItem
          title={copy.moodTitle}
          description={copy.moodLine}
          disabled={!animationsEnabled}
          control={settingSwitch('moodAnimations', !animationsEnabled)}
        />
      </SettingsExpander>
      {hasDiscord && (
        <SettingsCard
          icon={<ChatMultipleRegular />}
          title={DiscordCopy.title}
          description={DiscordCopy.caption}
          control={settingSwitch('discordPresence')}
        />
      )}
    </>
  )
}

/**
 * Not made with settingSwitch, because the choice is not read from the settings but from what the
 * system reports about the display.
 */
function WaylandCard() {
  const system = useSystem()
  const copy = settingsCopyFor(useCopyPlatform())
  // Stands below the hooks, which have to run even when nothing is drawn.
  if (!platformRows(system).waylandSwitch) return null
  // Without display data or a choice in it, the switch shows as off.
  return (
    <SettingsCard
      icon={<TextFontRegular />}
      title={copy.runAsWaylandApp}
      description={copy.runAsWaylandAppLine}
      control={(ids) => (
        <SettingsSwitch
          {...ids}
          checked={system.linuxDisplay?.waylandChoice ?? false}
          onChange={(isOn) => send(api.settings.setRunAsWaylandApp(isOn))}
        />
      )}
    />
  )
}
