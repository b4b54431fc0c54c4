/*
 * Drives the shared screen object through an X display: it moves the pointer, swaps the monitors,
 * and waits until the getters and events show the result.
 */
import { expect, test } from 'vitest'
import type { XTestExtension } from 'x11'
import { answer } from './desktop/Desktop'
import { arrangeMonitors } from './monitors'
import { screen } from './screen'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'

const world = onDisplay()

test('the pointer and the display are known without asking', async () => {
  const [display] = screen.getAllDisplays()
  expect(display).toMatchObject({ bounds: { x: 0, y: 0, width: 1440, height: 900 }, scaleFactor: 1 })
  // This rectangle lies right of the display and shares no pixel with it, so the nearest display
  // is the answer.
  expect(screen.getDisplayMatching({ x: 5000, y: 0, width: 10, height: 10 })).toEqual(display)
  const hand = await answer<XTestExtension>((reply) => world.screen.X.require('xtest', reply))
  hand.FakeInput(hand.MotionNotify, 0, 0, 0, 321, 123)
  await eventually(() => expect(screen.getCursorScreenPoint()).toEqual({ x: 321, y: 123 }))
})

test('a display keeps its id when the one before it goes', async () => {
  const { X, root } = world.screen
  const desk = { x: 0, y: 0, width: 1000, height: 900 }
  const side = { x: 1000, y: 0, width: 440, height: 600 }
  const heard: string[] = []
  screen.on('display-added', (_event, { label }) => heard.push(`${label} added`))
  screen.on('display-removed', (_event, { label }) => heard.push(`${label} removed`))

  await arrangeMonitors(X, root, { Desk: desk, Side: side })
  // Additions are told before removals. The display known until now has another name, hence
  // another id, so it counts as removed.
  await eventually(() => expect(heard).toEqual(['Desk added', 'Side added', 'screen removed']))
  expect(screen.getPrimaryDisplay().label).toBe('Desk')
  const second = screen.getDisplayMatching({ x: 1100, y: 100, width: 50, height: 50 })
  expect(second).toMatchObject({ label: 'Side', bounds: side, workAreaSize: { width: 440, height: 600 } })

  // Emptied in place, because the listeners above keep pushing to this same array.
  heard.length = 0
  await arrangeMonitors(X, root, { Side: side })
  await eventually(() => expect(screen.getAllDisplays()).toHaveLength(1))
  expect(heard).toEqual(['Desk removed'])
  // With Desk gone, Side is first in the list and so primary; its id comes from its name, not its
  // place.
  expect(screen.getPrimaryDisplay().id).toBe(second.id)
})
