/*
 * Shows a settings card that opens to a list of the included works, one Entry for each item of the
 * acknowledgements list. An entry with a link gets a button that asks the shell over the bridge to
 * open it, and one without gets its licence text in place. The card's description comes from the
 * snapshot, so it follows the sports that are served.
 */
import { Link } from '@fluentui/react-components'
import { HeartRegular } from '@fluentui/react-icons/svg/heart'
import { AboutCopy } from '../../../../../core/ui/settings/AboutCopy'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { appStateOf } from '../../../app/snapshot/rebuild'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import styles from './Acknowledgements.module.css'
import { type Acknowledgement, acknowledgements } from './acknowledgementList'

/** Whose data is shown, and whose work is in the program. */
export function Acknowledgements() {
  const sources = useSnapshot(({ state }) =>
    AboutCopy.dataSources(state.footballGeneration, appStateOf(state).servedSports),
  )
  return (
    <SettingsExpander icon={<HeartRegular />} title={AboutCopy.acknowledgements} description={sources}>
      {acknowledgements.map((entry) => (
        <Entry key={entry.name} {...entry} />
      ))}
    </SettingsExpander>
  )
}

/**
 * The link alone decides the form. An entry with both a link and a text shows only the link, and
 * one with neither still gets a text box, with the notice for a missing licence.
 */
function Entry({ name, licence, text, link }: Acknowledgement) {
  const words = { title: name, description: licence }
  return (
    <div className={styles.entry}>
      {link === undefined ? (
        <>
          <SettingsExpanderItem {...words} />
          <LicenceText name={name} text={text} />
        </>
      ) : (
        <SettingsExpanderItem
          {...words}
          control={({ titleId }) => (
            <Link as="button" aria-describedby={titleId} onClick={() => send(api.shell.openExternal(link))}>
              {SettingsCopy.licenceLink}
            </Link>
          )}
        />
      )}
    </div>
  )
}

/**
 * A missing text and one of nothing but white space are treated alike, so the box is not left
 * blank.
 */
function LicenceText({ name, text = '' }: Pick<Acknowledgement, 'name' | 'text'>) {
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it.
    <section className={styles.text} aria-label={AboutCopy.licenceText(name)} tabIndex={0}>
      {text.trim() === '' ? AboutCopy.licenceUnavailable : text}
    </section>
  )
}
