import type { Rollup } from 'vite';

/** Chunks with all that they import, directly or not. */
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

/** Their scripts and styles. */
export const filesOf = (chunks: Iterable<Rollup.OutputChunk>): string[] =>
  [...chunks].flatMap((chunk) => [chunk.fileName, ...(chunk.viteMetadata?.importedCss ?? [])]);
