import type { Chosen, Control } from './description';

/** What stands in a filter, with what is sent for it. */
export interface Named {
  name: string;
  value: string;
  /** The value of the firm that it belongs to. */
  firm?: string;
}

/** Reads a list of the configuration by the names that its vendor has for the fields. */
export const namedIn = <Entry extends object>(
  list: readonly Entry[],
  name: keyof Entry,
  value: keyof Entry,
  firm?: keyof Entry,
): Named[] =>
  list.map((entry) => ({
    name: String(entry[name] ?? '').trim(),
    value: String(entry[value] ?? '').trim(),
    firm: firm && String(entry[firm] ?? '').trim(),
  }));

export const namesOf = (list: readonly Named[]): string[] => list.map(({ name }) => name);

/** What is sent for a choice; nothing when the configuration doesn't know it. */
export const valueOf = (list: readonly Named[], chosen: string): string =>
  list.find(({ name }) => name === chosen)?.value ?? '';

/** The codes of all chosen names, in the order of the configuration. */
export const valuesOf = (list: readonly Named[], chosen: readonly string[]): string =>
  list
    .filter(({ name }) => chosen.includes(name))
    .map(({ value }) => value)
    .join(',');

/** A choice from a list of the configuration. */
export const choice = (
  label: string,
  field: 'SelectedFirm' | 'SelectedSegment',
  choices: (chosen: Chosen) => string[],
  enabled = (_chosen: Chosen) => true,
): Control => ({ kind: 'choice', label, field, choices, enabled });

export const exchanges = (list: readonly Named[], enabled = true): Control => ({
  kind: 'choices',
  label: 'Exchange',
  field: 'SelectedExchange',
  choices: namesOf(list),
  enabled: () => enabled,
});

/** A day that may be chosen within limits. */
export const day = (
  label: string,
  field: 'FromDate' | 'ToDate' | 'HistoricMarketDate',
  limits: Extract<Control, { kind: 'day' }>['limits'],
  enabled = (_chosen: Chosen) => true,
): Control => ({ kind: 'day', label, field, limits, enabled });

export const tick = (
  label: string,
  field: 'SelectedMargin' | 'SelectedPickUpLTP',
  enabled = true,
): Control => ({ kind: 'tick', label, field, enabled: () => enabled });
