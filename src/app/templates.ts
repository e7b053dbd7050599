import type { Component } from 'vue';
import { loadScript } from '@/core/loadScript';

/** Screens and dialogs; the folders beside them hold the pieces that they are made of. */
export const templates = import.meta.glob<{ default: Component }>([
  '../templates/*.vue',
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
