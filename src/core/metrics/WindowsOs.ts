/** Names a Windows by the release of its kernel. */
export const WindowsOs = {
  /** "win11.26100", or "win" for a release that names no edition. */
  prop(release: string): string {
    const edition = editionOf(release)
    return edition ? `win${edition.name}.${edition.build}` : 'win'
  },

  isWindowsProp: (os: string): boolean => os.startsWith('win'),

  /** "11 (10.0.26100)" */
  feedbackText(release: string): string {
    const text = release.trim()
    const edition = editionOf(text)
    return (edition ? `${edition.name} (${text})` : text).slice(0, 32)
  },
}

/** Windows 10 and 11 share the major version; the build tells them apart. */
function editionOf(release: string): { name: '10' | '11'; build: number } | undefined {
  const [, major, build] = /^(\d{1,3})\.\d{1,3}\.(\d{1,6})$/.exec(release.trim())?.map(Number) ?? []
  if (major !== 10 || build === undefined || build < 1000) return undefined
  return { name: build >= 22_000 ? '11' : '10', build }
}
