/*
 * Builds the settings page out of five groups, with the health card on top and a row of buttons
 * that jump between them. One list of tabs drives both the buttons and the sections, so their
 * order stays the same. A jump finds its section by the data-group attribute under the page's own
 * element, then scrolls to it and moves the focus there.
 */
import { Button } from '@fluentui/react-components'
import { type ComponentType, useRef } from 'react'
import { SettingsCopy } from '../../../../core/ui/settings/SettingsCopy'
import { allSettingsTab, SettingsTab } from '../../../../core/ui/settings/SettingsTab'
import { SectionHeader } from '../../components/SectionHeader'
import { SettingsStack } from '../../components/settings/SettingsCard'
import { AboutGroup } from './about/AboutGroup'
import { AlertsGroup } from './alerts/AlertsGroup'
import { CalendarGroup } from './calendar/CalendarGroup'
import { HealthCard } from './calendar/HealthCard'
import { GeneralGroup } from './general/GeneralGroup'
import { LiveGroup } from './live/LiveGroup'
import styles from './SettingsScreen.module.css'
import { useSteadyFocus } from './useSteadyFocus'

/**
 * Typed by tab, so a new tab doesn't compile until it has its group here.
 */
const groups: Record<SettingsTab, ComponentType> = {
  general: GeneralGroup,
  alerts: AlertsGroup,
  live: LiveGroup,
  calendar: CalendarGroup,
  about: AboutGroup,
}

/** Every setting on one page, with a way to jump to each group. */
export function SettingsScreen() {
  const page = useRef<HTMLDivElement>(null)
  useSteadyFocus(page)
  const jumpTo = (tab: SettingsTab) => {
    // A section that isn't there is passed over without an error.
    const section = page.current?.querySelector<HTMLElement>(`[data-group="${tab}"]`)
    section?.scrollIntoView({ block: 'start', behavior: 'instant' })
    // The keyboard goes on from there.
    section?.focus({ preventScroll: true })
  }
  return (
    <div ref={page} className={styles.page}>
      <HealthCard />
      <nav className={styles.jumps} aria-label={SettingsCopy.groups}>
        {allSettingsTab.map((tab) => (
          <Button key={tab} className={styles.jump} size="small" onClick={() => jumpTo(tab)}>
            {SettingsTab.title(tab)}
          </Button>
        ))}
      </nav>
      {allSettingsTab.map((tab) => (
        <Group key={tab} tab={tab} />
      ))}
    </div>
  )
}

/**
 * The heading's id names the section for screen readers. The tabIndex of -1 lets a jump focus the
 * section without making it a stop for the Tab key.
 */
function Group({ tab }: { tab: SettingsTab }) {
  // Needs its capital letter, because JSX takes a lowercase name for an HTML tag.
  const Cards = groups[tab]
  const heading = `settings-${tab}`
  return (
    <section className={styles.group} data-group={tab} aria-labelledby={heading} tabIndex={-1}>
      <SectionHeader id={heading} title={SettingsTab.title(tab)} />
      <SettingsStack>
        <Cards />
      </SettingsStack>
    </section>
  )
}
