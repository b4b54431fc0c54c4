/** Where a running Discord client may listen on this computer, in the order to try. */
export function discordPipePaths(
  platform = 'win32',
  environment: Readonly<Record<string, string | undefined>> = {},
): string[] {
  const folders = platform === 'linux' ? linuxFolders(environment) : ['\\\\?\\pipe\\']
  return folders.flatMap((folder) => Array.from({ length: 10 }, (_, i) => `${folder}discord-ipc-${i}`))
}

/** Clients from Flatpak and Snap keep their sockets in folders of their own. */
function linuxFolders(environment: Readonly<Record<string, string | undefined>>): string[] {
  const { XDG_RUNTIME_DIR, TMPDIR, TMP, TEMP } = environment
  const bases = [XDG_RUNTIME_DIR, TMPDIR, TMP, TEMP, '/tmp']
    .filter((base) => base?.startsWith('/'))
    .map((base) => `${base}/`.replace(/\/+/g, '/'))
  return [...new Set(bases)].flatMap((base) =>
    ['', 'app/com.discordapp.Discord/', 'snap.discord/'].map((folder) => base + folder),
  )
}
