import { gzipSync } from 'node:zlib';
import type { Plugin, Rollup } from 'vite';

/**
 * Fails the build when the script that a first screen needs has grown too large. A first screen needs the
 * entry and, for each name in `screens`, the chunks of that template and of its controller.
 */
export function firstScreenBudget(options: { kilobytes: number; screens: string[] }): Plugin {
  return {
    name: 'first-screen-budget',
    apply: 'build',
    generateBundle(_output, bundle) {
      const chunks = Object.values(bundle).filter((part) => part.type === 'chunk');
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      const entries = chunks.filter((chunk) => chunk.isEntry);
      for (const screen of options.screens) {
        const own = chunks.filter((chunk) => belongsTo(chunk, screen));
        const needed = withImports([...entries, ...own], byFile);
        const bytes = [...needed].reduce((sum, chunk) => sum + gzipSync(chunk.code).length, 0);
        const size = `${screen}: ${Math.round(bytes / 1024)} KB of compressed script`;
        if (bytes > options.kilobytes * 1024) {
          this.error(`${size}, at most ${options.kilobytes} KB are allowed for a first screen.`);
        }
        this.info(size);
      }
    },
  };
}

function belongsTo(chunk: Rollup.OutputChunk, screen: string): boolean {
  return new RegExp(`/(${screen}\\.vue|${screen}Ctrl\\.ts)$`).test(chunk.facadeModuleId ?? '');
}

function withImports(start: Rollup.OutputChunk[], byFile: Map<string, Rollup.OutputChunk>) {
  const needed = new Set(start);
  for (const chunk of needed) {
    for (const file of chunk.imports) {
      const imported = byFile.get(file);
      if (imported) needed.add(imported);
    }
  }
  return needed;
}
