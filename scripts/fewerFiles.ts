import type { Plugin, Rollup } from 'vite';
import { withImports } from './withImports.ts';

/** What belongs together travels in one file: the first that fits. No two files may need each other: the build refuses that. */
const files: [name: string, modules: RegExp][] = [
  ['charts', /\/src\/(templates\/controls|market)\/charts\/|\/(lightweight-charts|fancy-canvas)\//],
  ['map', /\/leaflet\//],
  ['rows', /\/src\/templates\/controls\/(priceList\/|AddToWatchList|MarketDepthButton|ScripDetail|SetAlert)/],
  ['books', /\/src\/templates\/controls\/books\//],
  ['reports', /\/src\/(templates\/controls\/reports|templates\/BackOffice|backoffice(?!\/configuration))\//],
  ['controls', /\/src\/templates\/controls\/|virtual:icon\//],
  ['core', /\/src\/(core|platform)\//],
  ['trading', /\/src\/trading\//],
  ['channel', /\/src\/channel\//],
  ['orders', /\/src\/orders\/(?!multiLeg|plans)/],
  [
    'market',
    /\/src\/(market\/(movers|indices|marketWatch|watchLists|priceList|deviceLists|favourites|[^/]*$)|alerts\/|login\/[^/]*$)/,
  ],
];

const firstScreens =
  /\/src\/(main\.ts|templates\/(menu|WalkThrough|Login|MPIN\/MPINLogin)\.vue|.*\/(App|WalkThrough|Login|MPINLogin)Ctrl\.ts)$/;
/** Named by what the first screens import, but not used there. */
const unused = /\/ion-(refresher|reorder)/;

/**
 * Puts the many small modules that screens share into a few files, by where they stand, so that opening a screen
 * doesn't take dozens of requests. Each screen's template keeps a file of its own, and so do the first screens' parts.
 */
export function fewerFiles(): Plugin {
  const first = new Set<string>();
  const start = {
    name: 'start',
    tags: ['$initial' as const],
    test: (id: string) => first.has(id),
    priority: 1,
    includeDependenciesRecursively: false,
  };
  const rest = {
    name: (id: string) => fileOf(id, first),
    debugName: 'rest',
    includeDependenciesRecursively: false,
  };
  return {
    name: 'fewer-files',
    apply: 'build',
    config: () => ({ build: { rollupOptions: { output: { codeSplitting: { groups: [start, rest] } } } } }),
    buildEnd() {
      for (const id of this.getModuleIds()) if (firstScreens.test(id)) first.add(id);
      for (const id of first) {
        for (const needed of this.getModuleInfo(id)?.importedIds ?? [])
          if (!unused.test(needed)) first.add(needed);
      }
    },
    generateBundle(_output, bundle) {
      const chunks = Object.values(bundle).filter((part) => part.type === 'chunk');
      const ring = ringIn(chunks);
      if (ring)
        this.error(`${ring} needs itself, by way of others: put in one file what they need of each other.`);
    },
  };
}

/** Which of two files that need each other runs first is left to chance, and the other's classes are missing then. */
function ringIn(chunks: Rollup.OutputChunk[]): string | undefined {
  const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
  const needed = (file: string) => {
    const chunk = byFile.get(file);
    return chunk ? [...withImports([chunk], byFile)] : [];
  };
  return chunks.find((chunk) => chunk.imports.some((file) => needed(file).includes(chunk)))?.fileName;
}

function fileOf(id: string, first: Set<string>): string | null {
  if (first.has(id)) return null;
  const named = files.find(([, modules]) => modules.test(id));
  if (named) return named[0];
  if (/\/node_modules\/|\/templates\/[^/]+$/.test(id)) return null;
  const folder = /\/src\/(?:templates\/)?(.+)\/[^/]+$/.exec(id)?.[1];
  return folder?.split('/').slice(0, 2).join('-') ?? null;
}
