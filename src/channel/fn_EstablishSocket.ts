import { logChannelFailure, logged } from '@/core/logFailures';
import { fn_Communicator } from './fn_Communicator';

/** The one channel manager, from the first login to the end of the run. */
export let objCommunicator: fn_Communicator | undefined;

/** Opens the channels of the first login; later logins reuse the manager through "SocketReconnect". */
export const fn_EstablishSocket = logged(
  (): void => {
    objCommunicator = new fn_Communicator();
    objCommunicator.LoadCommunicator();
  },
  'EstablishSocket',
  'SocketWW',
  undefined,
  logChannelFailure,
);
