/** The words of the match that friends see on Discord. */
export const DiscordCopy = {
  title: 'Show my match on Discord',
  caption: 'While a match you follow is live and Discord is open.',
}
