import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { fn_JXWebWorker } from './fn_JXWebWorker';

/** Opens the streaming channel and the bridge to it, at the first login of the run. */
export const fn_InitCom = logged(
  (): void => {
    Global.Worker = new fn_JXWebWorker();
    Global.Worker.InitJXWorker();
  },
  'fn_InitCom',
  'tr_JXComWebWorker',
);
