import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import vue from '@vitejs/plugin-vue';
import { defineConfig } from 'vitest/config';
import manifest from './package.json' with { type: 'json' };
import { fewerFiles } from './scripts/fewerFiles.ts';
import { fileList } from './scripts/fileList.ts';
import { licences } from './scripts/licences.ts';
import { prefetched } from './scripts/prefetched.ts';
import { singleIcons } from './scripts/singleIcons.ts';

/** `--mode chart` builds the page with the interactive chart, which shares no scripts with the app. */
const appOnly = () => [
  fewerFiles(),
  fileList('files.json'),
  fileList(
    'trading.json',
    'encryption',
    'fn_InitializeTradingJS',
    'MarketMain',
    'MarketMainCtrl',
    'OrderEntry',
    'OrderEntryCtrl',
    'OrderConfirmation',
  ),
  prefetched('menu', 'AppCtrl', 'WalkThrough', 'WalkThroughCtrl'),
];

export default defineConfig(({ mode }) => ({
  plugins: [vue(), singleIcons(), licences(), mode === 'chart' ? [] : appOnly()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  base: './',
  build: {
    // "ios_saf 16.0" is "ios16.0" here.
    target: manifest.browserslist.map((engine) => engine.replace(/_saf| /g, '')),
    modulePreload: {
      // The first screens have their parts fetched together. All others are in the cache before they open, and the
      // lists of their parts would be in the first script.
      resolveDependencies: (file, parts, { hostType }) =>
        parts.filter(
          (part) =>
            hostType === 'html' ||
            part.endsWith('.css') ||
            /\/(menu|App|WalkThrough|MPINLogin|Login)(Ctrl)?-/.test(file),
        ),
    },
    chunkSizeWarningLimit: 1500,
    outDir: mode === 'chart' ? 'dist/chart' : 'dist',
    copyPublicDir: mode !== 'chart',
    rollupOptions: {
      input: mode === 'chart' ? 'chart.html' : 'index.html',
      // The chart's page needs at once what the app puts off.
      checks: { ineffectiveDynamicImport: mode !== 'chart' },
      // Each control registers itself when it is used; without this every control is shipped.
      treeshake: {
        moduleSideEffects: (id) => !/@ionic\/(core|vue)\/|ionicons\//.test(id) || id.endsWith('.css'),
      },
    },
  },
  // Else the built app and the practice broker's pages are read for what they import, too.
  optimizeDeps: { entries: ['index.html', 'chart.html'] },
  // `npm run dev` works against the practice broker that `npm start` runs, or by the settings in `public`.
  server: {
    proxy: process.env.OWN_SETTINGS
      ? undefined
      : { '/settings.json': `http://localhost:${process.env.PORT ?? 8100}` },
  },
  test: {
    include: ['src/**/*.test.ts', 'practice/**/*.test.ts'],
    environment: 'node',
    restoreMocks: true,
    // A test that starts the practice broker reads all its services first.
    testTimeout: 30_000,
    hookTimeout: 60_000,
    // Keeps files apart as new processes would, but reads the libraries once a worker.
    pool: 'vmThreads',
    // A single worker would get all files at once, and they would share what they change.
    maxWorkers: Math.max(2, availableParallelism() - 1),
  },
}));
