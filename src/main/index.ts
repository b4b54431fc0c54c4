import { app, BrowserWindow } from 'electron'

app.whenReady().then(() => {
  const window = new BrowserWindow({ show: false })
  window.loadFile('out/renderer/index.html', { query: { view: 'app' } })
})
