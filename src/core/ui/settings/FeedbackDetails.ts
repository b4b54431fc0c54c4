/** What goes with all feedback about this computer. Some members bear the names that the service takes. */
export interface FeedbackDetails {
  appVersion: string
  build: string
  /** The release of Windows, or the name of the Linux distribution. */
  macOS: string
  model: string
  hasNotch: boolean
  /** New and random each time: the id that the usage data goes by would tell whose it is. */
  installId: string
  /** Absent on Windows. */
  platform?: string
}

export const FeedbackDetails = {
  /** As the person reads them. */
  lines({ appVersion, build, macOS, model, installId, platform }: FeedbackDetails): string[] {
    const [system, computer] = platform === 'linux' ? ['Linux', 'Computer'] : ['Windows', 'PC']
    return [
      `App version: ${appVersion} (${build})`,
      `${system}: ${macOS}`,
      `${computer}: ${model}`,
      `Random ID: ${installId}`,
    ]
  },
}
