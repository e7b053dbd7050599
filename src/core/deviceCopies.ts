import { Global } from './Global';
import { ViewGlobal } from './ViewGlobal';

const versionKey = (module: string) => `${module}VER`;

/** Whether the device has a copy of the version of a module that the server announces. */
export function isCopyCurrent(module: string): boolean {
  const announced = Global.ModuleVersion[module];
  return !!announced && ViewGlobal.LocalStorage.get(versionKey(module)) === announced;
}

export function keepCopy(module: string, copy: unknown, key = module): void {
  ViewGlobal.LocalStorage.setObject(key, copy);
  ViewGlobal.LocalStorage.set(versionKey(module), Global.ModuleVersion[module] ?? '');
}

/** Lets the next start ask for everything anew: what is kept on the device may be why this one failed. */
export function distrustCopies(): void {
  for (const module of ['APPINFO', 'MSGINFO', 'MENUINFO']) ViewGlobal.LocalStorage.remove(versionKey(module));
}
