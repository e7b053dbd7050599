import { readdir } from 'node:fs/promises';
import type { Broker } from '../broker';
import { joined, modulesIn } from '../modules';
import { fileIn } from '../web/files';
import type { Reply } from '../web/replies';

/**
 * Whatever is not one of the JSON services is a site: a vendor's API, the pages of a bank, a news feed. Each folder
 * here is one, at `broker.site('<folder>')`, on another origin than the app's, as it would be.
 *
 * To add a page, export `pages` from any module of the site's folder, each under the first part of its path; "*"
 * answers what no other page does. `html`, `json` and `plain` make replies:
 *
 *     export const pages: Pages = {
 *       'Get-Quote': ({ broker, parts: [exchange, code] }) => json({ ... }),
 *     };
 *
 * Files beside the modules (.html, .css, .png ...) are served as they are. Tests let a site fail with
 * `broker.faults.plan('<folder>/<page>', ...)`. Where the app learns the address from the configuration, name it
 * there: see masters/configuration.
 */
export type Pages = Record<string, (visit: Visit) => Reply | undefined | Promise<Reply | undefined>>;

export interface Visit {
  broker: Broker;
  /** What follows the page's name in the path; all of the path for "*". */
  parts: string[];
  parameters: URLSearchParams;
  /** What was posted, as it came. */
  posted: string;
}

type Site = (path: string[], visit: Omit<Visit, 'parts'>) => Promise<Reply | undefined> | Reply | undefined;

/** All sites by name. */
export async function loadSites(): Promise<Map<string, Site>> {
  const entries = await readdir(new URL('./', import.meta.url), { withFileTypes: true });
  const names = entries.filter((entry) => entry.isDirectory()).map(({ name }) => name);
  return new Map(await Promise.all(names.map(async (name) => [name, await loadSite(name)] as const)));
}

async function loadSite(name: string): Promise<Site> {
  const folder = new URL(`./${name}/`, import.meta.url);
  const modules = await modulesIn<{ pages?: Pages }>(folder);
  const pages = new Map(Object.entries(joined(modules.map((module) => module.pages ?? {}))));
  return async (path, visit) => {
    const [first = '', ...parts] = path;
    const page = pages.get(first);
    if (page) return page({ ...visit, parts });
    return (await fileIn(folder, path.join('/'))) ?? pages.get('*')?.({ ...visit, parts: path });
  };
}
