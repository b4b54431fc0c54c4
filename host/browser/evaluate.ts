/*
 * Runs code in a page and rebuilds its result in this process. Simple values come back with the
 * first call. An object stays in the page at first, and a second call turns it into text there
 * with toText(), which fromText() reads here.
 */
import { fromText } from '../structuredText'
import cloneScript from '../structuredText.ts?script'
import type { Session } from './Chromium'

interface Evaluated {
  result: { objectId?: string; value?: unknown; unserializableValue?: string }
  exceptionDetails?: { text: string; exception?: { description?: string; value?: unknown } }
}

/** Runs code in a page and copies what it comes to, once that is settled. */
export async function evaluate(line: Session, code: string, userGesture: boolean): Promise<unknown> {
  const call = { expression: code, awaitPromise: true, userGesture }
  const { result, exceptionDetails } = await line.send<Evaluated>('Runtime.evaluate', call)
  if (exceptionDetails) {
    const { exception, text } = exceptionDetails
    // A thrown error has a description. A thrown 5 has only its value and gives "5", and the
    // general text is the last resort.
    throw new Error(exception?.description ?? String(exception?.value ?? text))
  }
  const { objectId, value, unserializableValue: odd } = result
  // Some values don't fit into JSON and come as text: "12n" becomes the big integer 12, while
  // "NaN", "-0" and "Infinity" become numbers.
  if (odd !== undefined) return odd.endsWith('n') ? BigInt(odd.slice(0, -1)) : Number(odd)
  if (!objectId) return value
  const copied = await line.send<{ result: { value?: string } }>('Runtime.callFunctionOn', {
    objectId,
    functionDeclaration: `function () { return ${cloneScript}.toText(this) }`,
    returnByValue: true,
  })
  // toText() gave no string, so there is nothing to rebuild.
  if (copied.result.value === undefined) throw new Error('An object could not be cloned.')
  return fromText(copied.result.value)
}
