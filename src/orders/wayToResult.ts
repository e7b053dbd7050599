import { Global } from '@/core/Global';
import { onScreenChange } from '@/core/navigation';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { missResult } from './sentOrder';

const untilResultScreen = 500;
/** A screen that takes longer can't be had, as when the line has just broken. */
const longestWay = 5_000;
const aboveScreens = 300;

let endWay = () => {};

/**
 * Leads from the form of an order that is on its way to what becomes of it. Until that is on show the back key does
 * nothing: the client would stand at a form that looks as if nothing had been sent.
 */
export function goToResult(screen: string): void {
  endWay();
  const sender = Global.User;
  const freeBackKey = Device.backKey.register(() => {}, aboveScreens);
  const stopWatching = onScreenChange((entered) => entered !== screen && giveUp());
  const step = ViewGlobal.Timeout(() => {
    if (sender === Global.User) ViewGlobal.State.go(screen);
  }, untilResultScreen);
  const patience = setTimeout(giveUp, untilResultScreen + longestWay);
  endWay = () => {
    freeBackKey();
    stopWatching();
    clearTimeout(step);
    clearTimeout(patience);
  };
}

function giveUp(): void {
  endWay();
  missResult();
}

/** The result is on show. */
export const arriveAtResult = (): void => endWay();
