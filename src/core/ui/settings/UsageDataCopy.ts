/** The words of the anonymous id. */
export const UsageDataCopy = {
  resetButton: 'Reset Anonymous ID…',
  resetTitle: 'Reset the anonymous ID?',
  resetMessage: 'Usage data waiting to be sent is deleted, and a new random ID is used from now on.',
  resetConfirm: 'Reset',
  resetCancel: 'Cancel',
}
