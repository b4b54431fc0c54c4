// Preloaded by `electron -r`, it lets tests drive the real runtime as they drive its stand-in.
import * as electron from 'electron'
import { obeyParent } from './driven'
import { Notification } from './Notification'
import { forget, records } from './records'

const { app, Menu, MenuItem, nativeTheme, Tray, webContents } = electron

// A notification needs a desktop that shows it, and a test has none. It goes where those of the stand-in go.
const { show, close } = Notification.prototype
Object.assign(electron.Notification.prototype, { show, close })
Object.assign(electron.Notification, { isSupported: () => true })

// `records` and `person` ask for more than the real ones tell or do.
const { setToolTip, setContextMenu, destroy } = Tray.prototype
Object.assign(Tray.prototype, {
  toolTip: '',
  menu: null,
  setToolTip(this: electron.Tray, toolTip: string) {
    if (!records.trays.includes(this)) records.trays.push(this)
    setToolTip.call(Object.assign(this, { toolTip }), toolTip)
  },
  setContextMenu(this: electron.Tray, menu: electron.Menu | null) {
    setContextMenu.call(Object.assign(this, { menu }), menu)
  },
  destroy(this: electron.Tray) {
    forget(records.trays, this)
    destroy.call(this)
  },
})
const { popup } = Menu.prototype
Menu.prototype.popup = function (options) {
  records.menus.push(this)
  this.once('menu-will-close', () => forget(records.menus, this))
  popup.call(this, options)
}
Object.assign(MenuItem.prototype, {
  choose(this: electron.MenuItem) {
    records.menus[0]?.closePopup()
    this.click()
  },
})

// Only Windows has contrast themes. Here a test sets one, and pages hear of it as from the developer tools.
Object.defineProperty(nativeTheme, 'inForcedColorsMode', { value: false, writable: true })
nativeTheme.on('updated', () => webContents.getAllWebContents().forEach(followTheme))
app.on('web-contents-created', (_event, page) => followTheme(page))

obeyParent(electron)

function followTheme({ debugger: tools }: electron.WebContents): void {
  const isForced = nativeTheme.inForcedColorsMode
  if (isForced && !tools.isAttached()) tools.attach()
  const features = [{ name: 'forced-colors', value: isForced ? 'active' : 'none' }]
  if (tools.isAttached()) void tools.sendCommand('Emulation.setEmulatedMedia', { features })
}
