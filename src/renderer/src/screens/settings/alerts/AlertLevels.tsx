/*
 * Shows one row for the default alert level and one for each sport it is given. LevelMenuModel
 * turns the stored levels into menu items, LevelRow shows them as a Pick, and the chosen item goes
 * back to the parent, which sends its level over the bridge.
 */
import { DataBarVerticalRegular } from '@fluentui/react-icons/svg/data-bar-vertical'
import { AlertLevelCopy } from '../../../../../core/ui/alerts/AlertLevelCopy'
import {
  type LevelMenu,
  type LevelMenuItem,
  LevelMenuModel,
} from '../../../../../core/ui/alerts/LevelMenuModel'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { Aside } from '../controls/Aside'
import { Pick } from '../controls/Pick'
import { useSettings } from '../controls/setSetting'
import type { ServedSport } from '../controls/useServedSports'

/** The level of all that is followed, and of each sport. */
export function AlertLevels({ sports }: { sports: readonly ServedSport[] }) {
  // The default level is both the value and the fallback of the first row, while a sport's row
  // passes its own level first. An item without a level is ignored in the first row, but for a
  // sport it is sent as null.
  const { defaultAlertLevel: level, sportAlertLevels } = useSettings()
  return (
    <SettingsExpander
      icon={<DataBarVerticalRegular />}
      title={SettingsCopy.alertLevels}
      description={SettingsCopy.alertLevelsFooter}
      control={<Aside>{AlertLevelCopy.name(level)}</Aside>}
    >
      <LevelRow
        title={SettingsCopy.teamsAndPlayers}
        menu={LevelMenuModel.setting(level, level)}
        onChoose={(item) => item.level && send(api.settings.setDefaultAlertLevel(item.level))}
      />
      {sports.map(({ sport, name }) => (
        <LevelRow
          key={sport}
          title={name}
          menu={LevelMenuModel.setting(sportAlertLevels[sport], level, SettingsCopy.sameAsDefault)}
          onChoose={(item) => send(api.settings.setSportAlertLevel(item.level ?? null, sport))}
        />
      ))}
    </SettingsExpander>
  )
}

interface LevelRowProps {
  title: string
  menu: LevelMenu
  onChoose: (item: LevelMenuItem) => void
}

/**
 * Pick deals in ids, so the chosen id is looked up again to hand the whole item to onChoose. The
 * menu must have a ticked item, or reading its id throws, and ids must differ within a menu, or
 * the first match wins.
 */
function LevelRow({ title, menu: { items }, onChoose }: LevelRowProps) {
  return (
    <SettingsExpanderItem
      title={title}
      control={(ids) => (
        <Pick
          ids={ids}
          value={items.find(({ isTicked }) => isTicked)!.id}
          options={items.map((item) => ({ value: item.id, label: item.title }))}
          onChange={(id) => onChoose(items.find((item) => item.id === id)!)}
        />
      )}
    />
  )
}
