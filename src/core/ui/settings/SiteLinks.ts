/** The service's legal pages. */
export interface SiteLinks {
  privacy: string
  terms: string
  refunds: string
}

export const SiteLinks = {
  /** None of a service that is not reached over HTTPS, as a local one. */
  make(baseURL: string): SiteLinks | undefined {
    if (!/^https:/i.test(baseURL)) return undefined
    const base = baseURL.replace(/\/+$/, '')
    return { privacy: `${base}/privacy`, terms: `${base}/terms`, refunds: `${base}/refunds` }
  },
}
