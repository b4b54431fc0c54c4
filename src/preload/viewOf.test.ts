/*
 * Checks that `viewOf` keeps a listed view and turns anything else into `app`.
 */
import { expect, test } from 'vitest'
import { viewOf } from './viewOf'

test('a page without a bridge of its own counts as the main window’s', () => {
  const views = ['?view=stream&theme=dark', '?view=audio', '?view=gallery', ''].map(viewOf)
  expect(views).toEqual(['stream', 'app', 'app', 'app'])
})
