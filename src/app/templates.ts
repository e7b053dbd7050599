import type { Component } from 'vue';
import { loadScript } from './scripts';

/** Screens and dialogs; the folders beside them hold the pieces that they are made of. */
export const templates = import.meta.glob<{ default: Component }>([
  '../templates/*.vue',
  '!../templates/NetworkError.vue',
]);

/** Loads the template at an address of the menu catalogue, such as "templates/MarketMain". */
export async function loadTemplate(address: string): Promise<Component | undefined> {
  const name = address.replace(/^\/?templates\//, '').replace(/\.html?$/, '');
  const load = templates[`../templates/${name}.vue`];
  return load && (await loadScript(load)).default;
}
