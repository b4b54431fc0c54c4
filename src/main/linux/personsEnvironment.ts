const { env } = process
/** The runtime changes both for its own toolkit, later than this is read: these are as the person has them. */
const toolkit = ['GTK_MODULES', 'NO_AT_BRIDGE'].map((name) => [name, env[name]] as const)
/** The runtime names the program's desktop file by it. A browser that inherits it may count as Tallyfin in the dock. */
const desktopFile = ['CHROME_DESKTOP', undefined] as const
/** By these an AppImage knows itself. Another program would take its file for its own, and put its updates there. */
const appImageFacts = ['APPIMAGE', 'APPDIR', 'ARGV0', 'OWD']
const searchPaths = ['LD_LIBRARY_PATH', 'PATH', 'XDG_DATA_DIRS', 'GSETTINGS_SCHEMA_DIR']

/** Runs what starts another program, without what this one has for itself: its toolkit's settings and its AppImage. */
export function inPersonsEnvironment<Result>(run: () => Result): Result {
  const persons = [...toolkit, desktopFile, ...outsideAppImage(env.APPDIR?.replace(/\/+$/, ''))]
  const own = persons.map(([name]) => [name, env[name]] as const)
  put(persons)
  try {
    return run()
  } finally {
    put(own)
  }
}

/** The environment without the AppImage that is mounted there: neither its folders nor what it says of itself. */
function outsideAppImage(mount: string | undefined) {
  if (!mount) return []
  const paths = searchPaths.map((name) => {
    const others = env[name]?.split(':').filter((folder) => !`${folder}/`.startsWith(`${mount}/`))
    return [name, others?.some(Boolean) ? others.join(':') : undefined] as const
  })
  return [...paths, ...appImageFacts.map((name) => [name, undefined] as const)]
}

function put(values: readonly (readonly [name: string, value: string | undefined])[]): void {
  for (const [name, value] of values) {
    if (value === undefined) delete env[name]
    else env[name] = value
  }
}
