import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import type { Answer } from '@/core/request';

type SwitchName = 'warnings' | 'notifications';

/** A switch that has been tapped, and that the server is to keep. */
interface Switch {
  name: SwitchName;
  /** As it stands now. */
  isOn: () => boolean;
  show: (isOn: boolean) => void;
  /** Answers what the server has kept. */
  send: (isOn: boolean) => Promise<Answer<{ isOn: boolean }> | undefined>;
}

/** Whose switches are being saved, wherever in the app they were tapped. */
const saving = new Map<SwitchName, fn_User>();

/** What the server says of it may be of before the tap. */
export const isSwitching = (name: SwitchName): boolean => saving.get(name) === Global.User;

/**
 * Sends where a switch stands. It goes back if that can't be kept. Of hasty taps the last one counts: one is sent after
 * the other, so that no answer or request overtakes it.
 */
export async function saveSwitch({ name, isOn, show, send }: Switch): Promise<void> {
  if (isSwitching(name)) return;
  const { User } = Global;
  saving.set(name, User);
  let kept = !isOn();
  let wanted: boolean;
  let answer: Awaited<ReturnType<Switch['send']>>;
  do {
    wanted = isOn();
    answer = await send(wanted);
    kept = answer?.reply?.isOn ?? kept;
  } while (answer && isOn() !== wanted);
  if (saving.get(name) === User) saving.delete(name);
  if (!answer) return;
  show(kept);
  if (answer.failure) Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.dMsgMaster['10001']);
}
