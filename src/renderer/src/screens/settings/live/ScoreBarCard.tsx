/*
 * Draws the settings card for the score bar: a picker in the header for when the bar shows, and
 * rows below it for the finer choices. What it displays comes from two sources, the stored
 * settings and the live bar state in the snapshot, and the card keeps no state of its own. Changes
 * leave by two roads as well: bar calls go out through send, while plain settings are written by
 * setSetting or a settingSwitch. The platform decides the wording, which rows appear and whether
 * the bar can be chosen at all.
 */
import { Button } from '@fluentui/react-components'
import { DesktopRegular } from '@fluentui/react-icons/svg/desktop'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { type BarChoice, barChoiceOnShow } from '../../../../../core/ui/settings/BarChoice'
import { IslandDisplayOptions } from '../../../../../core/ui/settings/IslandDisplayOptions'
import { SettingsCopy, settingsCopyFor } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { platformRows } from '../../../app/system/platformRows'
import { useCopyPlatform, useSystem } from '../../../app/system/systemInfo'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { Pick } from '../controls/Pick'
import { setSetting, useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { SizeSlider } from './SizeSlider'
import { useDisplays } from './useDisplays'

/**
 * These labels are the same on every platform, unlike the card's other words, which come from
 * settingsCopyFor.
 */
const choices: readonly { value: BarChoice; label: string }[] = [
  { value: 'moments', label: SettingsCopy.showScoreBarMoments },
  { value: 'always', label: SettingsCopy.showScoreBarAlways },
  { value: 'animations', label: SettingsCopy.showScoreBarAnimations },
  { value: 'off', label: SettingsCopy.showScoreBarOff },
]

/** When the score bar shows, where, and how large. */
export function ScoreBarCard() {
  const settings = useSettings()
  // The mode, the shortcut's state, the full screen choice and the chosen scale are read from
  // here, not from the stored settings.
  const bar = useSnapshot(({ scoreBar }) => scoreBar)
  // One flag locks the picker and changes its description, one adds a caption to the full screen
  // row, and one decides whether the last row exists.
  const { scoreBarNeedsXWayland, missesFullScreenApps, keepOnTopRow } = platformRows(useSystem())
  const copy = settingsCopyFor(useCopyPlatform())
  // Worked out from the settings and the bar's mode together. It feeds the picker, the line under
  // the title and the lock on the countdown row, so the three agree.
  const choice = barChoiceOnShow(settings, bar.mode)
  // Locks the rows that only matter while there is a bar. The picker doesn't use it: with
  // islandEnabled false and no XWayland need, the rows are locked but the picker still works, so
  // the bar can be turned on again. The shortcut row stays open too.
  const disabled = !settings.islandEnabled || scoreBarNeedsXWayland
  // Depends on whether animations are on as well as on the choice. It gives way to the XWayland
  // notice where that applies.
  const line = copy.showScoreBarLine(choice, settings.animationsEnabled)
  // Without a bar nobody has asked for the keys.
  const isTaken = settings.islandShortcut && !bar.shortcut.working && !scoreBarNeedsXWayland
  return (
    <SettingsExpander
      icon={<DesktopRegular />}
      title={copy.showScoreBar}
      description={scoreBarNeedsXWayland ? copy.scoreBarNeedsXWayland : line}
      defaultExpanded
      control={(ids) => (
        <Pick
          ids={ids}
          value={choice}
          options={choices}
          disabled={scoreBarNeedsXWayland}
          onChange={(chosen) => send(api.bar.setShows(chosen))}
        />
      )}
    >
      <SettingsExpanderItem
        title={copy.hideOverFullScreen}
        description={missesFullScreenApps ? OnboardingCopy.barStaysCaption : undefined}
        disabled={disabled}
        control={(ids) => (
          <SettingsSwitch
            {...ids}
            checked={bar.hidesOverFullScreen}
            disabled={disabled}
            onChange={(hides) => send(api.bar.setHidesOverFullScreen(hides))}
          />
        )}
      />
      <DisplayRow disabled={disabled} />
      <SettingsExpanderItem
        title={copy.countdown}
        disabled={disabled || choice === 'animations'}
        control={settingSwitch('islandCountdown', disabled || choice === 'animations')}
      />
      <SettingsExpanderItem
        title={copy.scoreBarSize}
        description={copy.scoreBarSizeLine}
        disabled={disabled}
        control={(ids) => <SizeSlider ids={ids} chosen={bar.chosenScale} disabled={disabled} />}
      />
      <SettingsExpanderItem
        disabled={disabled}
        control={
          <Button disabled={disabled} onClick={() => send(api.bar.reset())}>
            {copy.resetScoreBar}
          </Button>
        }
      />
      <SettingsExpanderItem
        title={copy.scoreBarShortcut}
        description={isTaken ? copy.scoreBarShortcutTaken : undefined}
        control={settingSwitch('islandShortcut')}
      />
      {keepOnTopRow && (
        <SettingsExpanderItem
          title={copy.keepScoreBarOnTop}
          description={copy.keepScoreBarOnTopLine}
          disabled={disabled}
          control={settingSwitch('islandOverFullScreen', disabled)}
        />
      )}
    </SettingsExpander>
  )
}

/** Only for who has several. */
function DisplayRow({ disabled }: { disabled: boolean }) {
  const { islandDisplay: stored } = useSettings()
  // Must be called before the early return below, since React needs the same hooks in the same
  // order at each render.
  const displays = useDisplays()
  // The list is empty until the first answer, so the row is absent at first and appears once two
  // displays are known.
  if (displays.length < 2) return null
  const { key, options, caption } = IslandDisplayOptions
  // The picker deals in strings, so each row carries its choice next to the key made from it. When
  // a key comes back, the row is found by it and its choice is what gets stored. The lookup counts
  // on the picker handing back only values from these rows.
  const rows = options(displays, stored).map(({ choice, label }) => ({ choice, label, value: key(choice) }))
  return (
    <SettingsExpanderItem
      title={SettingsCopy.showOn}
      description={caption}
      disabled={disabled}
      control={(ids) => (
        <Pick
          ids={ids}
          value={key(stored)}
          options={rows}
          disabled={disabled}
          onChange={(chosen) =>
            setSetting('islandDisplay', rows.find(({ value }) => value === chosen)!.choice)
          }
        />
      )}
    />
  )
}
