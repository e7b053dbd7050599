import { gzipSync } from 'node:zlib';
import type { Plugin, Rollup } from 'vite';

/**
 * Fails the build when the script that a first screen needs has grown too large. Each screen has its limit, in
 * kilobytes of compressed script. It needs the entry, the shell around all screens, and its own template and
 * controller.
 */
export function firstScreenBudget(limits: Record<string, number>): Plugin {
  return {
    name: 'first-screen-budget',
    apply: 'build',
    generateBundle(_output, bundle) {
      const chunks = Object.values(bundle).filter((part) => part.type === 'chunk');
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      for (const [screen, limit] of Object.entries(limits)) {
        const start = chunks.filter(
          (chunk) => chunk.isEntry || isOf(chunk, 'menu|App') || isOf(chunk, screen),
        );
        const needed = withImports(start, byFile);
        const bytes = [...needed].reduce((sum, chunk) => sum + gzipSync(chunk.code).length, 0);
        const size = `${screen}: ${Math.round(bytes / 1024)} KB of compressed script`;
        if (bytes > limit * 1024) this.error(`${size}, at most ${limit} KB are allowed for a first screen.`);
        this.info(size);
      }
    },
  };
}

function isOf(chunk: Rollup.OutputChunk, screen: string): boolean {
  return new RegExp(`/((${screen})\\.vue|(${screen})Ctrl\\.ts)$`).test(chunk.facadeModuleId ?? '');
}

export function withImports(start: Rollup.OutputChunk[], byFile: Map<string, Rollup.OutputChunk>) {
  const needed = new Set(start);
  for (const chunk of needed) {
    for (const file of chunk.imports) {
      const imported = byFile.get(file);
      if (imported) needed.add(imported);
    }
  }
  return needed;
}
