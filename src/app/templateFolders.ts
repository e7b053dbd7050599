import type { Component } from 'vue';
import type { Templates } from './templates';

/** The templates of whole areas, such as the back office's reports. */
export const templateFolders: Templates = import.meta.glob<{ default: Component }>(
  '../templates/[A-Z]*/*.vue',
);
