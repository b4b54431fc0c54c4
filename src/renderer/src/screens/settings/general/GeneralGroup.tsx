/*
 * Lays out the general settings as one column of cards. A card with a plain on-off setting is
 * written in place with settingSwitch, while one that needs hooks of its own is a separate
 * component, here or in a neighbouring module. What the cards show comes from the snapshot or the
 * system's data, and a press goes out over the bridge without its result being awaited here. Which
 * of the Windows cards appear is decided by platformRows.
 */
import { Button } from '@fluentui/react-components'
import { AlertRegular } from '@fluentui/react-icons/svg/alert'
import { EyeOffRegular } from '@fluentui/react-icons/svg/eye-off'
import { HandWaveRegular } from '@fluentui/react-icons/svg/hand-wave'
import { ImageRegular } from '@fluentui/react-icons/svg/image'
import { LinkRegular } from '@fluentui/react-icons/svg/link'
import { PinRegular } from '@fluentui/react-icons/svg/pin'
import { FollowPack } from '../../../../../core/packs/FollowPack'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { announce } from '../../../app/Announcer'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { copyText } from '../../../app/system/copyText'
import { platformRows } from '../../../app/system/platformRows'
import { useSystem } from '../../../app/system/systemInfo'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { settingSwitch } from '../controls/settingSwitch'
import { FollowFiles } from './FollowFiles'
import { ScoresCard } from './ScoresCard'
import { StartWithWindows } from './StartWithWindows'
import { TimeZoneCard } from './TimeZoneCard'
import { YourSports } from './YourSports'

/** The person's sports and scores, their follows on the move, and what the system does for Tallyfin. */
export function GeneralGroup() {
  return (
    <>
      <YourSports />
      <ScoresCard />
      <Spoilers />
      <SettingsCard
        icon={<ImageRegular />}
        title={SettingsCopy.showLogosAndFlags}
        description={SettingsCopy.imagesProvided}
        control={settingSwitch('showArtwork')}
      />
      <TimeZoneCard />
      <FollowFiles />
      <PackLink />
      <StartWithWindows />
      <WindowsCards />
      <SettingsCard
        icon={<HandWaveRegular />}
        title={SettingsCopy.welcomeTitle}
        description={SettingsCopy.welcomeLine}
        control={
          <Button onClick={() => send(api.settings.showWelcomeAgain())}>
            {SettingsCopy.showWelcomeAgain}
          </Button>
        }
      />
    </>
  )
}

/**
 * With nothing recorded as watched there is nothing to clear, so the button is disabled. It takes
 * its state from the snapshot and not from the press.
 */
function Spoilers() {
  // Gives a yes or no instead of the record itself, so two snapshots with different but filled
  // records come to the same result.
  const hasWatched = useSnapshot(({ settings }) => Object.keys(settings.shield.watched).length > 0)
  return (
    <SettingsCard
      icon={<EyeOffRegular />}
      title={SettingsCopy.spoilers}
      description={SettingsCopy.spoilersCaption}
      control={
        <Button disabled={!hasWatched} onClick={() => send(api.settings.clearWatchHistory())}>
          {SettingsCopy.clearWatchHistory}
        </Button>
      }
    />
  )
}

/**
 * Makes a link out of the current follows and the server's address and puts it on the clipboard.
 * Where no link comes out, the card stays but its description changes and the button is disabled.
 */
function PackLink() {
  const link = useSnapshot(({ follows, build }) =>
    FollowPack.linkURL(FollowPack.make(follows, Date.now()), build.serverBaseURL),
  )
  // The button takes the card's title as its accessible name, because the word on it does not tell
  // what is copied. The steps of the press hang on each other: without a link nothing is copied,
  // and the announcement is made only when copyText reports success.
  return (
    <SettingsCard
      icon={<LinkRegular />}
      title={SettingsCopy.copyPackLink}
      description={link ? SettingsCopy.packLinkCaption : SettingsCopy.noPackLink}
      control={({ titleId }) => (
        <Button
          disabled={!link}
          aria-labelledby={titleId}
          onClick={() => link && copyText(link) && announce(SettingsCopy.copied)}
        >
          {SettingsCopy.copy}
        </Button>
      )}
    />
  )
}

/** They lead to pages of Windows' own settings. */
function WindowsCards() {
  // Each card has its own flag, so one may show without the other; with both off nothing is drawn.
  const { trayIconCard, notificationSettingsCard } = platformRows(useSystem())
  // The page is the part after the colon, so 'taskbar' opens ms-settings:taskbar. The bridge opens
  // it, not the window itself.
  const open = (page: string) => send(api.shell.openExternal(`ms-settings:${page}`))
  return (
    <>
      {trayIconCard && (
        <SettingsCard
          icon={<PinRegular />}
          title={SettingsCopy.trayIcon}
          description={SettingsCopy.trayIconLine}
          control={<Button onClick={() => open('taskbar')}>{SettingsCopy.openTaskbarSettings}</Button>}
        />
      )}
      {notificationSettingsCard && (
        <SettingsCard
          icon={<AlertRegular />}
          title={SettingsCopy.windowsNotifications}
          description={SettingsCopy.windowsNotificationsLine}
          control={
            <Button onClick={() => open('notifications')}>{SettingsCopy.openNotificationSettings}</Button>
          }
        />
      )}
    </>
  )
}
