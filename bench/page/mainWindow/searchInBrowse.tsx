import aliases from '../../../resources/aliases.json'
import type { CompetitionSummary } from '../../../src/core/model/CompetitionSummary'
import type { Sport } from '../../../src/core/model/Sport'
import { AliasTable } from '../../../src/core/nicknames/AliasRow'
import { nav, searchBrowse } from '../../../src/renderer/src/app/navigation/nav'
import { openWindow, until } from './openWindow'

// Browse over a sport of a thousand competitions and one of hundreds.

/** Cricket shows each competition twice: among the popular ones, too. */
const allRows = { football: 1000, cricket: 800 }
const countries = ['Argentina', 'Brazil', 'Chile', 'Denmark', 'England', 'France', 'Greece', 'Hungary']

async function openBrowse(): Promise<void> {
  const football = catalogueOf('football', allRows.football)
  const cricket = catalogueOf('cricket', allRows.cricket / 2)
  const table = AliasTable.decodeOrThrow({ version: '', rows: aliases })
  nav.select('browse')
  const state = { catalog: { football, cricket }, footballGeneration: 2 }
  await openWindow(state, () => rows() >= football.length, { aliases: table })
}

/** Leaves nearly all of them on the page. */
async function typeFirstLetter(): Promise<void> {
  searchBrowse('a')
  await until(() => document.querySelector('section[aria-label="Teams"]') === null && rows() >= 900)
}

/** From the key to the laid-out rows: a club by its nickname, and the competitions with these letters. */
async function typeSecondLetter(): Promise<void> {
  searchBrowse('ar')
  await until(() => document.querySelector('section[aria-label="Teams"]') !== null)
  document.body.getBoundingClientRect()
}

async function showWholeSport(): Promise<void> {
  searchBrowse('')
  await until(() => rows() === (nav.router.browse.sport === 'football' ? allRows.football : allRows.cricket))
}

/** From the press to the first rows. The others come while the person looks at these. */
async function chooseOtherSport(): Promise<void> {
  const before = firstRow()
  const { browse } = nav.router
  browse.sport = browse.sport === 'football' ? 'cricket' : 'football'
  await until(() => firstRow() !== before)
  document.body.getBoundingClientRect()
}

function catalogueOf(sport: Sport, length: number): CompetitionSummary[] {
  return Array.from({ length }, (_, index) => league(sport, index))
}

function league(sport: Sport, index: number): CompetitionSummary {
  return {
    id: `${sport}:lg:${index}`,
    sport,
    name: `${index % 3 === 0 ? 'Regional' : 'National'} League ${index}`,
    country: countries[index % countries.length]!,
    type: 'league',
    capabilities: { live: true, events: true, standings: true, bracket: false, lineups: true, clips: false },
  }
}

const rows = () => document.querySelectorAll('.ty-list-row').length
const firstRow = () => document.querySelector('.ty-list-row__open')?.getAttribute('aria-label')

Object.assign(window, { openBrowse, typeFirstLetter, typeSecondLetter, showWholeSport, chooseOtherSport })
