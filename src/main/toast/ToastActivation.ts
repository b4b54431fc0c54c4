import { isObject } from '../../core/json/codec'

/** A click on a notification or on one of its buttons. */
export interface ToastActivation {
  notificationId: string
  /** Absent for a click on the notification itself. */
  actionId?: string
  userInfo: Readonly<Record<string, string>>
}

/** The text that Windows hands back with a click, also to a program that it starts for it. */
export function encodeToastArguments({ notificationId, actionId, userInfo }: ToastActivation): string {
  const pairs = new URLSearchParams({ id: notificationId })
  if (actionId !== undefined) pairs.append('action', actionId)
  if (Object.keys(userInfo).length > 0) pairs.append('info', JSON.stringify(userInfo))
  return pairs.toString()
}

/** Nothing for a text that this program didn't write. */
export function parseToastArguments(text: unknown): ToastActivation | undefined {
  if (typeof text !== 'string') return undefined
  const pairs = new URLSearchParams(text)
  const notificationId = pairs.get('id')
  const userInfo = userInfoOf(pairs.get('info'))
  if (!notificationId || !userInfo) return undefined
  const actionId = pairs.get('action')
  return { notificationId, ...(actionId && { actionId }), userInfo }
}

function userInfoOf(json: string | null): Record<string, string> | undefined {
  if (json === null) return {}
  try {
    const info: unknown = JSON.parse(json)
    if (!isObject(info)) return undefined
    return Object.fromEntries(
      Object.entries(info).filter((member): member is [string, string] => typeof member[1] === 'string'),
    )
  } catch {
    return undefined
  }
}
