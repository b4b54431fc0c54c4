import { Fragment } from 'react'
import { Crest } from '../identity/Crest'
import { fixture } from '../identity/fixture'
import type { Side } from '../identity/Side'
import styles from './MatchRow.module.css'
import type { MatchRowProps } from './MatchRowProps'
import { MatchStatus } from './MatchStatus'
import { rowLabel } from './matchRowWords'
import { ReminderToggle } from './ReminderToggle'
import frame from './row.module.css'

/** A match in any list: its day, both sides, then when it starts or how it stands. */
export function MatchRow(props: MatchRowProps) {
  const {
    state = 'scheduled',
    density = 'regular',
    when,
    accessory,
    caption,
    competition,
    chips = [],
  } = props
  const isRegular = density === 'regular'
  // Its button says all of it in one sentence.
  const isSaid = Boolean(props.onOpen) || undefined
  const hasDetail = Boolean(competition) || chips.length > 0
  return (
    <div
      className={`${frame.row} ${styles.row}`}
      data-density={density}
      data-state={state}
      data-clickable={props.onOpen ? true : undefined}
      data-when={when ? undefined : 'none'}
      data-lines={hasDetail || caption ? undefined : 'one'}
    >
      {isRegular && when && (
        <span className={styles.day} aria-hidden={isSaid}>
          {when}
        </span>
      )}
      <div className={styles.main}>
        <Fixture {...props} />
        {hasDetail && (
          <div className={styles.detail}>
            {competition && (
              <span className={styles.competition} aria-hidden={isSaid}>
                {competition}
              </span>
            )}
            {chips.map((chip, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the tags hold no state.
              <Fragment key={index}>{chip}</Fragment>
            ))}
          </div>
        )}
        {caption && (
          <div className={styles.caption} aria-hidden={isSaid}>
            {caption}
          </div>
        )}
      </div>
      <div className={styles.trailing}>
        <div className={styles.status} aria-hidden={isSaid}>
          <MatchStatus match={props} hasDayColumn={isRegular} />
        </div>
        {accessory && <div className={styles.control}>{accessory}</div>}
      </div>
      {isRegular && <Bell {...props} />}
    </div>
  )
}

function Fixture({ home, away, onOpen, dayId, ...match }: MatchRowProps) {
  const text = fixture(home, away)
  // The flyout is looked at for a second: its crests come with its words.
  const isEager = match.density === 'compact'
  return (
    <div className={styles.fixture}>
      <span className={styles.crests}>
        <SmallCrest {...home} eager={isEager} />
        {away.name && <SmallCrest {...away} eager={isEager} />}
      </span>
      {onOpen ? (
        <button
          type="button"
          className={`${frame.open} ${styles.names}`}
          aria-label={rowLabel({ home, away, ...match })}
          // The sentence names the day only of a match to come.
          aria-description={match.state === 'finished' ? match.when : undefined}
          aria-describedby={dayId}
          onClick={onOpen}
        >
          {text}
        </button>
      ) : (
        <div className={styles.names}>{text}</div>
      )}
    </div>
  )
}

function SmallCrest({ name, crest, primary, ink, eager }: Side & { eager: boolean }) {
  return <Crest name={name} src={crest} fill={primary} text={ink} size={16} eager={eager} />
}

/** A match that has started keeps the bell's room, so that its columns line up with those around it. */
function Bell(props: MatchRowProps) {
  const { state = 'scheduled', reminderMenu, onToggleReminder } = props
  if (!reminderMenu && !onToggleReminder) return null
  return (
    <div className={styles.bell}>
      {state === 'scheduled' && (reminderMenu ?? <ReminderToggle {...props} />)}
    </div>
  )
}
