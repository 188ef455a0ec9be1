/*
 * Sets up browsers, projects and servers for the journeys, with ports, folders and the choice of
 * servers taken from the environment. Apart from route-table, each project gets its base address
 * from the same port that starts its server, so the two can't drift apart. A project needs its
 * server in JOURNEYS_SERVERS: app and kit start by default, finance has to be named.
 */
import { defineConfig } from '@playwright/test'

const port = process.env.JOURNEYS_PORT ?? '4173'
const kitPort = process.env.KIT_PORT ?? '4174'
const financePort = process.env.FINANCE_PORT ?? '4175'
const scratch = process.env.JOURNEYS_SCRATCH ?? '/tmp/kavendo-journeys'
/**
 * Names are compared exactly, so 'app, finance' with a space would start only app.
 */
const servers = (process.env.JOURNEYS_SERVERS ?? 'app,kit').split(',')

const app = { baseURL: `http://localhost:${port}` }
const appWithFinance = { baseURL: `http://localhost:${financePort}` }
/**
 * With strictPort, vite ends when the port is taken instead of moving to another one, where no
 * project would look for it.
 */
const serveBuild = (folder: string, at: string) => ({
  command: `node node_modules/vite/bin/vite.js preview --bypass-lock --mode demo --outDir "${folder}" --port ${at} --strictPort`,
  port: Number(at),
})
const kitServer = {
  command: `node node_modules/vite/bin/vite.js --mode demo --port ${kitPort} --strictPort`,
  port: Number(kitPort),
  env: { VITE_CACHE: `${scratch}/vite` },
}

/**
 * Shared by both sweeps, which run after route-table. FINANCE_SWEEP then divides the tests by
 * title: one project takes what matches, the other the rest.
 */
const sweep = { testMatch: 'sweep/*.journey.ts', dependencies: ['route-table'] }
const FINANCE_SWEEP = /sweep of finance/

export default defineConfig({
  testDir: 'journeys',
  outputDir: `${scratch}/results`,
  fullyParallel: true,
  workers: process.env.CI ? 6 : 4,
  retries: 1,
  // These only end what hangs. Browsers that share a few cores need many times as long as one alone.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  reporter: [['list']],
  use: {
    launchOptions: { executablePath: process.env.CHROMIUM },
    locale: 'fa-IR',
    timezoneId: 'Asia/Tehran',
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    // Recording slows every journey down, also those that pass: ask for it with --trace=on.
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
  },
  projects: [
    { name: 'journeys', testMatch: '**/*.journey.ts', testIgnore: 'journeys/sweep/**', use: app },
    { name: 'route-table', testMatch: 'sweep/route-table.setup.ts' },
    { name: 'sweep', ...sweep, grepInvert: FINANCE_SWEEP, use: app },
    { name: 'finance', testMatch: '**/*.finance.ts', use: appWithFinance },
    { name: 'finance-sweep', ...sweep, grep: FINANCE_SWEEP, use: appWithFinance },
    { name: 'kit', testMatch: '**/*.kit.ts', use: { baseURL: `http://localhost:${kitPort}` } },
  ],
  webServer: [
    ...(servers.includes('app') ? [serveBuild(process.env.JOURNEYS_APP ?? 'dist', port)] : []),
    ...(servers.includes('finance') ? [serveBuild(process.env.FINANCE_APP ?? 'dist', financePort)] : []),
    ...(servers.includes('kit') ? [kitServer] : []),
  ],
})
