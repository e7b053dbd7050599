import type { Plugin } from 'vite';
import { filesOf, withImports } from './withImports.ts';

/** Names these scripts in the page, with all that they need and their styles, so that they are here when the start has come to them. */
export const prefetched = (...names: string[]): Plugin => ({
  name: 'prefetched',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (_html, { bundle }) => {
      const chunks = Object.values(bundle ?? {}).filter((part) => part.type === 'chunk');
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      const withAll = (start: typeof chunks) => withImports(start, byFile);
      const atOnce = withAll(chunks.filter(({ isEntry }) => isEntry));
      const later = [...withAll(chunks.filter(({ name }) => names.includes(name)))];
      return filesOf(later.filter((chunk) => !atOnce.has(chunk))).map((fileName) => ({
        tag: 'link',
        attrs: { rel: 'prefetch', href: `./${fileName}` },
        injectTo: 'head' as const,
      }));
    },
  },
});
