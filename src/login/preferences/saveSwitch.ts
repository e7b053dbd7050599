import { Global } from '@/core/Global';
import { isLocked, whileLocked } from '@/core/instruct';
import type { Answer } from '@/core/request';

/** A switch that has been tapped, and that the server is to keep. */
interface Switch {
  /** Of which there is one for the whole app. */
  name: string;
  /** As it stands now. */
  isOn: () => boolean;
  show: (isOn: boolean) => void;
  /** Answers what the server has kept. */
  send: (isOn: boolean) => Promise<Answer<{ isOn: boolean }> | undefined>;
}

const lockOf = (name: string) => `switch of ${name}`;

/** What the server says of it may be of before the tap. */
export const isSwitching = (name: string): boolean => isLocked(lockOf(name));

/**
 * Sends where a switch stands. It goes back if that can't be kept. Of hasty taps the last one counts: one is sent after
 * the other, so that no answer or request overtakes it.
 */
export async function saveSwitch({ name, isOn, show, send }: Switch): Promise<void> {
  await whileLocked(lockOf(name), async () => {
    let kept = !isOn();
    let wanted: boolean;
    let answer: Awaited<ReturnType<Switch['send']>>;
    do {
      wanted = isOn();
      answer = await send(wanted);
      if (!answer) return;
      kept = answer.reply?.isOn ?? kept;
    } while (isOn() !== wanted);
    show(kept);
    if (answer.failure) Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.dMsgMaster['10001']);
  });
}
