/**
 * Holds the fixed words of the alarm panel's label and buttons.
 */
export const AlarmCopy = {
  alarm: 'Alarm',
  open: 'Open in Tallyfin',
  snooze: 'Snooze 5 min',
  dismiss: 'Dismiss',
}
