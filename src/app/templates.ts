import type { Component } from 'vue';
import { loadScript } from '@/core/loadScript';

/**
 * Screens and dialogs, at the paths that the menu catalogue names. Its folders begin with a capital; those that
 * begin with a small letter hold the pieces that screens are made of.
 */
export const templates = import.meta.glob<{ default: Component }>([
  '../templates/*.vue',
  '../templates/[A-Z]*/*.vue',
  '!../templates/NetworkError.vue',
]);

/** The template at an address of the menu catalogue, such as "templates/MarketMain". */
export function templateAt(address: string) {
  const name = address.replace(/^\/?templates\//, '').replace(/\.html?$/, '');
  return templates[`../templates/${name}.vue`];
}

export async function loadTemplate(address: string): Promise<Component | undefined> {
  const load = templateAt(address);
  return load && (await loadScript(load)).default;
}
