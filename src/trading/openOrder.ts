import { C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MOE, C_S_STATE_NAME_OE } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { whetherLeft } from '@/core/navigation';
import { openScreen } from '@/core/openScreen';
import { Questions } from '@/core/Questions';
import { ViewGlobal } from '@/core/ViewGlobal';
import { hasExpired } from './hasExpired';
import { type OrderFields, populationString } from './methods/populationString';
import { scripDetailsOf } from './scripDetails';

export type Side = 'BUY' | 'SELL';

interface OpenedOrder extends OrderFields {
  side: Side;
  /** The screen that the order comes from, which decides what the form takes over and allows. */
  from: number | string;
  /** The scrip, or its segment and token alone: its details are asked for then. */
  scrip?: fn_Scrip | Pick<fn_ScripKey, 'MktSegId' | 'Token'>;
  /** The scrip is the first leg of several. */
  withFurtherLegs?: boolean;
  /** It was asked for outside of the screens, so that it counts whichever is on show by then. */
  fromOutside?: boolean;
}

const questions = new Questions();

const notTraded = 'This scrip can not be traded any more.';

/**
 * Opens order entry with an order filled in, by way of the login for whoever isn't logged in. What is given beside
 * the scrip counts before what the scrip says. Of two taps the last one counts, and none after the client has moved on.
 */
export async function openOrder({
  scrip,
  withFurtherLegs,
  fromOutside,
  ...order
}: OpenedOrder): Promise<void> {
  const signal = questions.newest();
  const contract = !scrip || 'ScripDet' in scrip ? scrip : await detailsOf(scrip, signal, fromOutside);
  if (signal.aborted || (scrip && !contract)) return;
  if (contract && hasExpired(contract)) return Global.Popup.showAlert(Global.AppMsgBoxTitle, notTraded);
  const fields = { ...(contract && fieldsOf(contract)), ...order };
  const screen = withFurtherLegs || Number(fields.spread) === 1 ? C_S_STATE_NAME_MOE : C_S_STATE_NAME_OE;
  const handOver = populationString(fields);
  if (Global.User.QCToken) openScreen(screen, handOver);
  // What is typed there already stays.
  else if (ViewGlobal.State.current.name === C_S_STATE_NAME_LOGIN) ViewGlobal.SharedObject = handOver;
  else openScreen(C_S_STATE_NAME_LOGIN, handOver);
}

/** All that is known of a scrip, for what a client does on a screen; says so where that can't be had. */
export async function detailsOf(
  scrip: Pick<fn_ScripKey, 'MktSegId' | 'Token'>,
  signal: AbortSignal,
  fromOutside = false,
): Promise<fn_Scrip | undefined> {
  const hasMovedOn = whetherLeft();
  const answer = await scripDetailsOf(scrip, signal);
  if (!answer || (!fromOutside && hasMovedOn())) return undefined;
  if (answer.reply) return answer.reply;
  const text = answer.failure
    ? 'The details of this scrip could not be loaded. Please try again.'
    : notTraded;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  return undefined;
}

const fieldsOf = (scrip: fn_Scrip): OrderFields => ({
  exchange: scrip.ExchangeName,
  instrument: scrip.InstrumentName,
  symbol: scrip.Symbol,
  series: scrip.Series,
  expiry: scrip.ExpiryDate,
  strike: scrip.StrikePrice,
  optionType: scrip.OptionType,
  lot: scrip.MarketLot,
  tick: scrip.PriceTick,
  locator: scrip.DecimalLocator,
  segmentId: scrip.ScripDet.MktSegId,
  token: scrip.ScripDet.Token,
  spos: scrip.SPOS,
  pos: scrip.POS,
  spread: scrip.Spread,
  foreignLimit: scrip.FIILimit,
  nonResidentLimit: scrip.NRILimit,
  assetToken: scrip.AssetToken,
});
