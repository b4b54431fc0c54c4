import { contextBridge } from 'electron'

contextBridge.exposeInMainWorld('tallyfin', {})
