import { type BrowserWindow, dialog } from 'electron'

const filters = [
  { name: 'Tallyfin follows', extensions: ['tallyfin'] },
  { name: 'All files', extensions: ['*'] },
]

/** The dialogs in which the person chooses a follows file, anchored to the main window while there is one. */
export function followsFileDialogs(mainWindow: () => BrowserWindow | undefined) {
  return {
    /** The chosen path, or nothing when the person cancelled. */
    async save(defaultPath: string, title: string): Promise<string | undefined> {
      const window = mainWindow()
      const options: Electron.SaveDialogOptions = {
        title,
        defaultPath,
        filters,
        properties: ['createDirectory', 'showOverwriteConfirmation'],
      }
      const chosen = await (window ? dialog.showSaveDialog(window, options) : dialog.showSaveDialog(options))
      return chosen.canceled || chosen.filePath === '' ? undefined : chosen.filePath
    },

    async open(title: string): Promise<string | undefined> {
      const window = mainWindow()
      const options: Electron.OpenDialogOptions = { title, filters, properties: ['openFile'] }
      const chosen = await (window ? dialog.showOpenDialog(window, options) : dialog.showOpenDialog(options))
      return chosen.canceled ? undefined : chosen.filePaths[0]
    },
  }
}
