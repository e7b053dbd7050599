import type { Plugin } from 'vite';
import { filesOf, withImports } from './withImports.ts';

const nameOf = (id: string) => /([^/]+)\.(ts|vue)$/.exec(id)?.[1] ?? '';

/**
 * Lists the app's scripts and styles in a file of their own, so that the app can fetch them before it needs them:
 * all, or those that the named modules need.
 */
export function fileList(fileName: string, ...modules: string[]): Plugin {
  return {
    name: 'file-list',
    apply: 'build',
    generateBundle(_output, bundle) {
      const chunks = Object.values(bundle).filter((part) => part.type === 'chunk');
      const needed = chunks.filter(({ moduleIds }) => moduleIds.some((id) => modules.includes(nameOf(id))));
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      const files = modules.length
        ? filesOf(withImports(needed, byFile))
        : Object.keys(bundle).filter((name) => /\.(js|css)$/.test(name));
      this.emitFile({ type: 'asset', fileName, source: JSON.stringify(files) });
    },
  };
}
