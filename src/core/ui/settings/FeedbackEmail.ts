import { clusters } from '../../text/characters'

const maxLength = 254
const forbidden = /[\p{White_Space}\p{Cc}\p{Cf}<>()[\]\\,;:"]/u

/** The address that a person wants the answer sent to. */
export const FeedbackEmail = {
  /** Takes the address as it is: callers trim it first. */
  isValid(address: string): boolean {
    if (address.length > maxLength || forbidden.test(address)) return false
    const [name, domain, ...more] = address.split('@')
    if (!name || domain === undefined || more.length > 0) return false
    return [...clusters(domain)].slice(1, -1).includes('.')
  },
}
