import { execFileSync } from 'node:child_process'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'electron-vite'
import { contentPolicy } from './src/renderer/contentPolicy'

export default defineConfig({
  main: {
    build: {
      outDir: 'out/main',
      rollupOptions: { input: 'src/main/index.ts' },
      // Only what is built into `out` finds the runtime of this machine.
      externalizeDeps: false,
    },
    // The pages are built after the main process, and find their flags and type in place.
    plugins: [{ name: 'resources', configResolved: layResources }],
  },
  preload: {
    // A sandboxed preload script is one CommonJS file.
    build: {
      outDir: 'out/preload',
      rollupOptions: {
        input: 'src/preload/index.ts',
        output: { format: 'cjs', entryFileNames: '[name].cjs' },
      },
    },
  },
  renderer: {
    root: 'src/renderer',
    build: {
      outDir: 'out/renderer',
      minify: true,
      license: { fileName: 'licenses.txt' },
      rollupOptions: { input: 'src/renderer/index.html' },
    },
    plugins: [react(), contentPolicy()],
  },
})

function layResources() {
  execFileSync(process.execPath, ['scripts/resources.mjs'], { stdio: 'inherit' })
}
