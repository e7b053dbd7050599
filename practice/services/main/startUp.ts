/*
 * Supplies what the app loads when it starts: version numbers, configuration, messages, the menu
 * and the exchanges, and takes in its error reports. Dictionaries go out as lists of key and value
 * pairs, the exchanges as delimited text. The version is fixed when the module loads, so every
 * request to one process gets the same number.
 */
import type { KeyValue } from '@/core/request';
import * as segments from '@/core/constants/segments';
import { menuCatalogue } from '../../masters/menus';
import { messages } from '../../masters/messages';
import { table } from '../../records';
import { answered, type Handler } from '../handlers';

/**
 * The record { A: 'x' } becomes [{ Key: 'A', Value: 'x' }].
 */
const keyValues = (record: Record<string, string>): KeyValue[] =>
  Object.entries(record).map(([Key, Value]) => ({ Key, Value }));

/** A new broker process may have new contents, so the app's copies of an earlier one are out of date. */
const version = String(Date.now());

export const GetModuleVersionInfoForApps: Handler = () => ({
  ResponseStatus: true,
  ResponseDictionary: keyValues({
    APPINFO: version,
    MSGINFO: version,
    MENUINFO: version,
    CONTACTINFO: version,
    EXCINFO: version,
  }),
});

export const LoadApplicationConfigurationForApps: Handler = ({ broker }) => ({
  ResponseStatus: true,
  ResponseDictionary: keyValues(broker.configuration),
});

/**
 * The second list has the same keys as the first, each with the text 'True'. It is derived from
 * the messages, so a new message needs no second entry.
 */
export const LoadMessageMasterForApps: Handler = () => ({
  ResponseStatus: true,
  ResponseDictList: [
    keyValues(messages),
    keyValues(Object.fromEntries(Object.keys(messages).map((key) => [key, 'True']))),
  ],
});

/**
 * The menu is built at each request because it depends on the broker's address for pages and its
 * back-office vendor.
 */
export const GetAppsMenu: Handler = ({ broker }) =>
  answered(menuCatalogue(broker.site('pages'), broker.configuration.BACKOFFICE_VENDOR));

/**
 * An exchange may have several rows, as NSE does for cash and derivatives; the mapped segment
 * tells them apart.
 */
export const LoadKovaDefaultExchanges: Handler = () =>
  answered(
    table(
      [
        ['NSE', 'NSE CASH', segments.C_V_MAPPED_NSE_CASH, 'EQUITIES'],
        ['BSE', 'BSE CASH', segments.C_V_MAPPED_BSE_CASH, 'EQUITIES'],
        ['NSE', 'NSE DERIVATIVES', segments.C_V_MAPPED_NSE_DERIVATIVES, 'FUTURES'],
        ['MCX', 'MCX DERIVATIVES', segments.C_V_MAPPED_MCX_DERIVATIVES, 'FUTCOM'],
        ['NSECDS', 'NSECDS', segments.C_V_MAPPED_NSX_DERIVATIVES, 'FUTCUR'],
      ],
      '|',
      '$',
    ),
  );

/**
 * The text is stored as it came, without being parsed, so a malformed report is kept too.
 */
export const LogError: Handler = ({ broker, text }) => {
  broker.log.push(text);
  return { ResponseStatus: true };
};

export const LogCMOTRequest: Handler = LogError;
