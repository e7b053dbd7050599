import { Global } from '@/core/Global';
import { refuseOffline } from '@/core/refuseOffline';

/**
 * Asks whether something is to be sent, which `about` names. False also when the device is offline, before the question
 * or after it.
 */
export const isSure = async (title: string, question: string, about?: string): Promise<boolean> =>
  !refuseOffline(title) && (await Global.Popup.ask(title, question, { about })) && !refuseOffline(title);
