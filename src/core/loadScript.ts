import { Device } from '@/platform/Device';
import { Global } from './Global';
import { ViewGlobal } from './ViewGlobal';

export type Load<Script> = () => Promise<Script>;

/** Nothing was asked for: the script can still be had once the device is online. */
export class DeviceOffline extends Error {}

const canFetch = () => Device.isPhone || ViewGlobal.isNetworkAvailable;

const arrived = new Set<Load<unknown>>();

/**
 * Loads a part of the app. A phone has all of them with it. A browser has to fetch them, and never asks again
 * on the same page for one that it failed to get: it must not try while it is offline.
 */
export async function loadScript<Script>(load: Load<Script>): Promise<Script> {
  if (!canFetch() && !arrived.has(load)) throw new DeviceOffline('The device is offline');
  const script = await load();
  arrived.add(load);
  return script;
}

/** For what could not be loaded because the device is offline. Returns how to wait no longer. */
export function onceOnline(act: () => void): () => void {
  const token = Global.pubsub.subscribe<boolean>('NW:SWITCH', (_topic, isOnline) => {
    if (isOnline && Global.pubsub.unsubscribe(token)) act();
  });
  return () => void Global.pubsub.unsubscribe(token);
}

/** Loads a part that nobody waits for yet. */
export async function loadOnceOnline<Script>(load: Load<Script>): Promise<Script> {
  if (!canFetch()) await new Promise<void>(onceOnline);
  return loadScript(load);
}

const untilNextTry = 1_000;

/** Gets a file into the browser's cache, however long the network is gone. */
async function fetchPatiently(file: string): Promise<string> {
  for (;;) {
    try {
      const response = await fetch(file);
      const text = await response.text();
      return response.ok ? text : '';
    } catch {
      await new Promise((resolve) => setTimeout(resolve, untilNextTry));
    }
  }
}

/**
 * Gets the files that a list beside the app names into the browser's cache, a few at a time. A phone has them all,
 * and the page has some already.
 */
export async function fetchListed(list: string, atATime: number): Promise<void> {
  if (Device.isPhone || !import.meta.env.PROD) return;
  const named = JSON.parse((await fetchPatiently(list)) || '[]') as string[];
  const asked = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const loaded = new Set(asked.filter(({ decodedBodySize }) => decodedBodySize > 0).map(({ name }) => name));
  const files = named.filter((file) => !loaded.has(new URL(file, document.baseURI).href));
  for (let next = 0; next < files.length; next += atATime) {
    await Promise.all(files.slice(next, next + atATime).map(fetchPatiently));
  }
}
