// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { Timeline, type TimelineIncident } from './Timeline'

afterEach(cleanup)

/**
 * The items below copy this goal and replace only what they test.
 */
const goal: TimelineIncident = {
  kind: 'incident',
  id: 'a',
  minute: "23'",
  side: 'home',
  type: 'goal',
  text: 'Okoro',
}

test('each incident is one sentence, and its minute is drawn by what it was', () => {
  render(
    <Timeline
      homeName="Rovers"
      awayName="United"
      items={[
        { ...goal, detail: 'Penalty' },
        { kind: 'period', id: 'b', text: 'HT 1–0' },
        { ...goal, id: 'c', minute: "45+2'", side: 'away', type: 'second-yellow', text: 'Brandt' },
        { ...goal, id: 'd', icon: 'W', spoken: 'wicket', chip: 'plain' },
        { ...goal, id: 'e', spoken: '', detail: 'Own goal' },
      ]}
    />,
  )
  const items = screen.getAllByRole('listitem')
  // Keeps the parts a screen reader is given: an incident's one sentence, or a period's visible
  // text. The drawn parts are marked as hidden and fall out.
  const spoken = items.map((item) =>
    [...item.children].filter((part) => !part.hasAttribute('aria-hidden')).map((part) => part.textContent),
  )
  // The last incident has an empty `spoken`, so the type's word goes together with its comma.
  expect(spoken.flat()).toEqual([
    '23 minutes, Rovers, goal, Okoro, Penalty',
    'HT 1–0',
    '45 plus 2 minutes, United, second yellow card, Brandt',
    '23 minutes, Rovers, wicket, Okoro',
    '23 minutes, Rovers, Okoro, Own goal',
  ])
  // A period has no minute and so no chip. The fourth item's own "plain" wins over the "strong" of
  // a goal.
  const chips = items.map((item) => item.querySelector('[data-chip]')?.getAttribute('data-chip'))
  expect(chips).toEqual(['strong', undefined, 'red', 'plain', 'strong'])
  // Its letter stands in place of the ball.
  expect(items[3]?.querySelector('svg')).toBeNull()
})
