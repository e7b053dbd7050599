import { fn_Constants } from './constants/fn_Constants';
import { fn_LogManager } from './fn_LogManager';
import { fn_Validations } from './fn_Validations';
import { startUpRequest } from './request';
import { dictionary, Global, servicePaths } from './Global';
import { logFailure } from './logFailures';
import { LoadApplicationConfiguration, LoadMessageMaster } from './masters';
import { newGuestUser } from './session';
import { settings } from './settings';

/**
 * First half of the start: managers, service addresses, module versions and both masters. A start that was
 * broken off can be run again. Rejects when a master cannot be had.
 */
async function GetXmlConfig(): Promise<void> {
  createManagers();
  forgetEarlierRun();
  setAddresses();
  await loadModuleVersions();
  await Promise.all([LoadApplicationConfiguration(), LoadMessageMaster()]);
}

export function createManagers(): void {
  Global.Constants = new fn_Constants();
  Global.Validations = new fn_Validations();
  Global.User = newGuestUser();
  Global.LogManager = new fn_LogManager();
}

function forgetEarlierRun(): void {
  Global.ModuleVersion = dictionary();
  Global.dConfigMaster = dictionary();
  Global.dMsgMaster = dictionary();
  Global.dMsgMasterDisplay = dictionary();
}

/** Where the services stand, by the settings in force. */
export function setAddresses(): void {
  const base = settings().serviceAddress.replace(/\/?$/, '/');
  Global.VirtualDirectory = base;
  for (const [field, path] of Object.entries(servicePaths)) {
    Global[field as keyof typeof servicePaths] = base + path;
  }
  Global.SecurePort.Protocol = base.startsWith('https') ? 'wss' : 'ws';
}

/** Without versions the start goes on: what is kept on the device is then asked for again. */
async function loadModuleVersions(): Promise<void> {
  try {
    const reply = await startUpRequest('GetModuleVersionInfoForApps');
    if (!reply.ResponseStatus) return;
    for (const { Key, Value } of reply.ResponseDictionary ?? []) Global.ModuleVersion[Key] = Value;
  } catch (error) {
    logFailure(error, 'fn_PopulateModVersionInfo', 'init_Initials');
  }
}

export const objInit = { GetXmlConfig };
