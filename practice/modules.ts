import { readdir } from 'node:fs/promises';
import { sep } from 'node:path';

/**
 * What the modules under a folder export, subfolders included; its own index and tests are left out. So people add
 * a file of their own and never meet in a list of files. A module found here must not import that index, which
 * waits for it (types do no harm).
 */
export async function modulesIn<Exports>(folder: URL): Promise<Exports[]> {
  const files = await readdir(folder, { recursive: true });
  const found = files
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts') && file !== 'index.ts')
    .sort();
  return Promise.all(
    found.map((file) => import(new URL(file.replaceAll(sep, '/'), folder).href) as Promise<Exports>),
  );
}

/** Many records as one; a key that stands in two of them is a mistake. */
export function joined<Value>(records: readonly Record<string, Value>[]): Record<string, Value> {
  const all: Record<string, Value> = {};
  for (const [key, value] of records.flatMap(Object.entries<Value>)) {
    if (Object.hasOwn(all, key)) throw new Error(`Two files of the practice broker give ${key}`);
    all[key] = value;
  }
  return all;
}
