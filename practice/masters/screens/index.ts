import { modulesIn } from '../../modules';
import type { Entry } from '../entry';

interface Link {
  id: string;
  title: string;
  controller: 'LINKS.EXTERNAL' | 'LINKS.INAPP' | 'LINKS.IFRAME';
  /** A page of the practice broker. */
  page: string;
}

/**
 * Screens that belong together. A new one goes into the file of its area, or into a new file here that exports
 * `groups` as well: `entry(id, title, route, template, controller, { icon, forClients, cached })`. The menu shows it
 * as soon as the app has its template.
 */
export interface Group {
  /** Where in the catalogue, and so in the side menu, the group stands: the lowest first. */
  place: number;
  /** A group of the side menu has an id and a title; without, its entries stand there alone. */
  id?: string;
  title?: string;
  icon?: string;
  /** Other screens lead here, not the menu. */
  unlisted?: boolean;
  entries: Entry[];
  links?: Link[];
}

const areas = await modulesIn<{ groups: Group[] }>(new URL('./', import.meta.url));
export const groups = areas.flatMap((area) => area.groups).sort((one, other) => one.place - other.place);
