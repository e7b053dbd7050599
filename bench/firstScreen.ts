import { gzipSync } from 'node:zlib';
import { build, type Rollup } from 'vite';
import { withImports } from '../scripts/withImports.ts';

/** What the client waits for at a first screen, in kilobytes of compressed script. */
const limits = { WalkThrough: 180, Login: 200 };

/** Builds the app, as the other measurements need it. */
const { output } = (await build({ logLevel: 'warn' })) as Rollup.RollupOutput;
await build({ mode: 'chart', logLevel: 'warn' });

const chunks = output.filter((part) => part.type === 'chunk');
const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
const isOf = ({ facadeModuleId }: Rollup.OutputChunk, screen: string) =>
  new RegExp(`/((${screen})\\.vue|(${screen})Ctrl\\.ts)$`).test(facadeModuleId ?? '');

for (const [screen, limit] of Object.entries(limits)) {
  // The entry, the shell around all screens, and its own template and controller.
  const start = chunks.filter((chunk) => chunk.isEntry || isOf(chunk, 'menu|App') || isOf(chunk, screen));
  const bytes = [...withImports(start, byFile)].reduce((sum, { code }) => sum + gzipSync(code).length, 0);
  const size = bytes / 1024;
  const text = `${screen}: ${size.toFixed(1)} KB of compressed script, ${limit} at most`;
  console.log(text);
  if (size > limit) process.send?.(`${text} (the limit stands in bench/firstScreen.ts)`);
}
