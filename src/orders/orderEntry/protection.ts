import { Global } from '@/core/Global';
import { decimalText } from '@/trading/exchanges/engine/amounts';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import { type Entry, isBlank } from './entries';
import { exchangeManager, isBracket, type OrderForm } from './form';

/** An order at market is protected from a price too far from the last one: by how much, in percent. */
export function SetProtPerc(form: OrderForm): void {
  const answer = exchangeManager().GetDetailsForMktProtPerc(
    form.SelExchange,
    form.MapMarketSegmentId,
    form.SelPrice,
    form.MarketSegmentId,
    form.SelMPPrice,
    form.SelProduct,
  );
  if (!answer) return;
  const [flags, highest, offered] = answer;
  form.dcEnableDisableFields = flags;
  form.hasProdPer = flags.getItem('hasProdPer') === true;
  const isOpen = isBlank(form.SelProdPer);
  if (form.hasProdPer) {
    if (isOpen) offerProtection(form, highest, offered ?? undefined);
    return;
  }
  if (isOpen) form.SelProdPer = undefined;
  form.ProtPercDisclaimer = '';
  form.showProtPercDisclaimer = false;
}

function offerProtection(form: OrderForm, highest: number | '', offered: Entry): void {
  form.SelProdPer = offered;
  form.showProtPercDisclaimer = !isBlank(highest);
  if (!form.showProtPercDisclaimer) return;
  form.ProtPercDisclaimer = protectionDisclaimer(highest);
}

export const protectionDisclaimer = (highest: number | ''): string =>
  `${Global.dMsgMaster.ZQML351 ?? ''}${decimalText(Number(highest))} %`;

export const enterProtection = 'Please Enter Protection Percent';

/** The stop loss of a bracket order needs a limit: a price of its own, or a distance from the market's. */
export const lacksProtection = (form: OrderForm): boolean =>
  isBracket(form) && isZeroOrEmpty(form.SelMPPrice) && isZeroOrEmpty(form.SelProdPer);
