import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, loadEnv, type Plugin } from 'vite'
import { demoSalon } from './demo/vite-plugin.ts'
import { chunking } from './scripts/chunks.ts'

const inProject = (path: string) => fileURLToPath(new URL(path, import.meta.url))

const manifest = JSON.parse(readFileSync(new URL('./package.json', import.meta.url), 'utf8')) as { version: string }

/**
 * The built page names everything it may load; connections go to the service alone. The phone's wrapper saves a file by
 * fetching it from its blob address in the page.
 */
function contentPolicy(serviceOrigin: string): Plugin {
  const policy = [
    "default-src 'none'",
    "script-src 'self'",
    "font-src 'self'",
    "manifest-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' https: blob: data:",
    `connect-src ${serviceOrigin} blob:`,
    "base-uri 'none'",
    "form-action 'none'",
    "frame-src 'none'",
    "object-src 'none'",
  ].join('; ')
  return {
    name: 'content-policy',
    apply: 'build',
    transformIndexHtml: () => [
      { tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content: policy }, injectTo: 'head-prepend' },
    ],
  }
}

/** Chrome compiles the app's functions while they arrive, not one by one as the start calls them. */
const compileOnArrival: Plugin = {
  name: 'compile-on-arrival',
  apply: 'build',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
}

/** What the entry imports is named as a script: Safari never again asks for a preload that has failed. */
const noPreloadsInPage: Plugin = {
  name: 'no-preloads-in-page',
  apply: 'build',
  transformIndexHtml: (html) =>
    html.replace(/<link rel="modulepreload"(.*) href(.*)>/g, '<script type="module"$1 src$2></script>'),
}

/** Parts of the HTTP client that no request of the app reaches, each with what stands in its place. */
const UNUSED_IN_AXIOS = {
  'adapters/fetch.js': 'export const getFetch = null, isFetchAdapter = () => false',
  'cancel/CancelToken.js': 'export default null',
  'helpers/HttpStatusCode.js': 'export default null',
  'helpers/formDataToJSON.js': 'export default null',
}

const leanLibraries: Plugin = {
  name: 'lean-libraries',
  apply: 'build',
  load: (id) => Object.entries(UNUSED_IN_AXIOS).find(([file]) => id.endsWith(`/axios/lib/${file}`))?.[1],
  // The router's package points to its build with warnings for developers, whatever the mode.
  config: () => ({
    resolve: {
      alias: [
        { find: /^react-router$/, replacement: inProject('node_modules/react-router/dist/production/index.mjs') },
        {
          find: /^react-router\/dom$/,
          replacement: inProject('node_modules/react-router/dist/production/dom-export.mjs'),
        },
      ],
    },
  }),
}

export default defineConfig(({ mode, command }) => {
  const env = loadEnv(mode, inProject('.'))
  const demo = env.VITE_DEMO === '1'
  if (command === 'build' && !demo && !/^https?:\/\//i.test(env.VITE_API_ORIGIN ?? '')) {
    throw new Error('Set VITE_API_ORIGIN to the https:// address of the REST service (or build with --mode demo).')
  }
  return {
    plugins: [
      react(),
      tailwindcss(),
      contentPolicy(demo ? "'self'" : new URL(env.VITE_API_ORIGIN ?? 'http://localhost').origin),
      compileOnArrival,
      leanLibraries,
      noPreloadsInPage,
      demo && demoSalon(),
    ],
    resolve: { alias: { '@': inProject('src') } },
    define: {
      __APP_VERSION__: JSON.stringify(manifest.version),
      __SALON_FINANCE__: JSON.stringify(env.VITE_SALON_FINANCE === '1'),
    },
    cacheDir: process.env.VITE_CACHE ?? 'node_modules/.vite',
    optimizeDeps: { entries: ['index.html', 'kit.html'] },
    build: {
      target: 'es2022',
      assetsInlineLimit: 0,
      chunkSizeWarningLimit: 1000,
      ...chunking,
    },
    test: {
      include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
      environment: 'node',
      testTimeout: 60_000,
      silent: 'passed-only',
    },
  }
})
