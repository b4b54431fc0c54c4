import { isObject, type JsonObject } from '../json/codec'
import { parseIso } from '../time/iso'

/**
 * Reads the time and the kind of a crash from a text report: a line of JSON, then a JSON document. Only plain
 * codes are taken, so nothing else that a report holds can reach anybody.
 */
export const CrashReportParser = {
  parse(report: string): { time?: number; type?: string } {
    const [, header = '', body = ''] = /^([^\n]*)\n?(.*)$/s.exec(report) ?? []
    const facts = objectOf(header)
    if (!facts) return {}
    const { timestamp, bug_type } = facts
    const time = typeof timestamp === 'string' ? CrashReportParser.timestamp(timestamp) : undefined
    const type = exceptionType(body) ?? bugType(bug_type)
    return { ...(time !== undefined && { time }), ...(type !== undefined && { type }) }
  },

  /** "2026-11-04 21:14:03.00 +0700" */
  timestamp(text: string): number | undefined {
    const parts = /^ *([\d-]{10}) +((?!24)\d\d:\d\d:\d\d)(?:\.[^ ]*)? +([+-]\d{4}) *$/.exec(text)
    return parts ? parseIso(`${parts[1]}T${parts[2]}${parts[3]}`) : undefined
  },
}

/** "EXC_BAD_ACCESS (SIGSEGV)" */
function exceptionType(body: string): string | undefined {
  const exception = objectOf(body)?.exception
  if (!isObject(exception) || !isCode(exception.type)) return undefined
  return isCode(exception.signal) ? `${exception.type} (${exception.signal})` : exception.type
}

function bugType(value: unknown): string | undefined {
  return typeof value === 'string' && /^[0-9]{1,6}$/.test(value) ? `bug type ${value}` : undefined
}

function isCode(value: unknown): value is string {
  return typeof value === 'string' && /^[A-Z0-9_]{1,64}$/.test(value)
}

function objectOf(text: string): JsonObject | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return isObject(value) ? value : undefined
  } catch {
    return undefined
  }
}
