import { isCopyCurrent, keepCopy } from './deviceCopies';
import { type KeyValue, startUpRequest, type WebServiceResponse } from './request';
import { type Dictionary, Global } from './Global';
import { readTagValues } from './records';
import { ViewGlobal } from './ViewGlobal';

type Lists = KeyValue[][];

interface Master {
  /** The module whose version governs the copy on the device, and the key of that copy. */
  module: string;
  method: string;
  /** What a reply holds, as one list for each dictionary that it fills. */
  lists(reply: WebServiceResponse): Lists;
  /** The stored form, which earlier versions of the app also read. */
  toStored(lists: Lists): unknown;
  fromStored(stored: unknown): Lists;
  fill(lists: Lists): void;
}

const store = (dictionary: Dictionary, list: KeyValue[] = []) => {
  for (const { Key, Value } of list) dictionary[Key] = Value;
};

const fromText = (text = ''): KeyValue[] =>
  Object.entries(readTagValues(text)).map(([Key, Value]) => ({ Key, Value }));

const listOr = <Item>(value: unknown): Item[] => (Array.isArray(value) ? value : []);

const configurationMaster: Master = {
  module: 'APPINFO',
  method: 'LoadApplicationConfigurationForApps',
  lists: (reply) => [reply.ResponseDictionary ?? fromText(reply.ResponseString)],
  toStored: ([settings]) => settings,
  fromStored: (stored) => [listOr(stored)],
  fill: ([settings]) => store(Global.dConfigMaster, settings),
};

const messageMaster: Master = {
  module: 'MSGINFO',
  method: 'LoadMessageMasterForApps',
  lists: (reply) => reply.ResponseDictList ?? (reply.ResponseString ?? '').split('$').map(fromText),
  toStored: (lists) => lists,
  fromStored: (stored) => listOr(stored),
  fill: ([texts, display]) => {
    store(Global.dMsgMaster, texts);
    store(Global.dMsgMasterDisplay, display);
  },
};

/**
 * Fills a master from the copy on the device when the server still announces its version, else from the
 * server. Rejects when the server gives no master.
 */
async function loadMaster(master: Master): Promise<void> {
  const kept = master.fromStored(ViewGlobal.LocalStorage.getObject(master.module));
  if (isCopyCurrent(master.module) && kept[0]?.length) return master.fill(kept);
  const reply = await startUpRequest(master.method);
  if (!reply.ResponseStatus) throw new Error(`The server refused ${master.method}.`);
  const lists = master.lists(reply);
  master.fill(lists);
  keepCopy(master.module, master.toStored(lists));
}

export const LoadApplicationConfiguration = () => loadMaster(configurationMaster);
export const LoadMessageMaster = () => loadMaster(messageMaster);
