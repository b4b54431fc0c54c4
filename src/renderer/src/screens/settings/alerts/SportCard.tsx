/*
 * Shows one sport's card with its sound, its mute switch and, for esports only, the reward alerts
 * and a note. The state comes from the settings, and changes are sent over the bridge, so the card
 * shows them once the settings have them. SoundRow handles the sound and its preview, and
 * useMuteEnd gives the words for a mute that ends by itself.
 */
import { Button, Tooltip } from '@fluentui/react-components'
import { PlayRegular } from '@fluentui/react-icons/svg/play'
import { Speaker2Regular } from '@fluentui/react-icons/svg/speaker'
import { RenderText } from '../../../../../core/text/RenderText'
import { SoundMenu } from '../../../../../core/ui/alerts/SoundMenu'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { SettingsSportSection } from '../../../../../core/ui/settings/SettingsSportSection'
import { api, send } from '../../../app/bridge'
import { useNow } from '../../../app/system/useNow'
import { useTimeZone } from '../../../app/system/useTimeZone'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { Aside } from '../controls/Aside'
import { Pick } from '../controls/Pick'
import { useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { useClockStyle } from '../controls/TimePick'
import type { ServedSport } from '../controls/useServedSports'

/** What one sport's alerts sound like, and whether they come at all. */
export function SportCard({ sport, name }: ServedSport) {
  // The switch goes by mutedSports and the line under it by temporaryMutes, which are separate. A
  // sport that is muted with no end therefore has its switch on and no line.
  const isMuted = useSettings().mutedSports.has(sport)
  const mutedUntil = useMuteEnd(sport)
  return (
    <SettingsExpander
      icon={<Speaker2Regular />}
      title={name}
      control={isMuted && <Aside>{SettingsCopy.muted}</Aside>}
    >
      <SoundRow sport={sport} />
      {sport === 'esports' && (
        <>
          <SettingsExpanderItem
            title={SettingsCopy.rewardAlerts}
            description={SettingsCopy.rewardAlertsLine}
            control={settingSwitch('rewardAlerts')}
          />
          <SettingsExpanderItem title={SettingsCopy.esportsBestEffort} />
        </>
      )}
      <SettingsExpanderItem
        title={SettingsSportSection.muteLabel({ sport })}
        description={mutedUntil && SettingsCopy.mutedUntil(mutedUntil)}
        control={(ids) => (
          <SettingsSwitch
            {...ids}
            checked={isMuted}
            onChange={(muted) => send(api.following.setSportMuted(sport, muted))}
          />
        )}
      />
    </SettingsExpander>
  )
}

type SportProps = { sport: ServedSport['sport'] }

function SoundRow({ sport }: SportProps) {
  const items = SoundMenu.items(useSettings().sportSounds[sport])
  // One item must be ticked whatever is stored, since the id and name of this one are read without
  // a check.
  const chosen = items.find(({ ticked }) => ticked)!
  const label = SettingsSportSection.soundLabel({ sport })
  // An empty id is sent as null. The preview plays the sound held in the settings, not the one
  // just picked in the select, so it follows a new pick only after the settings have changed. A
  // choice without a name has nothing to play and disables the button. Its tooltip is kept from
  // screen readers, so the button carries a label that also names the sport's sound.
  return (
    <SettingsExpanderItem
      title={SettingsCopy.sound}
      control={(ids) => (
        <>
          <Pick
            ids={ids}
            label={label}
            value={SoundMenu.id(chosen)}
            options={items.map((item) => ({ value: SoundMenu.id(item), label: item.title }))}
            onChange={(id) => send(api.settings.setSportSound(sport, id || null))}
          />
          <Tooltip content={SettingsCopy.play} relationship="inaccessible">
            <Button
              icon={<PlayRegular />}
              aria-label={`${SettingsCopy.play} ${label}`}
              disabled={chosen.name === undefined}
              onClick={() => chosen.name && send(api.shell.previewSound(chosen.name))}
            />
          </Tooltip>
        </>
      )}
    />
  )
}

/** When the mute that match night laid on the sport ends; nothing once it has. */
function useMuteEnd(sport: ServedSport['sport']): string | undefined {
  // All hooks run before the early return, because React needs the same hooks in the same order on
  // every render, with or without a mute.
  const end = useSettings().temporaryMutes[sport]
  const now = useNow(60)
  const timeZone = useTimeZone()
  const clock = useClockStyle()
  // The end itself counts as over: with an end of 1000, a now of 999 still gives a time and 1000
  // gives nothing.
  if (end === undefined || end <= now) return undefined
  // Only the hour and minute are shown, in the time zone and clock style in use, so an end on the
  // next day reads like one today.
  const { hour, minute } = RenderText.calendar(timeZone).parts(end)
  return RenderText.time(hour, minute, clock)
}
