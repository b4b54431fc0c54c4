/*
 * Fixes the exact text that a toast is made of: its XML, the arguments that a click brings back,
 * its tag and the address of its crest. An alert passes through NotificationContentFactory and
 * actionsOf into buildToastXml, and several results are compared whole, so even the order of
 * attributes counts. The cases share no changing state and need no order.
 */
import { describe, expect, it } from 'vitest'
import { type AlertCategory, ComposedAlert } from '../../core/alerts/ComposedAlert'
import { actionsOf } from '../../core/alerts/NotificationActions'
import { NotificationContentFactory } from '../../core/alerts/NotificationContentFactory'
import { buildToastXml, escapeXml } from './buildToastXml'
import { fileUrlOf } from './fileUrlOf'
import { encodeToastArguments, parseToastArguments } from './ToastActivation'
import { fnv1a64, toastTag } from './toastTag'

const make = (fields: Partial<ComposedAlert>) =>
  ComposedAlert.make({ identifier: 'a', title: 'Title', body: 'Body', timeSensitive: false, ...fields })

/**
 * An empty category takes away the buttons but leaves the alert itself as it is, so a test can
 * tell what depends on the buttons.
 */
function documentOf(alert: ComposedAlert, crestPath?: string, category: AlertCategory | '' = alert.category) {
  const content = NotificationContentFactory.make(alert)
  const actions = category === '' ? [] : actionsOf(category)
  return buildToastXml({ content, identifier: alert.identifier, actions, crestPath })
}

describe('the document', () => {
  it('holds a digest, word for word', () => {
    const digest = make({
      identifier: 'digest:week:2026-10-12',
      title: 'Your week',
      body: '3 matches',
      category: 'DIGEST',
      digest: 'week',
    })
    // Values are percent-encoded first and the joined text is escaped for XML afterwards: the
    // colon in the identifier becomes %3A, then the & between fields becomes &amp;. The button
    // repeats the launch arguments with its action between id and info.
    expect(documentOf(digest)).toBe(
      '<toast launch="id=digest%3Aweek%3A2026-10-12&amp;info=%7B%22digest%22%3A%22week%22%7D" activationType="foreground">' +
        '<visual><binding template="ToastGeneric"><text>Your week</text><text>3 matches</text></binding></visual>' +
        '<actions><action content="Open" arguments="id=digest%3Aweek%3A2026-10-12&amp;action=OPEN&amp;info=%7B%22digest%22%3A%22week%22%7D" activationType="foreground"/></actions>' +
        '</toast>',
    )
  })

  it('holds a match with its crest, its own sound and all its buttons', () => {
    // The body carries a vertical tab, which must vanish, between a tab and a line feed, which
    // must stay. The named sound appears in the document only as silent audio.
    const goal = make({
      eventId: 'fb:m:1',
      title: 'Goal <1–0>',
      subtitle: 'Lund & "Dahl"',
      body: '\t12\u000b’\n',
      sound: 'horn',
    })
    // With an empty action this gives the launch arguments, with 'action=OPEN&amp;' those of a
    // button.
    const args = (action: string) => `id=a&amp;${action}info=%7B%22eventId%22%3A%22fb%3Am%3A1%22%7D`
    expect(documentOf(goal, 'C:\\Users\\A B\\x.png')).toBe(
      `<toast launch="${args('')}" activationType="foreground">` +
        '<visual><binding template="ToastGeneric">' +
        '<text>Goal &lt;1–0&gt;</text><text>Lund &amp; &quot;Dahl&quot;</text><text>\t12’\n</text>' +
        '<image placement="appLogoOverride" src="file:///C:/Users/A%20B/x.png"/>' +
        '</binding></visual><actions>' +
        `<action content="Open" arguments="${args('action=OPEN&amp;')}" activationType="foreground"/>` +
        `<action content="Mute match" arguments="${args('action=MUTE&amp;')}" activationType="background"/>` +
        '</actions><audio silent="true"/></toast>',
    )
  })

  it('stays on the screen only for an alarm with a button', () => {
    // The scenario needs both the ALARM category and a button. Taking away the buttons, or
    // changing the category to REMINDER, must each remove it.
    const alarm = make({ category: 'ALARM', eventId: 'fb:m:1' })
    expect(documentOf(alarm)).toContain('activationType="foreground" scenario="reminder">')
    expect(documentOf(alarm, undefined, '')).not.toContain('scenario')
    expect(documentOf(make({ category: 'REMINDER', eventId: 'fb:m:1' }))).not.toContain('scenario')
  })

  it('leaves out what is empty or can not be drawn', () => {
    // A blank title counts as empty, and a relative crest path has no file address, so neither
    // leaves an element behind.
    const bare = make({ title: ' ', body: '', silent: true })
    expect(documentOf(bare, 'crests/x.png', '')).toBe(
      '<toast launch="id=a" activationType="foreground"><visual><binding template="ToastGeneric"></binding></visual><audio silent="true"/></toast>',
    )
  })

  it('holds no character that XML lacks', () => {
    expect(escapeXml(`'\u0000\u0008\t\n\r\u000c\u001f\ufffe\uffffé⚽🏀\ud83c`)).toBe('&apos;\t\n\ré⚽🏀')
  })
})

