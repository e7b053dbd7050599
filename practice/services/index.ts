import { readdir } from 'node:fs/promises';
import { modulesIn } from '../modules';
import type { Handler } from './handlers';

/**
 * The JSON services. To add a web method, export its handler under the method's name from any module of the
 * service's folder, subfolders included:
 *
 *     export const GetFunds = forClient(({ client }) => answered(row([client.funds])));
 *
 * `forClient` answers those who are logged in; a plain `Handler` answers everybody. A new folder is a new service at
 * `broker.service('<folder>')`. What several handlers share stands outside of this folder.
 */
const addresses: Record<string, string | undefined> = {
  main: 'ZentraJSONWCF.svc',
  trading: 'TradingJSONWCF.svc',
  payments: 'PGDPJSONWCF.svc',
  plans: 'EQSIPJSONWCF.svc',
};

/** All handlers by "service/method". */
export async function loadHandlers(): Promise<Map<string, Handler>> {
  const handlers = new Map<string, Handler>();
  const folders = await readdir(new URL('./', import.meta.url), { withFileTypes: true });
  const services = folders
    .filter((entry) => entry.isDirectory())
    .map(async ({ name }) => ({
      service: addresses[name] ?? name,
      modules: await modulesIn<Record<string, unknown>>(new URL(`./${name}/`, import.meta.url)),
    }));
  for (const { service, modules } of await Promise.all(services)) {
    for (const [name, member] of modules.flatMap(Object.entries<unknown>)) {
      if (typeof member !== 'function') continue;
      const key = `${service}/${name}`;
      if (handlers.has(key)) throw new Error(`${key} is answered twice`);
      handlers.set(key, member as Handler);
    }
  }
  return handlers;
}
