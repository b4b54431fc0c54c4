/** Whose words a copy table speaks. */
export type CopyPlatform = 'windows' | 'linux'

export function copyPlatformOf(platform: string): CopyPlatform {
  return platform === 'linux' ? 'linux' : 'windows'
}

/** A copy table is written in the words of Windows; the few Linux sentences that differ are laid over it. */
export function withPlatformWords<Words extends object>(
  platform: CopyPlatform,
  windows: Words,
  linux: Partial<Words>,
): Words {
  return platform === 'windows' ? windows : { ...windows, ...linux }
}
