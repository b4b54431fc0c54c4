export const scheme = 'tallyfin'
/** Three pages of the main window and the tray's flyout. */
export const launchRoutes = ['following', 'browse', 'settings', 'flyout'] as const
export type LaunchRoute = (typeof launchRoutes)[number]
export const maxLinkLength = 4096
export const exitArgument = '--exit'
/** With this code a program from the source ends that was asked to end another one, where there is none. */
export const nothingToEndCode = 76

/** What a command line asks to open. */
export type LaunchTarget = { kind: 'link'; url: string } | { kind: 'route'; route: LaunchRoute }

const routePrefix = '--route='
/** A start at sign-in, and the starts by which Windows delivers a notification's click. */
const hiddenArguments = ['--hidden', '-ToastActivated', '-Embedding']

/** Whether a text is a link that the program may hand on. */
export function isTallyfinLink(text: string): boolean {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what is refused
  return text.length <= maxLinkLength && /^tallyfin:\/\/\S/i.test(text) && !/[\u0000-\u001f\u007f]/.test(text)
}

export function isLaunchRoute(text: string): text is LaunchRoute {
  return (launchRoutes as readonly string[]).includes(text)
}

/** A link wins over any route; the platform's own switches and paths on the line are passed over. */
export function launchTargetOf(args: readonly string[]): LaunchTarget | undefined {
  const texts = args.map(withoutQuotes)
  const link = texts.find(isTallyfinLink)
  if (link !== undefined) return { kind: 'link', url: link }
  const route = texts
    .filter((text) => text.startsWith(routePrefix))
    .map((text) => text.slice(routePrefix.length).toLowerCase())
    .find(isLaunchRoute)
  return route && { kind: 'route', route }
}

/** What this process was started for. */
export function initialTarget(args: readonly string[] = process.argv): LaunchTarget | undefined {
  return launchTargetOf(args)
}

/** Whether a line asks the running program to quit. */
export function asksToExit(args: readonly string[]): boolean {
  return launchTargetOf(args)?.kind !== 'link' && args.some((arg) => arg.trim() === exitArgument)
}

export function startsHidden(args: readonly string[]): boolean {
  return args.some((arg) => hiddenArguments.includes(arg))
}

/** An argument without the quotes in which Windows may wrap it. */
export function withoutQuotes(argument: string): string {
  const text = argument.trim()
  return /^"[^"]*"$/.test(text) ? text.slice(1, -1) : text
}

/** A command line for the log, where links keep only their host. */
export function describeArguments(args: readonly string[]): string {
  return args
    .map((arg) => {
      const link = /^"?tallyfin:\/\/([^/?#"]*)/i.exec(arg.trim())
      return link ? `${scheme}://${link[1]}…` : arg
    })
    .join(' ')
}
