import type { Component } from 'vue';
import { loadScript } from '@/core/loadScript';

export type Templates = Record<string, (() => Promise<{ default: Component }>) | undefined>;

/**
 * Screens and dialogs, at the paths that the menu catalogue names. Its folders begin with a capital; those that
 * begin with a small letter hold the pieces that screens are made of.
 */
const templates: Templates = import.meta.glob<{ default: Component }>([
  '../templates/*.vue',
  '!../templates/NetworkError.vue',
]);

/** Those in folders are many, and nobody begins with one: their list is fetched with the first of them. */
const fetchFolders = async () => (await import('./templateFolders')).templateFolders;

/** The address of the menu catalogue is such as "templates/MarketMain". */
const pathOf = (address: string) =>
  `../templates/${address.replace(/^\/?templates\//, '').replace(/\.html?$/, '')}.vue`;
const isInFolder = (path: string) => path.split('/').length > 3;

export function hasTemplate(address: string): boolean {
  const path = pathOf(address);
  return isInFolder(path) || path in templates;
}

export async function loadTemplate(address: string): Promise<Component | undefined> {
  const path = pathOf(address);
  const load = isInFolder(path) ? (await loadScript(fetchFolders))[path] : templates[path];
  return load && (await loadScript(load)).default;
}

/** How each of them is loaded. */
export async function allTemplates() {
  const inFolders = await loadScript(fetchFolders).catch(() => ({}));
  return Object.values({ ...templates, ...inFolders });
}
