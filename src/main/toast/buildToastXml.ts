import type { NotificationAction } from '../../core/alerts/NotificationActions'
import type { NotificationContent } from '../../core/alerts/NotificationContentFactory'
import { fileUrlOf } from './fileUrlOf'
import { encodeToastArguments } from './ToastActivation'

interface Input {
  content: NotificationContent
  /** The notification's own. */
  identifier: string
  actions: readonly NotificationAction[]
  /** The image beside the text. */
  crestPath?: string
}

/** Windows shows no more of either. */
const mostLines = 3
const mostButtons = 5

/** The document by which Windows shows a notification, on one line. */
export function buildToastXml({ content, identifier, actions, crestPath }: Input): string {
  const { title, subtitle, body, sound, categoryIdentifier, userInfo } = content
  const argumentsOf = (actionId?: string) =>
    encodeToastArguments({ notificationId: identifier, actionId, userInfo })
  // An alarm's backup stays on the screen, which Windows only grants to a toast with buttons.
  const scenario = categoryIdentifier === 'ALARM' && actions.length > 0 ? 'reminder' : undefined
  const lines = [title, subtitle, body].filter((line) => line.trim() !== '').slice(0, mostLines)
  const crest = crestPath === undefined ? undefined : fileUrlOf(crestPath)
  const buttons = actions.slice(0, mostButtons).map((action) =>
    tag('action', {
      content: action.title,
      arguments: argumentsOf(action.identifier),
      activationType: action.foreground ? 'foreground' : 'background',
    }),
  )
  const binding = [
    ...lines.map((line) => element('text', {}, escapeXml(line))),
    crest === undefined ? '' : tag('image', { placement: 'appLogoOverride', src: crest }),
  ]
  return element(
    'toast',
    { launch: argumentsOf(), activationType: 'foreground', scenario },
    element('visual', {}, element('binding', { template: 'ToastGeneric' }, ...binding)),
    buttons.length > 0 ? element('actions', {}, ...buttons) : '',
    // The program plays a sound of its own itself.
    sound.kind === 'default' ? '' : tag('audio', { silent: 'true' }),
  )
}

/** Fit for text and for a quoted attribute, without the characters that no XML may hold. */
export function escapeXml(text: string): string {
  return (
    text
      .replaceAll('&', '&amp;')
      .replaceAll('<', '&lt;')
      .replaceAll('>', '&gt;')
      .replaceAll('"', '&quot;')
      .replaceAll("'", '&apos;')
      // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what goes.
      .replace(/[\u0000-\u0008\u000b\u000c\u000e-\u001f\ufffe\uffff\p{Surrogate}]/gu, '')
  )
}

type Attributes = Readonly<Record<string, string | undefined>>

function element(name: string, attributes: Attributes, ...content: readonly string[]): string {
  return `<${name}${written(attributes)}>${content.join('')}</${name}>`
}

function tag(name: string, attributes: Attributes): string {
  return `<${name}${written(attributes)}/>`
}

function written(attributes: Attributes): string {
  return Object.entries(attributes)
    .map(([name, value]) => (value === undefined ? '' : ` ${name}="${escapeXml(value)}"`))
    .join('')
}
