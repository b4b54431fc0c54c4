/*
 * Shows a card with the address of the calendar feed, ready to be copied. The link is worked out
 * from the server's address, the follows and the time zone, so it changes when one of them does.
 * Without a link the card only says so and has no field.
 */
import { Button, Input } from '@fluentui/react-components'
import { CalendarLtrRegular } from '@fluentui/react-icons/svg/calendar-ltr'
import { useState } from 'react'
import { FeedLink } from '../../../../../core/calendar/FeedLink'
import { SECOND } from '../../../../../core/time/iso'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { announce } from '../../../app/Announcer'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { copyText } from '../../../app/system/copyText'
import { useTimeZone } from '../../../app/system/useTimeZone'
import type { CardIds } from '../../../components/settings/CardWords'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import styles from './CalendarGroup.module.css'

/** The followed matches for a calendar program that subscribes to them. */
export function CalendarGroup() {
  const timeZone = useTimeZone()
  const link = useSnapshot(({ build, follows }) => FeedLink.https(build.serverBaseURL, follows, timeZone))
  return (
    <SettingsCard
      icon={<CalendarLtrRegular />}
      title={SettingsCopy.calendarFeed}
      description={link ? SettingsCopy.calendarFeedLine : SettingsCopy.noFeedLink}
      control={link && ((ids) => <LinkField ids={ids} link={link} />)}
    />
  )
}

function LinkField({ ids, link }: { ids: CardIds; link: string }) {
  const [isCopied, setIsCopied] = useState(false)
  const copy = () => {
    // When the copy fails, the button keeps its words and nothing is announced, so neither the eye
    // nor a screen reader is told of a copy that did not happen.
    if (!copyText(link)) return
    setIsCopied(true)
    announce(SettingsCopy.copied)
    // The button goes back to its first words by itself, ready for another copy. The timer counts
    // in milliseconds, so SECOND must too.
    setTimeout(() => setIsCopied(false), 2 * SECOND)
  }
  // Focus selects the whole link, so it can also be copied by keyboard without the button.
  return (
    <>
      <Input
        className={styles.link}
        readOnly
        value={link}
        aria-labelledby={ids.titleId}
        aria-describedby={ids.descriptionId}
        onFocus={(event) => event.target.select()}
      />
      <Button className={styles.copy} onClick={copy}>
        {isCopied ? SettingsCopy.copied : SettingsCopy.copyLink}
      </Button>
    </>
  )
}
