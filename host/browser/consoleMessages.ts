/*
 * Brings three kinds of browser events into one form and hands them to a single callback: console
 * calls, uncaught exceptions and entries of the browser's log. The first two can carry the id of
 * their context, by which the caller finds the frame; log entries come without one. This code only
 * listens, so the session's Runtime and Log domains have to be enabled elsewhere.
 */
import type { Session } from './Chromium'

export interface ConsoleMessage {
  message: string
  level: 'debug' | 'info' | 'warning' | 'error'
  lineNumber: number
  sourceId: string
}

interface Value {
  type: string
  subtype?: string
  value?: unknown
  unserializableValue?: string
  description?: string
}

interface Thrown {
  text: string
  lineNumber: number
  url?: string
  exception?: Value
  executionContextId?: number
}

/**
 * Words that are missing here, such as "log", count as 'info'.
 */
const levels: Record<string, ConsoleMessage['level']> = {
  assert: 'error',
  debug: 'debug',
  error: 'error',
  verbose: 'debug',
  warning: 'warning',
}

/** Tells what a document writes to its console, the errors that nobody caught, and what the browser says of it. */
export function followConsole(
  line: Session,
  tell: (contextId: number | undefined, message: ConsoleMessage) => void,
): void {
  line.on<{ type: string; args: Value[]; executionContextId: number }>(
    'Runtime.consoleAPICalled',
    ({ type, args, executionContextId }) =>
      tell(executionContextId, {
        message: args.map(textOf).join(' '),
        level: levels[type] ?? 'info',
        lineNumber: 0,
        sourceId: '',
      }),
  )
  // The browser counts these lines from 0, hence the 1 added. "Uncaught" with an error described
  // as "Error: no" and a stack becomes "Uncaught Error: no".
  line.on<{ exceptionDetails: Thrown }>('Runtime.exceptionThrown', ({ exceptionDetails: thrown }) =>
    tell(thrown.executionContextId, {
      message: `${thrown.text} ${thrown.exception ? firstLineOf(thrown.exception) : ''}`.trim(),
      level: 'error',
      lineNumber: thrown.lineNumber + 1,
      sourceId: thrown.url ?? '',
    }),
  )
  line.on<{ entry: { text: string; level: string; url?: string; lineNumber?: number } }>(
    'Log.entryAdded',
    ({ entry }) =>
      tell(undefined, {
        message: entry.text,
        level: levels[entry.level] ?? 'info',
        lineNumber: entry.lineNumber ?? 0,
        sourceId: entry.url ?? '',
      }),
  )
}

/** As the console joins the values into one line. */
function textOf(value: Value): string {
  // Arrays, errors and the like have a subtype and go on to the next line, where their description
  // is used.
  if (value.type === 'object' && value.subtype === undefined) return '[object Object]'
  // NaN, -0 and big integers come only as unserializableValue. The ?? keeps values such as 0,
  // false and an empty text, and undefined ends up as its type, "undefined".
  return String(value.unserializableValue ?? value.value ?? value.description ?? value.type)
}

/**
 * An error's description holds its stack as well, of which only the first line is kept.
 */
function firstLineOf(value: Value): string {
  return textOf(
    value.subtype === 'error' ? { ...value, description: value.description?.split('\n')[0] } : value,
  )
}
