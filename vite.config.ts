import { spawn } from 'node:child_process'
import { cpSync, existsSync, readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin } from 'vite'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import icons from 'unplugin-icons/vite'
import { VantResolver } from '@vant/auto-import-resolver'
import { controlIcons } from './scripts/controlIcons.ts'
import { firstFiles } from './scripts/firstFiles.ts'
import { changedPackage, slideParser } from './scripts/documentPackages.ts'
import { stylesInside } from './scripts/stylesInside.ts'

const plantPort = 9998

/** `npm run dev` starts the practice plant beside the live app and restarts it on changes. */
function practicePlant(): Plugin {
  return {
    name: 'practice-plant',
    apply: 'serve',
    configureServer(server) {
      if (process.env.VITEST) return
      const plant = spawn(
        process.execPath,
        ['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'plant/main.ts'],
        { stdio: 'inherit', env: { ...process.env, PORT: String(plantPort), DIST: '' } },
      )
      server.httpServer?.on('close', () => plant.kill())
      process.on('exit', () => plant.kill())
    },
  }
}

/** Lets the app's own loader fetch the files of each part, in place of the one that Vite adds. */
function ownLoader(): Plugin {
  let used = false
  return {
    name: 'own-loader',
    apply: 'build',
    enforce: 'pre',
    load(id) {
      if (id !== '\0vite/preload-helper.js') return
      used = true
      return `export { loadWithFiles as __vitePreload } from '@/shell/loadWithFiles'`
    },
    buildEnd(error) {
      if (!error && !used) this.error('Vite no longer asks for the loader of parts by this name')
    },
  }
}

/** What PDFs ask for while they are drawn: character maps, fonts, decoders of pictures. */
function pdfFiles(): Plugin {
  const source = 'node_modules/pdfjs-dist'
  return {
    name: 'pdf-files',
    apply: 'build',
    writeBundle({ dir }) {
      const { version } = JSON.parse(readFileSync(`${source}/package.json`, 'utf8'))
      for (const folder of ['cmaps', 'standard_fonts', 'wasm'])
        cpSync(`${source}/${folder}`, `${dir}/assets/pdfjs-${version}/${folder}`, {
          recursive: true,
        })
    },
  }
}

/** Small pages beside the app that show one film or document, for frames and links. */
const localPages = readdirSync('hybrid/html', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.html'))
  .map((file) => `hybrid/html/${file}`)

/**
 * A weak network pays for each file: what is needed together comes as one. That is what all pages stand on
 * (with the icons that home shares with others), the charts, what most pages draw with, the two first pages,
 * what all of permits goes by, and the sheet of a permit with the form that is opened most.
 * A group takes along what its files use: what others need as well must stand in an earlier one.
 */
const sharedFiles = [
  {
    name: 'shell',
    test: /plugin-vue|node_modules.@?vue|src.shell|src.ui.(shown|pictures.gone)|tabler.(home|scan|camera|user)$/,
  },
  { name: 'charts', test: /src.ui.charts|node_modules.(d3-|internmap)/ },
  {
    name: 'kit',
    test: /node_modules.vant.es|src.(ui|directory).(?!theme|pictures)|tabler/,
    minShareCount: 4,
  },
  { name: 'home', test: /src.home/ },
  { name: 'signIn', test: /src.account.(SignInPage|remembered)/ },
  {
    name: 'permits',
    test: /src.permits.(permitPages|requests|codecs|report|kinds|history)/,
    minShareCount: 5,
  },
  { name: 'sheet', test: /src.permits.(sheet|CreatePage)/ },
]

const parser = slideParser()

/** The live app's own files and those of its server; all else goes to the plant's server. */
function isOwn(address = '/') {
  const [top = ''] = address.slice(1).split(/[/?]/)
  return /^(@|__|$)/.test(top) || [top, `public/${top}`].some(existsSync)
}

export default defineConfig({
  base: './',
  plugins: [
    vue({ features: { optionsAPI: false } }),
    components({ dts: false, dirs: [], resolvers: [VantResolver()] }),
    icons({ compiler: 'vue3', scale: 1 }),
    controlIcons(),
    ownLoader(),
    stylesInside(),
    firstFiles(),
    pdfFiles(),
    changedPackage('@silurus/ooxml'),
    parser.plugin,
    practicePlant(),
  ],
  resolve: {
    alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) },
  },
  server: {
    port: 5173,
    proxy: {
      '/': {
        target: `http://127.0.0.1:${plantPort}`,
        ws: true,
        bypass: ({ url }) => (isOwn(url) ? url : undefined),
      },
    },
  },
  worker: { format: 'es', plugins: () => [changedPackage('pdfjs-dist')] },
  build: {
    target: ['chrome100', 'safari15.4'],
    // What reads documents is heavy and comes alone; `npm run size` watches the first pages.
    chunkSizeWarningLimit: 2000,
    modulePreload: {
      polyfill: false,
      // A part that is a single file is listed too, so that the loader can fetch it.
      resolveDependencies: (file, files) => [
        ...(files.length ? files : [file]),
        ...(file.includes('slides-') ? [parser.file()] : []),
      ],
    },
    rolldownOptions: {
      checks: { pluginTimings: false },
      input: ['index.html', ...localPages],
      output: {
        codeSplitting: { groups: sharedFiles },
        // The first page brings the names of all parts: they are kept short.
        chunkFileNames: 'assets/[name]-[hash:7].js',
        assetFileNames: 'assets/[name]-[hash:7][extname]',
      },
    },
  },
})
