const key = 'feedback.replyEmail'

/** The address that the last feedback was sent with. It stays on this computer. */
export const replyAddress = {
  read(): string {
    try {
      return localStorage.getItem(key) ?? ''
    } catch {
      return ''
    }
  },

  write(address: string): void {
    try {
      if (address === '') localStorage.removeItem(key)
      else localStorage.setItem(key, address)
    } catch {
      // The person types it again the next time.
    }
  },
}
