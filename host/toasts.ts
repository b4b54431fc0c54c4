import type { ActivationArguments, Notification } from 'electron'
import { records } from './records'

type Handler = (details: ActivationArguments) => void

let handler: Handler | undefined
/** Clicks that Windows keeps until the program has registered for them, which it then has for good. */
let kept: string[] | undefined = []
/** The latest click that came before there was a handler. */
let unheard: ActivationArguments | undefined

export function handleActivations(next: Handler): void {
  handler = next
  if (unheard) next(unheard)
  unheard = undefined
}

/** The runtime registers the program when the app first asks anything of notifications, and for no other reason. */
export function registerForClicks(): void {
  const texts = kept ?? []
  kept = undefined
  for (const text of texts) activate(text)
}

/** Windows has just started the program to hand it a click. */
export function startForClick(text: string): void {
  kept = [text]
}

/** What Windows hands back for a click on the toast itself or on one of its buttons. */
export function textOfClick(toastXml: string, button: string | undefined): string | undefined {
  const element = button === undefined ? 'toast' : 'action'
  for (const [, attributes = ''] of toastXml.matchAll(new RegExp(`<${element}\\b([^>]*)>`, 'g'))) {
    const { launch, content, arguments: text } = attributesOf(attributes)
    if (content === button) return launch ?? text ?? ''
  }
  return undefined
}

/** A click while the program runs. Only a text that names its type goes on; of any other the notification tells alone. */
export function clickToast(notification: Notification, text: string): void {
  if (/type=(action|reply)/.test(text)) activate(text)
  else notification.emit('click', {})
}

function activate(text: string): void {
  const pairs = text.split('&').map((pair) => pair.split('='))
  const { type, action, tag } = Object.fromEntries(pairs.filter(({ length }) => length === 2))
  const actionIndex = Number.parseInt(action ?? '-1', 10) || 0
  const details: ActivationArguments = {
    type: type === 'action' || type === 'reply' ? type : 'click',
    arguments: text,
    ...(type === 'action' && { actionIndex }),
  }
  if (handler) handler(details)
  else unheard = details
  const named = records.notifications.find(({ id }) => id === tag)
  if (type === 'action') named?.emit('action', { actionIndex, selectionIndex: -1 }, actionIndex, -1)
  else named?.emit('click', {})
}

function attributesOf(text: string): Record<string, string> {
  const pairs = [...text.matchAll(/(\w+)="([^"]*)"/g)]
  return Object.fromEntries(pairs.map(([, name, value = '']) => [name, value.replace(/&\w+;/g, characterOf)]))
}

const characters: Record<string, string> = {
  '&quot;': '"',
  '&apos;': "'",
  '&lt;': '<',
  '&gt;': '>',
  '&amp;': '&',
}

function characterOf(entity: string): string {
  return characters[entity] ?? entity
}
