/**
 * Fixed English wording for the flyout; pausedUntil sets a ready-made time into its sentence.
 */
export const FlyoutCopy = {
  name: 'Tallyfin',
  live: 'Live now',
  next: 'Next',
  empty: 'No followed match is live or coming up this week.',
  open: 'Open Tallyfin',
  pause: 'Pause alerts',
  settings: 'Settings',
  pausedUntil: (time: string) => `Alerts are paused until ${time}.`,
}
