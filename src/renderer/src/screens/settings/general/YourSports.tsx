/*
 * Shows the favourite sports in the header of an expander and a switch for each served sport
 * inside it. The switches take their position from the settings, and each turn asks the bridge to
 * toggle that one sport.
 */
import { PersonRegular } from '@fluentui/react-icons/svg/person'
import { SportStyle } from '../../../../../core/model/SportStyle'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { Aside } from '../controls/Aside'
import { useSettings } from '../controls/setSetting'
import { useServedSports } from '../controls/useServedSports'

export function YourSports() {
  // The header goes through the favourites and the rows through the served sports. A favourite
  // that the service does not have is therefore named above but has no switch below, and the two
  // may differ in order.
  const { favouriteSports } = useSettings()
  const sports = useServedSports()
  return (
    <SettingsExpander
      icon={<PersonRegular />}
      title={SettingsCopy.yourSports}
      description={SettingsCopy.yourSportsCaption}
      control={
        favouriteSports.length > 0 && (
          <Aside>{favouriteSports.map((sport) => SportStyle.of(sport).name).join(', ')}</Aside>
        )
      }
    >
      {sports.map(({ sport, name }) => (
        <SettingsExpanderItem
          key={sport}
          title={name}
          control={(ids) => (
            <SettingsSwitch
              {...ids}
              checked={favouriteSports.includes(sport)}
              // Not as a whole list: a second switch may be turned before the first one shows.
              onChange={() => send(api.onboarding.toggleFavourite(sport))}
            />
          )}
        />
      ))}
    </SettingsExpander>
  )
}
