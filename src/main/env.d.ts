/** What the build sets for the main process. */
interface ImportMetaEnv {
  readonly MAIN_VITE_SERVER_BASE_URL?: string
  readonly MAIN_VITE_UPDATE_FEED_URL?: string
  readonly MAIN_VITE_SUPPORT_EMAIL?: string
  readonly MAIN_VITE_DISCORD_APPLICATION_ID?: string
  readonly MAIN_VITE_CRASH_REPORT_ADDRESS?: string
}

interface ImportMeta {
  readonly env: ImportMetaEnv
}
