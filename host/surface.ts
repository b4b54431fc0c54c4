// Checked by the compiler alone: what the host offers has the shape that the runtime's own types give.
import type { EventEmitter } from 'node:events'
import type * as Electron from 'electron'
import type * as host from './electron'

/** The members that differ, but for those that only hand out objects of the host's own classes. */
type Differences<Ours, Theirs, HandsOut> = {
  /**
   * Maps each shared member to `never` if the host's type can stand in for the runtime's, and to
   * its own name if not. Indexing the result with the same names then leaves a union of the names
   * that differ, or `never` if none does. Members that just one side has are passed over, so this
   * doesn't tell what the host lacks. A method with fewer parameters still passes, as TypeScript
   * accepts it in place of one with more.
   */
  [Name in Exclude<keyof Ours & keyof Theirs, keyof EventEmitter | HandsOut>]: Ours[Name] extends Theirs[Name]
    ? never
    : Name
}[Exclude<keyof Ours & keyof Theirs, keyof EventEmitter | HandsOut>]

/**
 * Read off the window's member, so that the check covers what an app really gets from a window.
 */
type Page = host.BrowserWindow['webContents']
/**
 * Left out for pages and for frames alike, as both lead to other frames.
 */
type Frames = 'frames' | 'framesInSubtree' | 'mainFrame' | 'parent' | 'top'
/**
 * Static members of the window class. `prototype` stands for the instances, which have a
 * comparison of their own below.
 */
type Windows = 'fromId' | 'fromWebContents' | 'getAllWindows' | 'getFocusedWindow' | 'prototype'
/**
 * Shared by the comparisons of windows and of plain views.
 */
type Views =
  'addChildView' | 'children' | 'contentView' | 'getContentView' | 'removeChildView' | 'setContentView'
/**
 * Left out for window instances, in addition to the views.
 */
type Relatives = 'getChildWindows' | 'getParentWindow'
/**
 * Shared by menus and their items, which refer to each other.
 */
type Items = 'append' | 'getMenuItemById' | 'insert' | 'items' | 'menu' | 'submenu'

/** An error here names the members that differ. */
export const differences: never[] = [] as (
  | Differences<typeof host.app, Electron.App, never>
  | Differences<typeof host.app.commandLine, Electron.CommandLine, never>
  | Differences<typeof host.autoUpdater, Electron.AutoUpdater, never>
  | Differences<typeof host.crashReporter, Electron.CrashReporter, never>
  | Differences<typeof host.protocol, Electron.Protocol, never>
  | Differences<host.BrowserWindow, Electron.BrowserWindow, 'capturePage' | 'webContents' | Views | Relatives>
  | Differences<typeof host.BrowserWindow, typeof Electron.BrowserWindow, Windows>
  | Differences<typeof host.clipboard, Electron.Clipboard, 'write'>
  | Differences<typeof host.dialog, Electron.Dialog, never>
  | Differences<typeof host.globalShortcut, Electron.GlobalShortcut, never>
  | Differences<typeof host.ipcMain, Electron.IpcMain, never>
  | Differences<host.Menu, Electron.Menu, Items>
  | Differences<host.MenuItem, Electron.MenuItem, Items>
  | Differences<ReturnType<typeof host.nativeImage.createEmpty>, Electron.NativeImage, 'crop' | 'resize'>
  | Differences<typeof host.nativeTheme, Electron.NativeTheme, never>
  | Differences<typeof host.net, Electron.Net, never>
  | Differences<host.Notification, Electron.Notification, never>
  | Differences<typeof host.powerMonitor, Electron.PowerMonitor, never>
  | Differences<typeof host.powerSaveBlocker, Electron.PowerSaveBlocker, never>
  | Differences<typeof host.screen, Electron.Screen, never>
  | Differences<typeof host.shell, Electron.Shell, never>
  | Differences<typeof host.systemPreferences, Electron.SystemPreferences, never>
  | Differences<host.Tray, Electron.Tray, 'popUpContextMenu' | 'setContextMenu' | 'setImage'>
  | Differences<host.View, Electron.View, Views>
  | Differences<Page, Electron.WebContents, 'capturePage' | 'session' | Frames>
  | Differences<Page['mainFrame'], Electron.WebFrameMain, Frames>
  | Differences<Page['session'], Electron.Session, 'webRequest'>
)[]
