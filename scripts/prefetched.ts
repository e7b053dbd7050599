import type { Plugin } from 'vite';
import { withImports } from './firstScreenBudget.ts';

const nameOf = (id: string) => /([^/]+)\.(ts|vue)$/.exec(id)?.[1] ?? '';

/** Names these scripts in the page, with all that they need, so that the browser fetches them while it rests. */
export const prefetched = (...names: string[]): Plugin => ({
  name: 'prefetched',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (_html, { bundle }) => {
      const chunks = Object.values(bundle ?? {}).filter((part) => part.type === 'chunk');
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      const start = chunks.filter(({ moduleIds }) => moduleIds.some((id) => names.includes(nameOf(id))));
      return [...withImports(start, byFile)]
        .filter(({ isEntry }) => !isEntry)
        .map(({ fileName }) => ({
          tag: 'link',
          attrs: { rel: 'prefetch', href: `./${fileName}` },
          injectTo: 'head' as const,
        }));
    },
  },
});
