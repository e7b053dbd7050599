import { readdir } from 'node:fs/promises';
import { pathToFileURL } from 'node:url';
import type { WebServiceResponse } from '@/core/gateway';
import type { Dictionary } from '@/core/Global';
import type { Session } from '../accounts/Sessions';
import type { Broker } from '../broker';

/** One request of the app, decrypted and read. */
export interface Call {
  broker: Broker;
  /** The request text as it came, for the methods that go by position. */
  text: string;
  /** The same as tag=value fields. */
  fields: Dictionary;
  /** The request's JSON, for the services without an envelope. */
  content: unknown;
  /** Whose request it is; nobody's before login. */
  session: Session | undefined;
}

/** Answers one web method; it is exported under the method's name from a file of its service's folder. */
export type Handler = (call: Call) => WebServiceResponse | Promise<WebServiceResponse>;

const folders = {
  'ZentraJSONWCF.svc': 'main',
  'TradingJSONWCF.svc': 'trading',
  'PGDPJSONWCF.svc': 'payments',
  'EQSIPJSONWCF.svc': 'plans',
  SignOn: 'signOn',
};

/** All handlers by "service/method". */
export async function loadHandlers(): Promise<Map<string, Handler>> {
  const handlers = new Map<string, Handler>();
  for (const [service, folder] of Object.entries(folders)) {
    const address = new URL(`./${folder}/`, import.meta.url);
    for (const file of await readdir(address).catch(() => [])) {
      if (!file.endsWith('.ts') || file.endsWith('.test.ts')) continue;
      const module = (await import(pathToFileURL(address.pathname + file).href)) as Record<string, unknown>;
      for (const [name, member] of Object.entries(module)) {
        if (typeof member !== 'function') continue;
        const key = `${service}/${name}`;
        if (handlers.has(key)) throw new Error(`${key} is answered twice`);
        handlers.set(key, member as Handler);
      }
    }
  }
  return handlers;
}
