import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome', 'msedge'];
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
  if (debian && run('apt-get', 'update', '-qq') && run('apt-get', 'install', '-qqy', 'chromium')) return;
  if (run('npx', 'playwright', 'install', 'chromium')) return;
  console.error(
    'The browser tests need Chromium or Chrome: install one, or name it with CHROMIUM=/path/to/it.',
  );
  process.exitCode = 1;
}

if (process.argv[1] === fileURLToPath(import.meta.url)) provideBrowser();
