/*
 * Checks the router's visible state together with how often it tells its listeners. `watched`
 * gives each test a fresh router and a counter, and `changesOf` measures the notifications of a
 * single step.
 */
import { expect, test } from 'vitest'
import type { Route } from './Route'
import { Router } from './Router'

const match: Route = { kind: 'event', id: 'm1' }
const team: Route = { kind: 'team', id: 't1' }

function watched() {
  const router = new Router()
  let changes = 0
  router.onChange(() => changes++)
  return {
    router,
    changesOf(act: () => unknown): number {
      // Counting from here leaves out the changes made by earlier steps.
      const before = changes
      act()
      return changes - before
    },
  }
}

test('screens are pushed over a tab and a tab empties them', () => {
  const { router, changesOf } = watched()
  expect(changesOf(() => router.back())).toBe(0)
  router.select(match)
  // The copy is a different object with the same key, so pushing it over itself neither grows the
  // stack nor tells listeners.
  expect(changesOf(() => router.push({ ...match }))).toBe(0)
  router.push(team)
  router.push(match)
  expect(router.stack).toEqual([match, team, match])
  router.show(match)
  expect([router.tab, ...router.stack]).toEqual([{ kind: 'following' }, match])
  router.push({ kind: 'browse' })
  expect([router.current, router.canGoBack]).toEqual([{ kind: 'browse' }, false])
  // Selecting the tab already shown still emits once, since resetting the stack emits even when it
  // was empty.
  expect(changesOf(() => router.select({ kind: 'browse' }))).toBe(1)
})

test('a label lasts as long as its screen', () => {
  const { router, changesOf } = watched()
  // The team is not on the stack yet, so its label is dropped.
  expect(changesOf(() => router.remember({ title: 'Arsenal' }, team))).toBe(0)
  router.push(team)
  expect(changesOf(() => router.remember({ title: 'Arsenal' }, team))).toBe(1)
  expect(changesOf(() => router.remember({ title: 'Arsenal' }, team))).toBe(0)
  router.push(match)
  router.back()
  // Going back removed just the match, so the team's label stays.
  expect([...router.screenLabels.values()]).toEqual([{ title: 'Arsenal' }])
  router.back()
  router.push(team)
  // Popping the team discarded its label; pushing it again starts without one.
  expect(router.screenLabels.size).toBe(0)
})

test('a request is taken once', () => {
  const { router, changesOf } = watched()
  router.focusRecent()
  expect(changesOf(() => expect(router.takeRecentFocus()).toBe(true))).toBe(1)
  expect(changesOf(() => expect(router.takeRecentFocus()).toBe(false))).toBe(0)
  router.focusWeek(5)
  router.focusWeek()
  // The later request without a time replaced the 5.
  expect(router.takeWeekFocus()).toBeUndefined()
})

test('Browse follows the favourites until the person picks a sport', () => {
  const { router, changesOf } = watched()
  router.followFavourites(['football', 'esports'], ['esports'])
  expect([router.browse.sport, router.browse.sportChosen]).toEqual(['esports', false])
  // Three writes to `browse` and the tab selection make four changes.
  expect(changesOf(() => router.findTeams('football'))).toBe(4)
  expect(changesOf(() => router.followFavourites(['football', 'esports'], ['esports']))).toBe(0)
  // Football is no longer served, so even a picked sport gives way and the choice is cleared.
  router.followFavourites(['esports'], [])
  expect([router.browse.sport, router.browse.sportChosen]).toEqual(['esports', false])
})
