import aliases from '../../../resources/aliases.json'
import type { CompetitionSummary } from '../../../src/core/model/CompetitionSummary'
import { AliasTable } from '../../../src/core/nicknames/AliasRow'
import { nav, searchBrowse } from '../../../src/renderer/src/app/navigation'
import { openWindow, until } from './openWindow'

// The search box over a football catalogue of a thousand competitions.

const countries = ['Argentina', 'Brazil', 'Chile', 'Denmark', 'England', 'France', 'Greece', 'Hungary']

async function openBrowse(): Promise<void> {
  const football = Array.from({ length: 1000 }, (_, index) => league(index))
  const table = AliasTable.decodeOrThrow({ version: '', rows: aliases })
  nav.select('browse')
  const state = { catalog: { football }, footballGeneration: 2 }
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

function league(index: number): CompetitionSummary {
  return {
    id: `fb:lg:${index}`,
    sport: 'football',
    name: `${index % 3 === 0 ? 'Regional' : 'National'} League ${index}`,
    country: countries[index % countries.length]!,
    type: 'league',
    capabilities: { live: true, events: true, standings: true, bracket: false, lineups: true, clips: false },
  }
}

const rows = () => document.querySelectorAll('.ty-list-row').length

Object.assign(window, { openBrowse, typeFirstLetter, typeSecondLetter })
