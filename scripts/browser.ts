import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** The first one has no window to draw, and needs half the processor time. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
];
const elsewhere = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

/** The browser that tests drive: the one that `CHROMIUM` names, else one from the PATH. */
export function findBrowser(): string | undefined {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [...names.flatMap((name) => folders.map((folder) => join(folder, name))), ...elsewhere].find(
    existsSync,
  );
}

function run(command: string, ...given: string[]): boolean {
  return spawnSync(command, given, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0;
}

/** Brings a browser where there is none: Debian's package as root, else the test runner's own download. */
function provideBrowser(): void {
  if (findBrowser()) return;
  const debian = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (debian && run('apt-get', 'update', '-qq')) {
    // Not every system of Debian's family has the first.
    if (['chromium-headless-shell', 'chromium'].some((name) => run('apt-get', 'install', '-qqy', name)))
      return;
  }
  if (run('npx', 'playwright', 'install', '--only-shell', 'chromium')) return;
  console.error(
    'The browser tests need Chromium or Chrome: install one, or name it with CHROMIUM=/path/to/it.',
  );
  process.exitCode = 1;
}

if (process.argv[1] === fileURLToPath(import.meta.url)) provideBrowser();
