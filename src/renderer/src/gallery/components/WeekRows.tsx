/*
 * Turns a list of keys into match rows: what a row says comes from the fixed table below, and
 * whether its reminder is on comes from the caller's set. Pressing a bell passes the row's key to
 * `toggle`, and the row changes only when the caller hands down a new set. Lists given the same
 * set therefore agree.
 */
import { Bookmark16Regular } from '@fluentui/react-icons/svg/bookmark'
import { Warning16Regular } from '@fluentui/react-icons/svg/warning'
import { Chip } from '../../components/Chip'
import { MatchRow } from '../../components/rows/MatchRow'
import type { MatchRowProps } from '../../components/rows/MatchRowProps'
import { RowGroup } from '../../components/rows/RowGroup'
import { row, teams } from '../teams'
import { nothing } from './nothing'

/** The rows whose reminder is on, by their keys. */
export interface Reminders {
  /**
   * Owned by the caller and only read here.
   */
  reminders: ReadonlySet<string>
  toggle: (key: string) => void
}

/**
 * A new match needs its key here and an entry in `matches`; the Record type turns a missing entry
 * into a compile error.
 */
type RowKey = 'ars-lee' | 'navi-ts' | 'che-mci' | 'ars-che' | 'gir-sev' | 'liv-tot' | 'rma-bar'

export function WeekRows({ keys, reminders, toggle }: Reminders & { keys: readonly RowKey[] }) {
  // Rows keep the order of `keys`, where a key may stand only once because it is also the React
  // key. The reminder and the handlers follow the spread, so they win over anything in the table.
  return (
    <RowGroup label="My Week">
      {keys.map((key) => (
        <MatchRow
          key={key}
          {...matches[key]}
          reminder={reminders.has(key)}
          onToggleReminder={() => toggle(key)}
          onOpen={nothing}
        />
      ))}
    </RowGroup>
  )
}

/**
 * A match to come has a `time` and no `state`; one under way or at the break has a `state` and a
 * `clock`; a finished one has neither time nor clock. 'rma-bar' carries its score together with
 * `scoresHidden`, so the hiding is left to the row. Chips sit in arrays and need keys of their
 * own.
 */
const matches: Record<RowKey, MatchRowProps> = {
  'ars-lee': {
    when: 'Saturday',
    time: '17:45',
    home: row(teams.arsenal),
    away: row(teams.leeds),
    competition: 'FA Cup, third round',
  },
  'navi-ts': {
    when: 'Saturday',
    time: '18:30',
    home: row(teams.navi),
    away: row(teams.spirit),
    competition: 'IEM Rio, quarter-final, best of 3',
    chips: [
      <Chip key="clash" tone="accent" icon={<Warning16Regular />}>
        Clash
      </Chip>,
    ],
  },
  'che-mci': {
    when: 'Sunday',
    time: '16:30',
    home: row(teams.chelsea),
    away: row(teams.city),
    competition: 'Premier League, matchweek 14',
  },
  'ars-che': {
    when: 'Today',
    state: 'live',
    clock: "63'",
    score: { home: '2', away: '1' },
    home: row(teams.arsenal),
    away: row(teams.chelsea),
    competition: 'Premier League, matchweek 13',
  },
  'gir-sev': {
    when: 'Today',
    state: 'break',
    clock: 'HT',
    score: { home: '1', away: '1' },
    home: row(teams.girona),
    away: row(teams.sevilla),
    competition: 'LaLiga, matchday 14',
  },
  'liv-tot': {
    when: 'Yesterday',
    state: 'finished',
    score: { home: '3', away: '1' },
    home: row(teams.liverpool),
    away: row(teams.spurs),
    competition: 'Premier League, matchweek 13',
    chips: [
      <Chip key="later" icon={<Bookmark16Regular />}>
        Watch later
      </Chip>,
    ],
  },
  'rma-bar': {
    when: 'Today',
    state: 'live',
    clock: "78'",
    score: { home: '2', away: '2' },
    scoresHidden: true,
    home: row(teams.madrid),
    away: row(teams.barcelona),
    competition: 'LaLiga, matchday 14',
  },
}
