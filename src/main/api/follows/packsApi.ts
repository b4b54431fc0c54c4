/*
 * Writes the follows to a file, reads such a file back, and applies a pack that a page has
 * previewed. Importing changes no follows: it returns a preview, and following happens when a page
 * hands a preview to addPack. A closed dialog, a failed write and an unreadable file are answers
 * that the page can show, not errors.
 */
import { readFileSync, statSync } from 'node:fs'
import { FollowPack } from '../../../core/packs/FollowPack'
import { FollowPackImporter } from '../../../core/packs/FollowPackImporter'
import { SettingsCopy } from '../../../core/ui/settings/SettingsCopy'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { refuse } from '../checks'
import { packPreview } from './packPreview'
import { replaceFile } from './replaceFile'

/** Thousands of follows take far less. */
const maxFileBytes = 5_000_000

type Context = Pick<ApiContext, 'env' | 'dialogs' | 'log'>

/** Follows that travel in files, and packs of them that are added. */
export function packsApi({ env, dialogs, log }: Context): ApiHandlers['packs'] {
  const { followStore, settingsStore, state, now } = env
  // Looked up at the time of the request, so a build without dialogs refuses an export or an
  // import but can still add packs.
  const fileDialogs = () => dialogs ?? refuse('a file dialog in a build that has none')
  return {
    async exportFollows() {
      const path = await fileDialogs().save(SettingsCopy.exportFileName, titleOf(SettingsCopy.exportFollows))
      if (path === undefined) return 'cancelled'
      try {
        // The follows are read after the dialog closes, so the file holds them as they are then.
        // Encoding stands inside the try as well, and an error there also answers 'failed'.
        replaceFile(path, FollowPack.encoded(FollowPack.make(followStore.state, now())))
        return 'saved'
      } catch (error) {
        log(`Export follows failed: ${error}`)
        return 'failed'
      }
    },

    async importFollows() {
      const path = await fileDialogs().open(titleOf(SettingsCopy.importFollows))
      if (path === undefined) return { kind: 'cancelled' }
      const text = followsText(path, log)
      if (text === undefined) return { kind: 'unreadable' }
      const read = FollowPack.decode(text)
      if (!read) {
        log('Import follows: the chosen file is not a Tallyfin follows file')
        return { kind: 'unreadable' }
      }
      const preview = FollowPackImporter.previewFile(read.pack, read.skipped, followStore.state)
      return { kind: 'preview', preview }
    },

    addPack: (preview) =>
      FollowPackImporter.apply(packPreview(preview), followStore, settingsStore.settings, state.catalog),
  }
}

/** The dialog bears the words of the button that opens it. */
function titleOf(button: string): string {
  // Cuts one ellipsis at the very end, so "Save…" becomes "Save"; other text stays as it is.
  return button.replace(/…$/, '')
}

function followsText(path: string, log: (line: string) => void): string | undefined {
  try {
    // The size is asked before the read, which keeps a huge file out of memory. Exactly 5,000,000
    // bytes are still read.
    return statSync(path).size > maxFileBytes ? undefined : readFileSync(path, 'utf8')
  } catch (error) {
    log(`Import follows: the chosen file could not be read: ${error}`)
    return undefined
  }
}
