// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { Route } from '../../../../core/shell/Route'
import { nav, searchBrowse } from './nav'
import { WindowNavigator } from './WindowNavigator'

const match: Route = { kind: 'event', id: 'm1' }

test('Settings stands in a tab’s place', () => {
  const navigator = new WindowNavigator()
  navigator.push(match)
  navigator.select('settings')
  // Choosing Settings selects the router's current tab again, which takes the pushed match off the
  // stack.
  expect([navigator.section, navigator.canGoBack]).toEqual(['settings', false])
  navigator.push(match)
  // A match is no tab, so pushing it leaves Settings as the section underneath; going back then
  // returns there.
  expect([navigator.section, navigator.stack]).toEqual(['settings', [match]])
  navigator.back()
  expect(navigator.section).toBe('settings')
  navigator.select('following')
  expect(navigator.section).toBe('following')
})

test('the main process moves the window', () => {
  const navigator = new WindowNavigator()
  navigator.apply({ how: 'push', route: { kind: 'settings' } })
  expect(navigator.section).toBe('settings')
  navigator.apply({ how: 'show', route: { kind: 'browse' } })
  expect(navigator.section).toBe('browse')
  // A focus with the Following route is complete in itself: `apply` returns before it shows the
  // route.
  navigator.apply({ how: 'show', route: { kind: 'following' }, focus: { kind: 'weekTop' } })
  expect([navigator.section, navigator.router.takeWeekTopFocus()]).toEqual(['following', true])
  // For another route the focus is set first and the page is shown as well, so both are found
  // afterwards.
  navigator.apply({ how: 'show', route: match, focus: { kind: 'week', time: 7 } })
  expect([navigator.router.takeWeekFocus(), navigator.stack]).toEqual([7, [match]])
})

test('typing searches in Browse and emptying the box goes nowhere', () => {
  // `nav` is shared by the tests from here on, so each one begins where the last left the window.
  nav.push({ kind: 'team', id: 't1' })
  searchBrowse('a')
  expect([nav.section, nav.canGoBack, nav.router.browse.query]).toEqual(['browse', false, 'a'])
  nav.push(match)
  // Empty text clears the query but leaves the match on screen, though it lies over Browse.
  searchBrowse('')
  expect([nav.stack, nav.router.browse.query]).toEqual([[match], ''])
})

test('a search begins with teams on another page, and keeps its scope on Browse', () => {
  const { browse } = nav.router
  nav.select('browse')
  // Browse's own page is in front with nothing over it, so typing has no reason to reset the
  // scope.
  browse.scope = 'players'
  searchBrowse('saka')
  expect(browse.scope).toBe('players')

  nav.select('settings')
  searchBrowse('a')
  expect([nav.section, browse.scope]).toEqual(['browse', 'teams'])
})
