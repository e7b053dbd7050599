/** A screen that the app's menu catalogue names. */
export interface Entry {
  id: string;
  title: string;
  screen: string;
  template: string;
  controller: string;
  icon?: string;
  forClients?: boolean;
  cached?: boolean;
  /** The vendor of the back office that has it. */
  backOffice?: string;
}

type Flags = Pick<Entry, 'icon' | 'forClients' | 'cached'>;

export function entry(
  id: string,
  title: string,
  screen: string,
  template: string,
  controller: string,
  flags: Flags = {},
): Entry {
  return { id, title, screen: `Main.${screen}`, template, controller, ...flags };
}

/** A screen of the back office, whose names follow from that of its page. */
export const report = (id: string, title: string, page: string, controller = `${page}Ctrl`): Entry =>
  entry(id, title, page, `BackOffice/${page}`, controller, { forClients: true });