describe('the arguments of a click', () => {
  it('come back as they were written', () => {
    // The address holds &, =, a quote, a space and +, which would split or change the fields if
    // they were written raw.
    const click = {
      notificationId: 'rem:fb:m:1:15',
      userInfo: { eventId: 'fb:m:1', watchURL: 'x?a=1&b="é +"' },
    }
    for (const activation of [
      click,
      { ...click, actionId: 'WATCH' },
      { notificationId: 'ü', userInfo: {} },
    ]) {
      expect(parseToastArguments(encodeToastArguments(activation))).toEqual(activation)
    }
    // The first id wins, an empty action counts as none, the number in info is dropped while the
    // string stays, and a field without a value is ignored.
    expect(parseToastArguments('?id=a&action=&id=b&info=%7B%22a%22%3A1%2C%22b%22%3A%22c%22%7D&x')).toEqual({
      notificationId: 'a',
      userInfo: { b: 'c' },
    })
  })

  // Refused are values that are no text, a missing or empty id, and info that is not a JSON
  // object; %5B%5D is an empty array.
  it.each([
    undefined,
    7,
    '',
    'action=OPEN',
    'id=',
    'id=a&info=',
    'id=a&info=%5B%5D',
    'id=a&info=1',
    'id=a&info=x',
  ])('are none of ours: %j', (text) => expect(parseToastArguments(text)).toBeUndefined())
})

it('shortens a long identifier so that it stays its own', () => {
  // At 64 characters the identifier is kept. At 65 it becomes 47 characters, a tilde and 16
  // digits, 64 again. Both long ones share their first 47, so only the hash tells them apart.
  const long = 'x'.repeat(64)
  expect(toastTag(long)).toBe(long)
  expect(toastTag(`${long}1`)).toMatch(/^x{47}~[0-9a-f]{16}$/)
  expect(toastTag(`${long}1`)).not.toBe(toastTag(`${long}2`))
  expect(['', 'a', 'foobar'].map(fnv1a64)).toEqual([
    'cbf29ce484222325',
    'af63dc4c8601ec8c',
    '85944171f73967e8',
  ])
})

// Doubled and mixed slashes collapse after a drive letter, a network host becomes the host of the
// address, and # is encoded so that it starts no fragment. Paths that are relative, even to a
// drive, have no address.
it.each([
  ['c:/Users//A B\\ü.png', 'file:///C:/Users/A%20B/%C3%BC.png'],
  ['\\\\nas\\crests\\a/b.png', 'file://nas/crests/a%2Fb.png'],
  ['/home/a b/#1.png', 'file:///home/a%20b/%231.png'],
  ['crests/x.png', undefined],
  ['C:x.png', undefined],
])('the address of %s', (path, url) => expect(fileUrlOf(path)).toBe(url))
