import { fork } from 'node:child_process';

/** Each runs in a process of its own: none meets what another has left, and one that breaks off ends no other. */
const measurements = ['firstScreen', 'channel', 'charts', 'lists'];

const shortfalls: unknown[] = [];
for (const name of measurements) {
  const code = await new Promise((resolve) =>
    fork(new URL(`${name}.ts`, import.meta.url))
      .on('message', (text) => shortfalls.push(text))
      .on('exit', resolve),
  );
  if (code !== 0) shortfalls.push(`bench/${name}.ts broke off`);
}
console.log(shortfalls.length > 0 ? `\nWhat falls short:\n${shortfalls.join('\n')}` : '\nAll aims are met.');
process.exitCode = shortfalls.length > 0 ? 1 : 0;
